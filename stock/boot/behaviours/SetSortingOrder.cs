/// <summary>Notes the order in which its object is meant to be drawn. The running game does not look at it.</summary>
public sealed class SetSortingOrder : Component
{
    public int sortOrder;
}
