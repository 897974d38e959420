/// <summary>Gives its object a random scale from a list. A negative axis mirrors the object.</summary>
public sealed class FlipOnLoad : Decoration
{
    public Vector3[] orientation = [];

    protected override void OnCreated()
    {
        if (orientation.Length > 0) Transform.LocalScale = Dice.Pick(orientation);
    }
}
