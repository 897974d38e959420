using System.Runtime.InteropServices;

namespace KZ.App;

/// <summary>The console window that Windows opens beside a program which is started by a double click.</summary>
static class OwnConsole
{
    /// <summary>Closes it, unless a terminal or another program reads what is written there.</summary>
    public static void Close()
    {
        if (!OperatingSystem.IsWindows() || Console.IsOutputRedirected || GetConsoleProcessList(new uint[2], 2) != 1) return;
        // Without their console they would throw at the next line of the log.
        Console.SetOut(TextWriter.Null);
        Console.SetError(TextWriter.Null);
        FreeConsole();
    }

    [DllImport("kernel32")]
    static extern uint GetConsoleProcessList(uint[] processes, uint room);

    [DllImport("kernel32")]
    static extern bool FreeConsole();
}
