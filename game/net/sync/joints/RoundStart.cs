using KZ.Networking.Sync;
using Skein.Components;

namespace Skein.StateSync;

/// <summary>For what must not give way before the round starts.</summary>
public static class RoundStart
{
    /// <summary>Runs an action when the round starts, or at once when it is under way. Without a session it never runs.</summary>
    public static void Await(Action started)
    {
        if (JointBreakSyncTrigger.JointsActive) started();
        else if (NetRoundOrganiser.Instance.Live() is { } organiser) organiser.OnGameStart += started;
    }

    public static void Forget(Action started)
    {
        if (NetRoundOrganiser.Instance.Live() is { } organiser) organiser.OnGameStart -= started;
    }
}
