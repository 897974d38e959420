using System.Runtime.InteropServices;

namespace KZ.App;

/// <summary>The console window that Windows opens beside a program which is started by a double click.</summary>
static class OwnConsole
{
    static bool closed;

    /// <summary>Closes it, unless a terminal or another program reads what is written there.</summary>
    public static void Close()
    {
        if (!OperatingSystem.IsWindows() || Console.IsOutputRedirected || GetConsoleProcessList(new uint[2], 2) != 1) return;
        // Without their console they would throw at the next line of the log.
        Console.SetOut(TextWriter.Null);
        Console.SetError(TextWriter.Null);
        closed = FreeConsole();
        AppDomain.CurrentDomain.UnhandledException += static (_, fault) =>
            Replace($"The game has come upon a fault and must end. Ctrl+C copies this text for whoever can mend it.\n\n{fault.ExceptionObject}");
    }

    /// <summary>Once it is closed, shows in a message box why the game ends; before, the reason can be read in the console.</summary>
    public static void Replace(string reason)
    {
        const uint ErrorSign = 0x10, Foreground = 0x10000, AboveFullScreen = 0x40000;
        if (closed) _ = MessageBoxW(0, reason, "Kerfuffle Zoo", ErrorSign | Foreground | AboveFullScreen);
    }

    [DllImport("kernel32")]
    static extern uint GetConsoleProcessList(uint[] processes, uint room);

    [DllImport("kernel32")]
    static extern bool FreeConsole();

    [DllImport("user32", CharSet = CharSet.Unicode, ExactSpelling = true)]
    static extern int MessageBoxW(nint owner, string text, string title, uint kind);
}
