using Lumbervane.Common;
using Utils;

namespace KZ.Core;

static class CoreHooks
{
    public static Hooks All => new()
    {
        StaticResets =
        [
            LogLV.ResetStatics,
            CommandLineParser.ResetStatics,
            CLArguments.ResetStatics,
            Paths.Cleanup,
            Serializer.ResetStatics,
            MeshUtils.WipeAllCachedMeshes,
            VoiceTag.ResetStatics,
            TaggedObjectManager.ResetStatics,
        ],
    };
}
