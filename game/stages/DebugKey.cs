namespace KZ.Stages;

/// <summary>Keys that trigger a stage's machinery by hand, for developers.</summary>
static class DebugKey
{
    /// <summary>Whether the key was pressed in this frame. False without a keyboard, and for a key that is not set.</summary>
    public static bool Pressed(Key? key) => key is { } set and not Key.None && InputDevices.Keyboard is { } keys && keys[set].Pressed;
}
