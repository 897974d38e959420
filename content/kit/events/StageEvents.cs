/*
 * Numbers a stage's effects in the order they are added and registers each with the event router
 * under its number, so every machine must add the same cues in the same order. Firing a cue goes
 * through the router on the server and runs the effect directly otherwise. Lasting cues that have
 * fired travel with the initial state, and a joining machine runs them when it starts.
 */
using KZ.Game.Escalation;
using KZ.Networking.Router;
using Skein.Components;
using Wire;

namespace KZ.Content;

/// <summary>
/// Sends a stage's cues to all machines through its event router, and replays the lasting ones on machines that join later.
/// </summary>
[Needs(typeof(EventRouter))]
sealed class StageEvents : NetworkBehaviour
{
    const uint PercentBit = 1;

    readonly List<(Action Effect, bool Lasts)> cues = [];

    /// <summary>The keys of the lasting cues that have fired, the latest last.</summary>
    readonly List<int> past = [];

    NetRoundOrganiser? organiser;
    byte percent;

    /// <summary>Raised on the server and offline: when the whole stage is alive, and when the first round begins.</summary>
    public event Action? Started, RoundBegun;

    public EscalationManager Manager { get; set; } = null!;
    public float Progress => percent / 100f;
    public bool CatchingUp { get; private set; }

    public Cue Add(Action effect, bool lasts)
    {
        var router = Get<EventRouter>()!;
        var key = cues.Count;
        cues.Add((effect, lasts));
        router.AddServerTrigger(key, effect);
        // A host is server and client at once; without this check the effect would run twice
        // there.
        router.AddClientTrigger(key, () =>
        {
            if (!NetworkServer.active) effect();
        });
        return new Cue(() =>
        {
            // Removing first keeps each key once, in order of its latest firing: 2, 5, 2 leaves 5,
            // 2.
            past.Remove(key);
            if (lasts) past.Add(key);
            if (isServer) router.Trigger(key);
            else effect();
        });
    }

    public override bool OnSerialize(NetworkWriter writer, bool initialState)
    {
        writer.Write(percent);
        if (!initialState) return syncVarDirtyBits != 0;
        writer.WritePackedUInt32((uint)past.Count);
        foreach (var key in past) writer.WritePackedUInt32((uint)key);
        return true;
    }

    public override void OnDeserialize(NetworkReader reader, bool initialState)
    {
        percent = Math.Min(reader.ReadByte(), (byte)100);
        if (!initialState) return;
        past.Clear();
        // A key that is unknown, not lasting or repeated is still read, so the reader keeps its
        // place, but is dropped. Cues must therefore be added before this runs.
        for (var left = reader.CheckCount((int)reader.ReadPackedUInt32()); left > 0; left--)
            if (reader.ReadPackedUInt32() is var key && key < cues.Count && cues[(int)key].Lasts && !past.Contains((int)key))
                past.Add((int)key);
    }

    public override void OnStartServer()
    {
        organiser = NetRoundOrganiser.Instance;
        if (organiser != null) organiser.OnGameStart += BeginRound;
    }

    protected override void OnStarted()
    {
        if (Stage.HasAuthority)
        {
            SafeCall.Raise(Started);
            return;
        }
        // True only during this loop; a routine that an effect starts sees false once it resumes
        // later. Warnings are not lasting cues, so none are replayed.
        CatchingUp = true;
        foreach (var key in past) SafeCall.Raise(cues[key].Effect);
        CatchingUp = false;
    }

    protected override void OnFrame()
    {
        // The duration is a divisor, so nothing is synced while it is zero. With 90 of 120 seconds
        // left, percent is 25.
        if (isServer && Manager.EscalationDuration > 0)
            SetSyncVar((byte)(100 * (1 - Manager.EscalationTimeRemaining / Manager.EscalationDuration)), ref percent, PercentBit);
    }

    protected override void OnDestroyed() => StopListening();

    void BeginRound()
    {
        // Unsubscribing first lets only the first game start raise RoundBegun.
        StopListening();
        SafeCall.Raise(RoundBegun);
    }

    void StopListening()
    {
        if (organiser != null) organiser.OnGameStart -= BeginRound;
    }
}
