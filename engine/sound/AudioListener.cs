namespace Toybox;

/// <summary>
/// The point from which sound is heard. The listener that was enabled last is used; without one, only non-spatial sound is heard.
/// </summary>
public sealed class AudioListener : Component
{
    static readonly List<AudioListener> Listening = [];
    static float volume = 1;

    /// <summary>The volume of everything.</summary>
    public static float Volume
    {
        get => volume;
        set => volume = float.IsFinite(value) ? Math.Clamp(value, 0, 1) : volume;
    }

    public static AudioListener? Active => Listening.Count > 0 ? Listening[^1] : null;

    protected override void OnEnabled() => Listening.Add(this);
    protected override void OnDisabled() => Listening.Remove(this);

    internal static void Reset()
    {
        Listening.Clear();
        volume = 1;
    }
}
