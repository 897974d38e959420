using System.Text.Json;

namespace Toybox;

/// <summary>A simulated phone or headset: gives the system's answers, and records what the game asks of it.</summary>
public static class StandInDevice
{
    public const string FileName = "device.json";

    const int UsualWidth = 1560, UsualHeight = 720;
    const double SecondsBetweenLooks = 1;

    static readonly List<RadioLock> locks = [];

    static DeviceFacts facts = new();
    static string path = "";
    static DateTime fileWritten;
    static double nextLook;

    /// <summary>Raised when the game goes to the background or comes back.</summary>
    public static event Action<bool>? Paused;

    /// <summary>Raised when <see cref="Facts"/> has changed.</summary>
    public static event Action? Changed;

    public static string Model => "Phone";

    /// <summary>The device's properties: from a file in the user folder, which is read again when it changes, or set by a test.</summary>
    public static DeviceFacts Facts
    {
        get => facts;
        set
        {
            var old = facts;
            facts = value;
            if (Application.Mobile && value.ScreenWidth > 0 && value.ScreenHeight > 0
                && (value.ScreenWidth, value.ScreenHeight) != (old.ScreenWidth, old.ScreenHeight))
                Window.Set(value.ScreenWidth, value.ScreenHeight, false);
            PlaceInsets(old.Insets is not null);
            SafeCall.Raise(Changed);
        }
    }

    /// <summary>The name of the graphics chip; empty when nothing draws here.</summary>
    public static string Chip => facts.Chip ?? Gpu.Chip;
    public static string ChipMaker => facts.ChipMaker ?? (facts.Chip is null ? Gpu.ChipMaker : "");

    /// <summary>The memory in megabytes; 0 or less when unknown.</summary>
    public static int Memory => facts.Memory ?? (int)Math.Min(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20, int.MaxValue);

    /// <summary>The thermal status. A sensor that fails throws <see cref="InvalidOperationException"/>.</summary>
    public static int ReadThermalStatus() => facts.ThermalStatus is >= 0 and <= 6 and var status
        ? status
        : throw new InvalidOperationException($"There is no thermal status {facts.ThermalStatus}.");

    /// <summary>All Wi-Fi locks that the game has created.</summary>
    public static IReadOnlyList<RadioLock> Locks => locks;

    public static void Pause(bool paused) => SafeCall.Raise(Paused, paused);

    public static RadioLock CreateWifiLock(int mode, string tag) => Record(new RadioLock(tag, mode));
    public static RadioLock CreateMulticastLock(string tag) => Record(new RadioLock(tag, null));

    static RadioLock Record(RadioLock made)
    {
        locks.Add(made);
        return made;
    }

    /// <summary>Reads the file when it was written, or removed, since the last look.</summary>
    internal static void Update()
    {
        if (Clock.RealNow < nextLook) return;
        nextLook = Clock.RealNow + SecondsBetweenLooks;
        Look();
    }

    // Runs in steady frames: it must not allocate.
    static void Look()
    {
        var written = File.Exists(path) ? File.GetLastWriteTimeUtc(path) : default;
        if (written == fileWritten) return;
        fileWritten = written;
        Facts = written == default ? new DeviceFacts() : Read();
    }

    /// <summary>Gives a phone's game the phone's screen size. Where the facts name none, an offscreen start keeps its own.</summary>
    internal static EngineOptions Begin(EngineOptions options)
    {
        path = Path.Combine(Application.UserFolder, FileName);
        Look();
        if (!Application.Mobile) return options;
        if (facts is { ScreenWidth: > 0, ScreenHeight: > 0 }) return options with { Width = facts.ScreenWidth, Height = facts.ScreenHeight };
        return options.Offscreen ? options : options with { Width = UsualWidth, Height = UsualHeight };
    }

    /// <summary>Tells the interface the safe area, which no notch covers.</summary>
    /// <param name="always">Also when neither the facts nor the system know of any insets.</param>
    internal static void PlaceInsets(bool always = false)
    {
        if (facts.Insets is { } insets)
        {
            // However wrong the numbers are, the middle of the screen stays.
            var most = ScreenArea.Size * 0.25f;
            var low = Vector2.Clamp(new Vector2(insets.Left, insets.Bottom), Vector2.Zero, most);
            var high = Vector2.Clamp(new Vector2(insets.Right, insets.Top), Vector2.Zero, most);
            ScreenArea.SetSafe(new Rect(low, ScreenArea.Size - low - high));
        }
        else if (always || Window.SafeArea is not null) ScreenArea.SetSafe(Window.SafeArea);
    }

    static DeviceFacts Read()
    {
        try
        {
            var read = Json.Read<DeviceFacts>(File.ReadAllText(path), anyCase: true) ?? throw new JsonException("It is empty.");
            return read with { Headsets = read.Headsets?.Where(static one => one is { Name: not null, Manufacturer: not null }).ToArray() };
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException or NotSupportedException or InvalidOperationException)
        {
            Log.Error($"\"{FileName}\" could not be read, so the usual device holds: {error.Message}");
            return new DeviceFacts();
        }
    }

    internal static void Reset()
    {
        locks.Clear();
        facts = new DeviceFacts();
        path = "";
        fileWritten = default;
        nextLook = 0;
        Paused = null;
        Changed = null;
    }
}
