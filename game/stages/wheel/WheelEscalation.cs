using Audio;
using Skein.Components;
using Wire;

namespace KZ;

/// <summary>Three malfunctions of a big wheel, one after another in random order. Runs on the server.</summary>
public sealed class WheelEscalation : Component
{
    /// <summary>Kinds of malfunction, as <see cref="escalationOrder"/> stores them.</summary>
    public const int Frame = 1, Speed = 2, Carriage = 3;

    /// <summary>Seconds from the start of the game to the first malfunction, and from each to the next.</summary>
    public float EscalationTime = 180, SecondEscalationTime = 30, FinalEscalationTime = 30;

    public wheelAxle? AxleRef;

    /// <summary>Weights for the random order.</summary>
    public float frameMalfunctionChance = 0.33f, speedMalfunctionChance = 0.33f, carriageMalfunctionChance = 0.33f;

    /// <summary>Pieces of the frame and carriages that may come loose. Loose ones are removed from the lists.</summary>
    public List<Body?>? PotentialFrameBreaks, CarriageRefs;

    public AudioClip? frameEscalationStartClip, speedEscalationStartClip, carriageEscalationStartClip;
    public ParticleAutoDisable? frameEscalationStartParticleEffect, speedEscalationStartParticleEffect,
        carriageEscalationStartParticleEffect;

    /// <summary>Range of the number of pieces that come loose. The upper end is exclusive.</summary>
    public int MinimumBreakFramePieces = 3, MaximumBreakFramePieces = 8, MinimumCarriagesToBreak = 3, MaximumCarriagesToBreak = 5;

    /// <summary>Range of the seconds after each piece.</summary>
    public float MinimumBreakFrameDelay = 0.5f, MaximumBreakFrameDelay = 3, MinimumCarriageBreakDelay = 1, MaximumCarriageBreakDelay = 4;

    /// <summary>Factors for the axle's <see cref="wheelAxle.targetVelocity"/>, a squared spin, and for its force.</summary>
    public float SpeedMultiplier = 4, ForceMultiplier = 2;

    public readonly int[] escalationOrder = new int[3];

    float nextEscalationTime = 999, roundTimer;
    bool timerStarted;
    int currentEscalationIndex;

    /// <summary>The next malfunction, and the seconds until it begins. Null while the timer is stopped.</summary>
    public (int Kind, float Seconds)? Coming =>
        timerStarted ? (escalationOrder[currentEscalationIndex], nextEscalationTime - roundTimer) : null;

    /// <summary>Sets a weight. The other two are scaled so that all three add up to 1.</summary>
    public void SetFrameMalfunctionChance(float chance) =>
        Share(frameMalfunctionChance = chance, ref speedMalfunctionChance, ref carriageMalfunctionChance);

    /// <inheritdoc cref="SetFrameMalfunctionChance"/>
    public void SetSpeedMalfunctionChance(float chance) =>
        Share(speedMalfunctionChance = chance, ref frameMalfunctionChance, ref carriageMalfunctionChance);

    /// <inheritdoc cref="SetFrameMalfunctionChance"/>
    public void SetCarriageMalfunctionChance(float chance) =>
        Share(carriageMalfunctionChance = chance, ref frameMalfunctionChance, ref speedMalfunctionChance);

    /// <summary>Starts the timer for the next malfunction. Does nothing after the third.</summary>
    public void BeginTimer() => (roundTimer, timerStarted) = (0, currentEscalationIndex < escalationOrder.Length);

    public void SelectAndStartEscalation()
    {
        if (currentEscalationIndex >= escalationOrder.Length) return;
        var kind = escalationOrder[currentEscalationIndex++];
        roundTimer = 0;
        nextEscalationTime = currentEscalationIndex == 1 ? SecondEscalationTime : FinalEscalationTime;
        if (currentEscalationIndex == escalationOrder.Length) timerStarted = false;
        Run(kind switch { Frame => DoFrameEscalation(), Speed => DoSpeedEscalation(), _ => DoCarriageEscalation() });
    }

