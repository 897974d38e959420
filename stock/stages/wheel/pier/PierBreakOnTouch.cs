using KZ.Environment.Breakable;

namespace KZ.Stages.Wheel;

/// <summary>The settings of a pier that breaks at a touch. It has no behaviour.</summary>
public sealed class PierBreakOnTouch : Component
{
    public string _actorTag = "";
    public GameObject? _iBreakableObjectRaw;
    public IBreakable? _iBreakable;
    public int _neededLayer;
}
