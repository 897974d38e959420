using LV.CorePlatform;
using LV.CorePlatform.Base.Client.Part;
using LV.CorePlatform.Utils;

namespace KZ.Core;

static class PlatformHooks
{
    public static Hooks All => new()
    {
        StaticResets =
        [
            ThreadHandler.ResetStatics,
            PlatformEvents.ResetStatics,
            BasePlatformManager.ResetStatics,
            BaseStorage.ResetStatics,
            PlatformSystemMessenger.ResetStatics,
            LV.CorePlatform.Utils.Random.ResetStatics,
            Storage.ResetStatics,
            Acheivements.ResetStatics,
            Statistics.ResetStatics,
            Network.ResetStatics,
            AgeRating.ResetStatics,
            CcdRuntimeConfig.ResetStatics,
            Data.PrefManager.ResetStatics,
        ],
    };
}
