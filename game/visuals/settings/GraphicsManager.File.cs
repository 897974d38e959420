using System.Text.Json;
using KZ.Core;
using KZ.Movil;
using LV.CorePlatform;
using LV.CorePlatform.Utils;
using LV.CorePlatform.Utils.Data;

// The stored settings and their file.
public sealed partial class GraphicsManager
{
    public const string FileName = "Graphics.json";

    /// <summary>The stored settings: the window and the graphics profile.</summary>
    public sealed class SavedSettings
    {
        public bool Fullscreen { get; set; }
        public int ScreenWidth { get; set; }
        public int ScreenHeight { get; set; }
        public GraphicsSettings? Graphics { get; set; }

        public static bool operator ==(SavedSettings? a, SavedSettings? b) => a is null || b is null ? ReferenceEquals(a, b) :
            (a.Fullscreen, a.ScreenWidth, a.ScreenHeight, a.Graphics) == (b.Fullscreen, b.ScreenWidth, b.ScreenHeight, b.Graphics);

        public static bool operator !=(SavedSettings? a, SavedSettings? b) => !(a == b);

        public static SavedSettings? Clone(SavedSettings? source)
        {
            var copy = (SavedSettings?)source?.MemberwiseClone();
            copy?.Graphics = CloneGraphics(copy.Graphics);
            return copy;
        }

        public static GraphicsSettings? CloneGraphics(GraphicsSettings? source) => source?.Copy();

        public override bool Equals(object? other) => other is SavedSettings record && this == record;
        public override int GetHashCode() => 0;
    }

    /// <summary>
    /// Gives the window its stored size before the first frame, long before there is a manager. The manager reports a damaged file.
    /// </summary>
    public static void SizeWindowEarly()
    {
        if (!Window.FollowsSettings || KZCalidadMovil.Activo) return;
        ApplyScreen(ReadFile(Storage.UsualDirectory + FileName, report: false) ?? DefaultScreen());
    }

    /// <summary>
    /// Loads the settings from the platform. Failing that it keeps the current ones, or else reads the file directly, or uses the defaults.
    /// </summary>
    public void LoadSettings()
    {
        if (LoadFromPlatform() is { } loaded) settings = Repaired(loaded);
        if (settings is not null) return;
        Storage.StorageSetup();
        KZRutasDatos.AjustarAlmacenamiento();
        settings = ReadFile(Storage.StorageNoneDirectory() + FileName, report: true) is { } read ? Repaired(read) : DefaultSettings();
        OverrideOnMobile(settings);
    }

    /// <summary>Stores the settings in the platform's memory. The next save writes them to the disk.</summary>
    public void PrepSaveSettings() => BasePlatformManager.Instance.Live()?.Save(FileName, Json.Write(settings));

    public void SaveSettings()
    {
        PrepSaveSettings();
        BasePlatformManager.Instance.Live()?.SendSavedData();
    }

    /// <summary>Uses this record, not a copy of it, as the stored settings.</summary>
    public void SaveSettings(SavedSettings? record)
    {
        settings = record;
        SaveSettings();
    }

    SavedSettings Repaired(SavedSettings record)
    {
        var defaults = DefaultSettings().Graphics;
        record.Graphics?.Repair(defaults ?? new GraphicsSettings());
        record.Graphics ??= defaults;
        return record;
    }

    static SavedSettings? LoadFromPlatform()
    {
        if (BasePlatformManager.Instance.Live() is not { } platform || platform.Load(FileName, out byte[]? bytes) % 2 != 0) return null;
        return Json.TryRead<SavedSettings>(TextBytes.Read(bytes), out var record) ? record : null;
    }

    static SavedSettings? ReadFile(string path, bool report)
    {
        // At a first start there is no file, which is no error.
        if (!File.Exists(path)) return null;
        try
        {
            var bytes = File.ReadAllBytes(path);
            if (bytes.Length % 2 != 0) throw new JsonException("The number of bytes is odd.");
            return Json.Read<SavedSettings>(TextBytes.Read(bytes));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            if (report) LogLV.LogFormatW("[GRAPHICS] System IO open fail | Target: {0} | Message: {1}", error.TargetSite, error.Message);
        }
        catch (Exception error) when (error is JsonException or ArgumentException or InvalidOperationException)
        {
            if (!report) return null;
            LogLV.LogFormatE("[GRAPHICS] System load fail | Target: {0} | Message: {1}", error.TargetSite, error.Message);
            BasePlatformManager.Instance.Live()?.KeepBroken(FileName);
        }
        return null;
    }
}
