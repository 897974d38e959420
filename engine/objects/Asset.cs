namespace Toybox;

/// <summary>Shared data with a name and an id: meshes, materials, textures, clips, templates and tables.</summary>
public abstract class Asset : EngineObject
{
    /// <summary>With whom its graphics memory goes; null when it stays until the asset is destroyed or collected.</summary>
    internal AssetOwner? Owner = AssetOwner.Current;

    /// <summary>Runs once when the builder has filled the asset, before anybody else sees it.</summary>
    protected virtual void OnLoaded() { }

    /// <summary>Frees what the asset holds outside managed memory.</summary>
    protected virtual void OnDestroyed() { }

    public sealed override void Destroy()
    {
        if (Gone) return;
        Guard.Run(this, OnDestroyed);
        Gone = true;
    }

    internal void TellLoaded() => OnLoaded();
}
