namespace Toybox;

/// <summary>A scene, or an asset with a key, as the owner of the meshes and textures that were made for it.</summary>
/// <remarks>
/// When it ends their graphics memory is freed with the next picture. They are not destroyed: a kept object that still
/// shows one has it uploaded again, for the active scene.
/// </remarks>
sealed class AssetOwner
{
    static AssetOwner? builder;
    static bool building;

    /// <summary>Who owns what is made now: whose builder runs, else the active scene. Null for what lasts as long as the process.</summary>
    public static AssetOwner? Current => building ? builder : Scenes.ActiveOwner;

    public bool Ended { get; private set; }

    /// <summary>Runs a builder on behalf of an owner, or of nobody.</summary>
    public static T Build<T>(AssetOwner? owner, Func<T> build)
    {
        var outer = (builder, building);
        (builder, building) = (owner, true);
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
