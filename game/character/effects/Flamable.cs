/// <summary>Marks a part that a fire can set burning.</summary>
public sealed class Flamable : Component
{
    public bool burning;
}
