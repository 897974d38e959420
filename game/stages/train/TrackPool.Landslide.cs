using Skein.Pooling;

namespace KZ.Stages.Train;

// The landslide, which the server runs: a first piece of line, boulders from a minute later on, and a last piece.
partial class TrackPool
{
    public enum Escalation { landSlide }

    const float SecondsToBoulders = 60, BoulderSpread = 5;

    public Transform[] landSlideBoulderSpawns = [];

    /// <summary>
    /// Pools of <see cref="BoulderTracker"/>s. Boulders are requested so often that the size of the pools limits their number.
    /// </summary>
    public Pool?[] boulderPool = [];

    /// <summary>Range of the seconds from the round's set-up to the first piece, and from there to the last.</summary>
    public Vector2 startEscalationRange = new(120), escalationDurationRange = new(120);

    public float startEscalation, endEscalation, escalationTimer;
    public Escalation escalation;

    bool startEscalationTriggered, endEscalationTriggered;

    /// <summary>Schedules the landslide's first piece as the next one, unless it has been laid.</summary>
    public void StartEscalation()
    {
        if (!startEscalationTriggered) (nextTrack, startEscalation) = (Direction.EscalationStart, escalationTimer);
    }

    /// <summary>Schedules the landslide's last piece as the next one, unless it has been laid.</summary>
    public void EndEscalation()
    {
        if (!endEscalationTriggered) (nextTrack, endEscalation) = (Direction.EscalationEnd, escalationTimer);
    }

    void DrawEscalationTimes()
    {
        startEscalation = Dice.Shared.Range(startEscalationRange.X, startEscalationRange.Y);
        endEscalation = startEscalation + Dice.Shared.Range(escalationDurationRange.X, escalationDurationRange.Y);
    }

    void Escalate()
    {
        escalationTimer += Clock.Delta;
        if (!startEscalationTriggered && escalationTimer > startEscalation)
        {
            StartEscalation();
            return;
        }
        if (escalationTimer > endEscalation) EndEscalation();
        if (!startEscalationTriggered || escalation != Escalation.landSlide || escalationTimer <= startEscalation + SecondsToBoulders) return;

        // The chance of a boulder rises towards the end, and is 100 % from then on.
        var secondsLeft = (int)(endEscalation - escalationTimer + SecondsToBoulders);
        if (Dice.Shared.Range(0, Math.Max(secondsLeft, 1)) <= 20) SpawnBoulder();
    }

    void SpawnBoulder()
    {
        if (landSlideBoulderSpawns.Length == 0) return;
        var dice = Dice.Shared;
        var first = dice.Range(0, boulderPool.Length);
        for (var i = 0; i < boulderPool.Length; i++)
        {
            // An empty pool logs a warning when asked for an item.
            if (boulderPool[(first + i) % boulderPool.Length].Live() is not { FreeItems: > 0 } pool) continue;
            if (pool.GetNext() is not BoulderTracker boulder) continue;

            boulder.Transform.Position = dice.Pick(landSlideBoulderSpawns).Position + Vector3.UnitZ * dice.Range(-BoulderSpread, BoulderSpread);
            boulder.PostSpawn();
            boulder.SetBoulderSize(boulder.scale);
            return;
        }
    }
}
