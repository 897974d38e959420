using System.Runtime.InteropServices;

namespace Toybox;

/// <summary>
/// Silences the Linux sound libraries, which print dozens of lines while they look for a sound card. The engine logs one line of
/// its own.
/// </summary>
static unsafe class DriverMessages
{
    /// <summary>Gives each installed library an error handler that prints nothing.</summary>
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

    // In this calling convention the caller removes the arguments, so one handler fits all signatures.
    [UnmanagedCallersOnly]
    static void Ignore() { }
}
