using KZ.Online;

namespace KZ.Content;

/// <summary>The recipe for machinery that goes by the scene relay in place of a router.</summary>
public static class Relaying
{
    /// <summary>Remote clients show the thing's body where the server has it. Make the thing before any scenery.</summary>
    public static GameObject Relayed(this GameObject thing) => thing.Add<RelayedPose>().GameObject;
}
