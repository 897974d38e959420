/// <summary>Marks a part of a bruiser that can catch fire.</summary>
public sealed class Flamable : Component
{
    public bool burning;
}
