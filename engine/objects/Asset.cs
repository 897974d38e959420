namespace Toybox;

/// <summary>Shared data with a name and an id: meshes, materials, textures, clips, templates and tables.</summary>
public abstract class Asset : EngineObject
{
    /// <summary>
    /// The owner with whose end the asset's graphics memory is freed; null when it stays until the asset is destroyed or collected.
    /// </summary>
    internal AssetOwner? Owner = AssetOwner.Current;

    /// <summary>Runs once when the builder has filled the asset, before any other code sees it.</summary>
    protected virtual void OnLoaded() { }

    /// <summary>Frees what the asset holds outside managed memory.</summary>
    protected virtual void OnDestroyed() { }

    public sealed override void Destroy()
    {
        if (Destroyed) return;
        SafeCall.Run(this, OnDestroyed);
        Destroyed = true;
    }

    internal void TellLoaded() => OnLoaded();
}
