namespace Costumes;

/// <summary>Marks the panel for choosing an item's dye.</summary>
public sealed class UserSelectableColors : Component;
