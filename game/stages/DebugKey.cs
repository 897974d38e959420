namespace KZ.Stages;

/// <summary>The keys with which a developer sets off a stage's machinery.</summary>
static class DebugKey
{
    /// <summary>Whether it went down in this frame; never without a keyboard, or for no key.</summary>
    public static bool Pressed(Key key) => key != Key.None && InputDevices.Keyboard is { } keys && keys[key].Pressed;
}
