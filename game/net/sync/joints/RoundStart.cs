using KZ.Networking.Sync;
using Skein.Components;

namespace Skein.StateSync;

/// <summary>Runs actions at the start of a round, such as giving joints their real limits.</summary>
public static class RoundStart
{
    /// <summary>Runs an action when the round starts, or at once during a round. Without a session it never runs.</summary>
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
