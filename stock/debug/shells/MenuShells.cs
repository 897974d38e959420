// Shells of menus and of editor tools. They hold their fields and do nothing.

public sealed class LanguageSwitcher : Component
{
    public LocaleTable? stringTable;
    public Template? entryTemplate;
    public bool showAll;

    /// <summary>
    /// Ignores the value, and leaves stringTable and showAll as they are.
    /// </summary>
    public void SetValue(int value) { }
    public void PopulateTable() { }
    public void PopulateTableWithErrorStrins() { }
    public void ChangeDisplayedStrings() { }
}

public sealed class JoinSlotPlatform : Component
{
    public FixedJoint? leftLegJoint, rightLegJoint;
}

/// <summary>
/// A bare marker for fields, which the compiler rejects elsewhere. It acts only through code that
/// looks for it by reflection.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NonSceneAssetAttribute : Attribute;

public sealed class ArcadeMenu : Component;

public sealed class ItemCount : Component;

public sealed class LobbyForceMove : Component;

public sealed class NewBehaviourScript : Component;

#pragma warning disable CS8981 // Stored scenes know it by this name.
public sealed class aj : Component;
