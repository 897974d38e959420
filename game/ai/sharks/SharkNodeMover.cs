/// <summary>Keeps a node of the sharks at the waterline, below or above a moving object.</summary>
public sealed class SharkNodeMover : Component
{
    public Transform? target;

    protected override void OnFrame()
    {
        if (target != null) Transform.Position = target.Position with { Y = 0 };
    }
}
