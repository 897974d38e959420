using LV.CorePlatform;

namespace KZ.Platform.Lobby;

/// <summary>Base of the components on the lobby object. When one is created, only the parts that were added before it exist.</summary>
public abstract class LobbyPart : Component
{
    protected const float CellWidth = 70;

    protected static BasePlatformManager Platform => BasePlatformManager.Instance;

    protected LobbyManager Manager { get; private set; } = null!;

    /// <summary>Clears everything that belongs to the lobby that was left.</summary>
    public virtual void ClearData() { }

    /// <summary>Draws the part's records into a developers' window.</summary>
    public virtual void DrawInspector() { }

    protected override void OnAttached() => Manager = Get<LobbyManager>()!;

    /// <summary>Draws a row of a developers' table: a flag as a tick, anything else as its text.</summary>
    protected static void DrawRow(params object?[] cells) => DeveloperGui.Row(() =>
    {
        foreach (var cell in cells) DeveloperGui.Label(cell is bool ticked ? Tick(ticked) : $"{cell}", CellWidth);
    });

    protected static string Tick(bool on) => on ? "[x]" : "[ ]";
}
