using KZ.Core;
using KZ.Data;
using LV.CorePlatform;
using LV.CorePlatform.None.Client;
using LV.CorePlatform.Utils;

namespace KZ.Show;

/// <summary>Starts the platform services alone, in the order in which the game does: data, tables, folders, manager, then the saved files.</summary>
public sealed class PlatformStart : Component
{
    protected override void OnStarted() => Run(Begin());

    IEnumerator<Wait> Begin()
    {
        var tables = Assets.KeysOf("Platform").ToDictionary(static key => key, Assets.Request<Asset>);
        foreach (var table in tables.Values) yield return Wait.For(table);

        LV.CorePlatform.Utils.Random.LoadData = key => tables.GetValueOrDefault(key)?.Result;
        Acheivements.AcheivementSetup();
        Statistics.StatisticsSetup();
        Storage.StorageSetup();
        KZRutasDatos.AjustarAlmacenamiento();
        Network.NetworkSetup();
        PlatformEvents.OnLoadLocalCompleteEvent += PrefManager.LoadData;

        var carrier = new GameObject("PlatformManager");
        carrier.KeepAcrossScenes();
        carrier.Add<NonePlatformManager>().Enabled = true;
        BasePlatformManager.Instance.LoadSavedData();
    }
}