    public IEnumerator<Wait> DoFrameEscalation()
    {
        if (!Announce(nameof(Frame), frameEscalationStartClip, frameEscalationStartParticleEffect)) yield break;
        var count = Dice.Shared.Range(MinimumBreakFramePieces, MaximumBreakFramePieces);
        yield return Wait.For(Loosen(PotentialFrameBreaks, count, (MinimumBreakFrameDelay, MaximumBreakFrameDelay), "Complete"));
    }

    public IEnumerator<Wait> DoSpeedEscalation()
    {
        if (!Announce(nameof(Speed), speedEscalationStartClip, speedEscalationStartParticleEffect)) yield break;
        yield return Wait.NextFrame;
        if (AxleRef == null) yield break;
        AxleRef.force *= ForceMultiplier;
        AxleRef.targetVelocity *= SpeedMultiplier;
        Log.Info("Complete");
    }

    public IEnumerator<Wait> DoCarriageEscalation()
    {
        if (!Announce(nameof(Carriage), carriageEscalationStartClip, carriageEscalationStartParticleEffect)) yield break;
        var count = Dice.Shared.Range(MinimumCarriagesToBreak, MaximumCarriagesToBreak);
        yield return Wait.For(Loosen(CarriageRefs, count, (MinimumCarriageBreakDelay, MaximumCarriageBreakDelay), "Complete."));
    }

    protected override void OnStarted()
    {
        if (!NetworkServer.active)
        {
            Enabled = false;
            return;
        }
        NetRoundOrganiser.Instance.Live()?.OnGameStart += BeginTimer;
        DrawOrder();
        nextEscalationTime = EscalationTime;
    }

    protected override void OnFrame()
    {
        if (timerStarted && (roundTimer += Clock.Delta) >= nextEscalationTime) SelectAndStartEscalation();
    }

    protected override void OnDestroyed() => NetRoundOrganiser.Instance.Live()?.OnGameStart -= BeginTimer;

    static void Share(float taken, ref float one, ref float other)
    {
        var part = one + other < 0.001f ? 0.5f : one / (one + other);
        (one, other) = ((1 - taken) * part, (1 - taken) * (1 - part));
    }

    /// <summary>
    /// Announces a malfunction with sound and particles. Returns false without an audio system: then the malfunction is skipped.
    /// </summary>
    static bool Announce(string kind, AudioClip? clip, ParticleAutoDisable? effect)
    {
        Log.Info($"{kind} Escalation Began");
        if (clip == null) Log.Warning($"No {kind.ToLowerInvariant()} escalation start clip assigned!");
        else if (AudioController.HasInstance) AudioController.Instance.Play2D(clip);
        else return false;
        effect.Live()?.GameObject.SetActive(true);
        return true;
    }

    static IEnumerator<Wait> Loosen(List<Body?>? pieces, int count, FloatRange pause, string done)
    {
        for (; count > 0; count--)
        {
            if (pieces is not { Count: > 0 }) yield break;
            var pick = Dice.Shared.Range(0, pieces.Count);
            var piece = pieces[pick];
            pieces.RemoveAt(pick);
            if (piece == null) yield break;
            piece.GetAll<Joint>().ForEach(static joint => joint.Destroy());
            yield return Dice.Shared.Range(pause.From, pause.To);
        }
        Log.Info(done);
    }

    void DrawOrder()
    {
        List<(int Kind, float Chance)> left =
            [(Frame, frameMalfunctionChance), (Speed, speedMalfunctionChance), (Carriage, carriageMalfunctionChance)];
        for (var place = 0; place < escalationOrder.Length; place++)
        {
            var draw = Dice.Shared.Range(0, left.Sum(static kind => kind.Chance));
            var taken = 0;
            while (taken < left.Count - 1 && left[taken].Chance <= draw) draw -= left[taken++].Chance;
            escalationOrder[place] = left[taken].Kind;
            left.RemoveAt(taken);
        }
    }
}
