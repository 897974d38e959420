using KZ.Environment.Breakable;

namespace KZ.Stages.Wheel;

/// <summary>Settings of a pier that breaks when touched, without behaviour.</summary>
public sealed class PierBreakOnTouch : Component
{
    public string _actorTag = "";
    public GameObject? _iBreakableObjectRaw;
    public IBreakable? _iBreakable;
    public int _neededLayer;
}
