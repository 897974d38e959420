namespace Costumes;

/// <summary>Marks the panel on which an item's dye is chosen.</summary>
public sealed class UserSelectableColors : Component;
