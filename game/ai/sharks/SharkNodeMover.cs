/// <summary>Keeps a shark's node on the waterline, under or over something that moves.</summary>
public sealed class SharkNodeMover : Component
{
    public Transform? target;

    protected override void OnFrame()
    {
        if (target != null) Transform.Position = target.Position with { Y = 0 };
    }
}
