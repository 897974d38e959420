namespace Toybox;

/// <summary>A lock that keeps a phone's Wi-Fi awake. It is not counted: one release undoes any number of acquisitions.</summary>
/// <param name="mode">The Wi-Fi mode; null for a lock that lets multicasts in.</param>
public sealed class RadioLock(string tag, int? mode)
{
    public string Tag => tag;
    public int? Mode => mode;
    public bool Held { get; private set; }

    public void Acquire() => Held = true;
    public void Release() => Held = false;
}
