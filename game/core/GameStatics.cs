using Lumbervane.Common;
using Utils;

namespace KZ.Core;

/// <summary>The static resets of all game classes, in the order in which they run at the start.</summary>
public static class GameStatics
{
    public static Action[] All =>
    [
        LogLV.ResetStatics,
        CommandLineParser.ResetStatics,
        CLArguments.ResetStatics,
        MeshUtils.WipeAllCachedMeshes,
        VoiceTag.ResetStatics,
        TaggedObjectManager.ResetStatics,
        Data.StringLoader.ResetStatics,
    ];
}
