using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Toybox;

/// <summary>Facts about the running program.</summary>
public static class Application
{
    /// <summary>The argument for a run without window and sound card.</summary>
    public const string HeadlessOption = "-headless";

    static EngineOptions options = new();
    static bool focused = true;

    /// <summary>Raised when the window gains or loses the keyboard focus.</summary>
    public static event Action<bool>? FocusChanged;

    /// <summary>Raised when the program is about to end.</summary>
    public static event Action? Quits;

    /// <summary>All process arguments.</summary>
    public static IReadOnlyList<string> Arguments => options.Arguments;

    public static string Title => options.Title;

    /// <summary>Whether the program runs without window and sound card.</summary>
    public static bool Headless { get; private set; } = true;

    /// <summary>Whether anything can be drawn: there is a window or an offscreen target.</summary>
    public static bool CanDraw { get; internal set; }

    /// <summary>
    /// Whether the program was started with -dev, which opens the developers' keys and pages. A debug build alone does not.
    /// </summary>
    public static bool DevelopmentBuild { get; private set; }

    /// <summary>Whether the game behaves as on a phone (-mobile).</summary>
    public static bool Mobile { get; private set; }

    /// <summary>Whether the program is ending.</summary>
    public static bool Quitting { get; internal set; }

    /// <summary>The highest frame rate; 0 or less for no limit.</summary>
    public static int FrameCap { get; set; }

    /// <summary>The folder of this user's files.</summary>
    public static string UserFolder { get; private set; } = "";

    /// <summary>The folder of the files that come with the program; read only.</summary>
    public static string ContentFolder => Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>The system's first language as a culture name such as "en" or "de_AT"; empty when unknown.</summary>
    public static string SystemLanguage => languageOverride ?? ReadLanguage();

    /// <summary>Whether the window has the keyboard focus. The game runs on without it.</summary>
    public static bool Focused
    {
        get => focused;
        internal set
        {
            if (focused == value) return;
            focused = value;
            SafeCall.Raise(FocusChanged, value);
        }
    }

    static string? languageOverride;

    /// <summary>Replaces the system's language, for tests.</summary>
    internal static void SetSystemLanguage(string? language) => languageOverride = language;

    /// <summary>Opens a web address in the system's browser.</summary>
    public static void OpenAddress(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https")) return;
        try
        {
            using var started = System.Diagnostics.Process.Start(new System.Diagnostics.ProcessStartInfo(uri.AbsoluteUri) { UseShellExecute = true });
        }
        catch (Exception error) when (error is InvalidOperationException or System.ComponentModel.Win32Exception)
        {
            Log.Warning($"The address could not be opened: {error.Message}");
        }
    }

    /// <summary>
    /// Creates a folder if needed and gives its full path. Throws <see cref="StartException"/> when it cannot be written.
    /// </summary>
    public static string UsableFolder(string purpose, string path)
    {
        try
        {
            var full = Directory.CreateDirectory(path).FullName;
            var probe = Path.Combine(full, $".probe-{Environment.ProcessId}");
            File.WriteAllText(probe, "");
            File.Delete(probe);
            return full;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            throw new StartException($"The {purpose} \"{path}\" cannot be used: {error.Message}");
        }
    }

    /// <summary>
    /// Applies the command line to the options and returns the result. An unusable user folder throws <see cref="StartException"/>.
    /// </summary>
    internal static EngineOptions Begin(EngineOptions with)
    {
        options = with;
        var arguments = with.Arguments;
        Headless = with.Headless || arguments.Contains(HeadlessOption);
        DevelopmentBuild = arguments.Contains("-dev");
        Mobile = arguments.Contains("-mobile");
        var folder = Array.IndexOf(arguments, "-userfolder");
        if (folder >= 0 && arguments.ElementAtOrDefault(folder + 1) is null or ['-', ..]) throw new StartException("-userfolder needs the path of a folder.");
        UserFolder = UsableFolder("user folder", folder >= 0
            ? arguments[folder + 1]
            : Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
                string.Concat(with.Title.Where(char.IsLetterOrDigit)) + (Mobile ? "-mobile" : "")));
        options = StandInDevice.Begin(with);
        Window.Begin(options);
        return options;
    }

    // CultureInfo knows nothing here: the program runs in invariant mode.
    static unsafe string ReadLanguage()
    {
        using var preferred = SDL_GetPreferredLocales();
        if (preferred is not { Count: > 0 }) return "";
        var country = Marshal.PtrToStringUTF8((nint)preferred[0].country);
        return Marshal.PtrToStringUTF8((nint)preferred[0].language) + (country is null ? "" : $"_{country}");
    }

    internal static void TellQuitting()
    {
        Quitting = true;
        SafeCall.Raise(Quits);
    }

    internal static void Reset()
    {
        options = new EngineOptions();
        focused = true;
        FocusChanged = null;
        Quits = null;
        Headless = true;
        CanDraw = false;
        DevelopmentBuild = false;
        Mobile = false;
        Quitting = false;
        FrameCap = 0;
        UserFolder = "";
        languageOverride = null;
        StandInDevice.Reset();
    }
}

/// <summary>Thrown when the program cannot start; the message gives the reason in one line.</summary>
public sealed class StartException(string message) : Exception(message);
