using KZ.Core;
using KZ.Core.Bootstrappers;
using LV.CorePlatform;

namespace KZ.Show;

/// <summary>Starts the platform services without the rest of the game, and has the saved files read.</summary>
public sealed class PlatformStart : Component
{
    protected override void OnStarted() => Resources.LoadLoadedAsset(PlatformBootstrapper.PLATFORM_CACHE, out _, static (_, _, _) =>
    {
        PlatformBootstrapper.ForceStart(disable: false);
        BasePlatformManager.Instance.LoadSavedData();
    });
}
