namespace Toybox;

/// <summary>The keys by their position on a US keyboard. The label of a key is its control's display name.</summary>
public enum Key
{
    None,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    Space, Comma, Period, Slash, Semicolon, Quote, LeftBracket, RightBracket, Backslash, Minus, Equals, Backquote, Extra,
    Numpad0, Numpad1, Numpad2, Numpad3, Numpad4, Numpad5, Numpad6, Numpad7, Numpad8, Numpad9,
    NumpadPeriod, NumpadPlus, NumpadMinus, NumpadMultiply, NumpadDivide,
    LeftShift, RightShift, LeftCtrl, RightCtrl, LeftAlt, RightAlt, LeftMeta, RightMeta,
    Tab, Backspace, Delete, Insert, Home, End, PageUp, PageDown,
    // The keys from here on reach the game even while a text is being typed.
    Enter, NumpadEnter, Escape,
    UpArrow, DownArrow, LeftArrow, RightArrow,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    CapsLock, NumLock, ScrollLock, PrintScreen, Pause, Menu,
}
