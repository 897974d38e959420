namespace KZ.Core.UI.Options;

/// <summary>Belongs on a button that leads to the picture's settings: it only asks for the global object.</summary>
public sealed class GraphicsOptionsButton : Component
{
    protected override void OnCreated() => _ = Global.Instance;
    protected override void OnEnabled() => _ = Global.Instance;
}
