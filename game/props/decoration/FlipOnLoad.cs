/// <summary>Gives its object one of some scales; a negative axis mirrors it.</summary>
public sealed class FlipOnLoad : Decoration
{
    public Vector3[] orientation = [];

    protected override void OnCreated()
    {
        if (orientation.Length > 0) Transform.LocalScale = Dice.Pick(orientation);
    }
}
