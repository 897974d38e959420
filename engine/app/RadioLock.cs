namespace Toybox;

/// <summary>A hold on a phone's radio. It is not counted: one release undoes any number of acquisitions.</summary>
/// <param name="mode">Null for a lock that lets broadcasts in.</param>
public sealed class RadioLock(string tag, int? mode)
{
    public string Tag => tag;
    public int? Mode => mode;
    public bool Held { get; private set; }

    public void Acquire() => Held = true;
    public void Release() => Held = false;
}
