namespace Toybox;

/// <summary>The owner of meshes and textures: the scene, or the asset with a key, for which they were made.</summary>
/// <remarks>
/// When it ends their graphics memory is freed with the next picture. They are not destroyed: a kept object that still
/// shows one has it uploaded again, for the active scene.
/// </remarks>
sealed class AssetOwner
{
    static AssetOwner? builder;
    static bool building;

    /// <summary>
    /// The owner of assets made now: that of the running builder, else the active scene's. Null for assets that last as long as the
    /// process.
    /// </summary>
    public static AssetOwner? Current => building ? builder : Scenes.ActiveOwner;

    public bool Ended { get; private set; }

    /// <summary>Runs a builder whose assets will belong to an owner, or to nobody.</summary>
    public static T Build<T>(AssetOwner? owner, Func<T> build)
    {
        var outer = (builder, building);
        builder = owner;
        building = true;
        try
        {
            return build();
        }
        finally
        {
            (builder, building) = outer;
        }
    }

    public void End()
    {
        if (Ended) return;
        Ended = true;
        SceneAssets.Release(this);
        Gpu.SweepAllSoon();
    }
}
