using Audio;
using Skein.Components;
using Wire;

namespace KZ;

/// <summary>On the server: three malfunctions of a big wheel, one after another in a drawn order.</summary>
public sealed class WheelEscalation : Component
{
    /// <summary>The kinds of malfunction, as <see cref="escalationOrder"/> holds them.</summary>
    public const int Frame = 1, Speed = 2, Carriage = 3;

    /// <summary>Seconds from the start of the game to the first, and from each to the next.</summary>
    public float EscalationTime = 180, SecondEscalationTime = 30, FinalEscalationTime = 30;

    public wheelAxle? AxleRef;

    /// <summary>The weights with which the order is drawn.</summary>
    public float frameMalfunctionChance = 0.33f, speedMalfunctionChance = 0.33f, carriageMalfunctionChance = 0.33f;

    /// <summary>What may come loose; what has is taken off its list.</summary>
    public List<Body?>? PotentialFrameBreaks, CarriageRefs;

    public AudioClip? frameEscalationStartClip, speedEscalationStartClip, carriageEscalationStartClip;
    public ParticleAutoDisable? frameEscalationStartParticleEffect, speedEscalationStartParticleEffect,
        carriageEscalationStartParticleEffect;

    /// <summary>How many come loose: from the least up to one below the most.</summary>
    public int MinimumBreakFramePieces = 3, MaximumBreakFramePieces = 8, MinimumCarriagesToBreak = 3, MaximumCarriagesToBreak = 5;

    /// <summary>Seconds after each.</summary>
    public float MinimumBreakFrameDelay = 0.5f, MaximumBreakFrameDelay = 3, MinimumCarriageBreakDelay = 1, MaximumCarriageBreakDelay = 4;

    /// <summary>For the axle's target, which is a squared spin, and for its drive.</summary>
    public float SpeedMultiplier = 4, ForceMultiplier = 2;

    public readonly int[] escalationOrder = new int[3];

    float nextEscalationTime = 999, roundTimer;
    bool timerStarted;
    int currentEscalationIndex;

    /// <summary>The next kind and the seconds until it begins; null while the timer stands.</summary>
    public (int Kind, float Seconds)? Coming =>
        timerStarted ? (escalationOrder[currentEscalationIndex], nextEscalationTime - roundTimer) : null;

    /// <summary>The other two share what is left of 1, in their proportion.</summary>
    public void SetFrameMalfunctionChance(float chance) =>
        Share(frameMalfunctionChance = chance, ref speedMalfunctionChance, ref carriageMalfunctionChance);

    /// <inheritdoc cref="SetFrameMalfunctionChance"/>
    public void SetSpeedMalfunctionChance(float chance) =>
        Share(speedMalfunctionChance = chance, ref frameMalfunctionChance, ref carriageMalfunctionChance);

    /// <inheritdoc cref="SetFrameMalfunctionChance"/>
    public void SetCarriageMalfunctionChance(float chance) =>
        Share(carriageMalfunctionChance = chance, ref frameMalfunctionChance, ref speedMalfunctionChance);

    /// <summary>After the third malfunction it does nothing.</summary>
    public void BeginTimer() => (roundTimer, timerStarted) = (0, currentEscalationIndex < escalationOrder.Length);

    public void SelectAndStartEscalation()
    {
        if (currentEscalationIndex >= escalationOrder.Length) return;
        var kind = escalationOrder[currentEscalationIndex++];
        (roundTimer, nextEscalationTime) = (0, currentEscalationIndex == 1 ? SecondEscalationTime : FinalEscalationTime);
        if (currentEscalationIndex == escalationOrder.Length) timerStarted = false;
        Run(kind switch { Frame => DoFrameEscalation(), Speed => DoSpeedEscalation(), _ => DoCarriageEscalation() });
    }

    public IEnumerator<Wait> DoFrameEscalation()
    {
        if (!Open(nameof(Frame), frameEscalationStartClip, frameEscalationStartParticleEffect)) yield break;
        var count = Dice.Shared.Range(MinimumBreakFramePieces, MaximumBreakFramePieces);
        yield return Wait.For(Loosen(PotentialFrameBreaks, count, (MinimumBreakFrameDelay, MaximumBreakFrameDelay), "Complete"));
    }

    public IEnumerator<Wait> DoSpeedEscalation()
    {
        if (!Open(nameof(Speed), speedEscalationStartClip, speedEscalationStartParticleEffect)) yield break;
        yield return Wait.NextFrame;
        if (AxleRef == null) yield break;
        AxleRef.force *= ForceMultiplier;
        AxleRef.targetVelocity *= SpeedMultiplier;
        Log.Info("Complete");
    }

    public IEnumerator<Wait> DoCarriageEscalation()
    {
        if (!Open(nameof(Carriage), carriageEscalationStartClip, carriageEscalationStartParticleEffect)) yield break;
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

    /// <summary>Announces a malfunction; false when it is not to happen.</summary>
    static bool Open(string kind, AudioClip? clip, ParticleAutoDisable? effect)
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
            var (draw, taken) = (Dice.Shared.Range(0, left.Sum(static kind => kind.Chance)), 0);
            while (taken < left.Count - 1 && left[taken].Chance <= draw) draw -= left[taken++].Chance;
            escalationOrder[place] = left[taken].Kind;
            left.RemoveAt(taken);
        }
    }
}
