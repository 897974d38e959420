/*
 * Hands out the log, command line and mesh cache resets as one Hooks value; reading it runs none
 * of them.
 */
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
            MeshUtils.WipeAllCachedMeshes,
        ],
    };
}
