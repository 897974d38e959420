/*
 * Passes button presses on to the platform manager and logs what was sent or read. SetSaveData
 * writes to one fixed file, while GetLoadData and DeleteSaveData take a name, so reading that save
 * back needs "TestSave".
 */
using LV.CorePlatform;

namespace KZ.Platform.Utils;

/// <summary>Behind developers' buttons: tries the platform's storage and statistics.</summary>
/// <remarks>Results are logged as errors, which pass every log filter.</remarks>
public sealed class PlatformTestBed : Component
{
    const string TestFile = "TestSave";

    static BasePlatformManager Manager => BasePlatformManager.Instance;

    public void SetSaveData(string data)
    {
        Manager.Save(TestFile, data);
        Log.Error($"[PTB-SL] Save - file: {TestFile} | Data: {data}");
    }

    public void GetLoadData(string file)
    {
        Manager.Load(file, out string? data);
        Log.Error($"[PTB-SL] Load file: {file} | Data: {data}");
    }

    public void LoadFromPlatform()
    {
        // The log line tells only that the call was made, not how the loading ended.
        Manager.LoadSavedData();
        Log.Error("[PTB-SL] Load started");
    }

    public void SaveToPlatform()
    {
        Manager.SendSavedData();
        Log.Error("[PTB-SL] Save started");
    }

    public void DeleteSaveData(string file)
    {
        // Deleting is saving null; the cast tells the compiler that a string is meant.
        Manager.Save(file, (string?)null);
        Log.Error("[PTB-SL] Save deleted");
    }

    public void IncreaseStatData(string statistic)
    {
        // Adds 1, then reads the statistic back, so the log shows what the manager reports
        // afterwards.
        Manager.IncrementStatistic(statistic, 1);
        GetStatData(statistic);
    }

    public void GetStatData(string statistic) => Log.Error($"[PTB-SM] Stat: {statistic} | Value: {Manager.GetStatistic(statistic)}");

    public void UpdateOnline() => Manager.UpdateOnlinePermistion(-1);
}
