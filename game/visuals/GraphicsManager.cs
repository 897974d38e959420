using KZ.Setup;

/// <summary>Applies the player's graphics settings; there are none yet, so it is ready at once.</summary>
public sealed class GraphicsManager : Component, IDeferredActivator
{
    public void ReapplySettings() { }

    public void BeginDeferredActivation() { }
    public bool HasFinishedDeferredActivation() => true;

    protected override void OnCreated() => GlobalSceneLoader.RegisterDeferredActivator(this);
    protected override void OnDestroyed() => GlobalSceneLoader.UnregisterDeferredActivator(this);
}
