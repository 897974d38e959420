namespace KZ.Core.UI.Options;

/// <summary>Marks a button that opens the graphics settings. It only makes sure that the global object exists.</summary>
public sealed class GraphicsOptionsButton : Component
{
    protected override void OnCreated() => _ = Global.Instance;
    protected override void OnEnabled() => _ = Global.Instance;
}
