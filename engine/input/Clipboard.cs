using static SDL.SDL3;

namespace Toybox;

/// <summary>The system's clipboard; without a window a private one.</summary>
public static class Clipboard
{
    static string own = "";

    public static string Text
    {
        get => Window.IsOpen ? SDL_GetClipboardText() ?? "" : own;
        set
        {
            if (Window.IsOpen) SDL_SetClipboardText(value);
            else own = value;
        }
    }

    internal static void Reset() => own = "";
}
