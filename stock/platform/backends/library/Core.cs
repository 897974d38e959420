using Lumbervane.Platform.Systems;
using Lumbervane.Platform.Utils;
using PlatformID = Lumbervane.Platform.Systems.PlatformID;

namespace Lumbervane.Platform;

/// <summary>Where platform back-ends would be registered. None is, so it answers for none.</summary>
public static class Core
{
    [KeptOnReset("nothing fills them")]
    internal static readonly ActionQueue _mainThreadActions = new("COREMAIN"), _offThreadActions = new("CORETHREAD");

    [KeptOnReset("nothing fills it")]
    internal static readonly ActionList _mainUpdateActions = new("COREMAIN");

    internal static readonly List<IPlatformCore> _cores = [];
    internal static readonly List<IAddon> _addons = [];
    internal static volatile IPlatformCore? _activeMainCore;

    public static PlatformID PlatformID => _activeMainCore?.PlatformID ?? PlatformID.UNKNOWN;

    /// <summary>Runs what waits for the main thread, then what runs in every update.</summary>
    public static void Update()
    {
        _mainThreadActions.Update();
        _mainUpdateActions.Update();
    }
}
