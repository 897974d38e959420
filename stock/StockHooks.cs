using KZ.UI.Utils;
using LV.CorePlatform;
using LV.CorePlatform.Utils;
using Lumbervane.Common;
using Lumbervane.EngineServices.Authentication;

namespace KZ.Core;

/// <summary>The resets of the stock's statics. The game never makes them dirty, so only tests run these.</summary>
public static class StockHooks
{
    public static Action[] StaticResets =>
    [
        CLArguments.ResetStatics,
        Paths.Cleanup,
        Serializer.ResetStatics,
        TaggedObjectManager.ResetStatics,
        Requests.ResetStatics,
        Lumbervane.Platform.Users.ResetStatics,
        EngineAuthWrapper.ResetStatics,
        LVStartupCalls.ResetStatics,
        UIForceMainOnlyInput.ResetStatics,
        SVN.ResetStatics,
        TortoiseSVN.ResetStatics,
        BeatSynchronizer.ResetStatics,
    ];
}
