using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Toybox;

/// <summary>Facts about the running program.</summary>
public static class Application
{
    /// <summary>The argument that leaves out window and sound card.</summary>
    public const string HeadlessOption = "-headless";

    static EngineOptions options = new();
    static bool focused = true;

    /// <summary>The program's window has got or lost the keyboard.</summary>
    public static event Action<bool>? FocusChanged;

    /// <summary>The program is about to end.</summary>
    public static event Action? Quits;

    /// <summary>All process arguments.</summary>
    public static IReadOnlyList<string> Arguments => options.Arguments;

    public static string Title => options.Title;

    /// <summary>Runs without window and sound card.</summary>
    public static bool Headless { get; private set; } = true;

    /// <summary>Something can draw: a window or an offscreen target.</summary>
    public static bool CanDraw { get; internal set; }

    /// <summary>The program was started with -dev, which opens the developers' keys and pages. The compiler's configuration plays no part.</summary>
    public static bool DevelopmentBuild { get; private set; }

    /// <summary>Behaves as on a phone.</summary>
    public static bool Mobile { get; private set; }

    /// <summary>The end has begun.</summary>
    public static bool Quitting { get; internal set; }

    /// <summary>The frame rate limit; 0 or less for no limit.</summary>
    public static int FrameCap { get; set; }

    /// <summary>Where this user's files lie.</summary>
    public static string UserFolder { get; private set; } = "";

    /// <summary>The files that come with the program; read only.</summary>
    public static string ContentFolder => Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>The first language of the system as a culture name such as "en" or "de_AT"; empty when it does not tell.</summary>
    public static string SystemLanguage => languageOverride ?? ReadLanguage();

    /// <summary>The game runs on without focus.</summary>
    public static bool Focused
    {
        get => focused;
        internal set
        {
            if (focused == value) return;
            focused = value;
            Guard.Raise(FocusChanged, value);
        }
    }

    static string? languageOverride;

    /// <summary>Lets a test speak another language.</summary>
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

    /// <summary>Makes a folder that the start needs, and gives its full path. Else throws <see cref="StartException"/>.</summary>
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

    /// <summary>Reads the arguments and gives the options that hold with them. An unusable user folder throws <see cref="StartException"/>.</summary>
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

    // The framework runs without cultures, and so does not know.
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
        Guard.Raise(Quits);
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

/// <summary>The program cannot start; the message says why in one line.</summary>
public sealed class StartException(string message) : Exception(message);
