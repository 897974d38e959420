using System.Runtime.InteropServices;

namespace Toybox;

/// <summary>Linux sound libraries print dozens of lines to the terminal while they probe for a card; the engine's one line says it all.</summary>
static unsafe class DriverMessages
{
    /// <summary>Gives each library that is installed a handler that prints nothing.</summary>
    public static void Silence()
    {
        if (!OperatingSystem.IsLinux()) return;
        Silence("libasound.so.2", "snd_lib_error_set_handler");
        Silence("libjack.so.0", "jack_set_error_function");
    }

    // The library stays loaded, or it would forget the handler.
    static void Silence(string library, string setter)
    {
        if (NativeLibrary.TryLoad(library, out var handle) && NativeLibrary.TryGetExport(handle, setter, out var set))
            ((delegate* unmanaged<delegate* unmanaged<void>, void>)set)(&Ignore);
    }

    // The caller clears the arguments away, so one handler fits all.
    [UnmanagedCallersOnly]
    static void Ignore() { }
}
