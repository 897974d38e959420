using KZ.Game.Escalation;
using KZ.Game.Tool;
using KZ.Gamemodes;

namespace KZ.Content;

/// <summary>
/// The events of a round. Warnings and effects run once on every machine; ask <see cref="HasAuthority"/> for what only the host does.
/// </summary>
public sealed partial class Stage
{
    /// <summary>The usual seconds from a warning to its effect.</summary>
    public const float WarningSeconds = 1.5f;

    const float LeastWarningSeconds = 1;

    StageEvents events = null!;

    /// <summary>The share of the escalation clock that has run, from 0 to 1 in hundredths; the same on every machine.</summary>
    public float Progress => events.Progress;

    /// <summary>
    /// True while a machine that joined late replays the effects that it missed. Leave out their sounds and particles then.
    /// </summary>
    public bool CatchingUp => events.CatchingUp;

    /// <summary>
    /// Runs an event at a percentage of the escalation clock: the warning, then the effect. Modes other than melee have only minor events.
    /// </summary>
    /// <param name="lead">Seconds between warning and effect; at least one.</param>
    public void At(float percent, Escalation type, Action? warn, Action then, float lead = WarningSeconds) =>
        When(percent, type, Warned(warn, then, lead, lasts: true).Fire);

    /// <summary>Runs the same event for one thing after another, spread evenly over a part of the clock.</summary>
    /// <param name="shuffled">Whether the host picks the order at random in each round.</param>
    public void OneByOne<T>(
        Interval percent, Escalation type, IEnumerable<T> things, Action<T>? warn, Action<T> then, bool shuffled = false, float lead = WarningSeconds)
    {
        var left = CuesFor(things, warn, then, lead);
        for (var i = 0; i < left.Count; i++)
            When(Maths.Lerp(percent.From, percent.To, i / Math.Max(left.Count - 1f, 1)), type, () => FireNext(left, shuffled));
    }

    /// <summary>Runs the same event for one thing after another, at regular intervals from a percentage of the clock on.</summary>
    public void InTurn<T>(
        float percent, Escalation type, float every, IEnumerable<T> things, Action<T>? warn, Action<T> then,
        bool shuffled = false, float lead = WarningSeconds)
    {
        var left = CuesFor(things, warn, then, lead);
        When(percent, type, () => Run(FireAll()));

        IEnumerator<Wait> FireAll()
        {
            while (left.Count > 0)
            {
                FireNext(left, shuffled);
                yield return every;
            }
        }
    }

    /// <summary>
    /// Makes an effect that the host can trigger at any time, and as often as it likes. Call this in the recipe, so that cues have the same
    /// numbers everywhere.
    /// </summary>
    /// <param name="lasts">Whether the effect changes the stage for good. It then also runs on a machine that joins later.</param>
    public Cue Cue(Action effect, bool lasts = false) => events.Add(effect, lasts);

    /// <summary>Makes a cue that gives a warning before its effect.</summary>
    public Cue Warned(Action? warn, Action then, float lead = WarningSeconds, bool lasts = false)
    {
        Cue? warning = warn is null ? null : Cue(warn), effect = Cue(then, lasts);
        return new Cue(() => Run(Both()));

        IEnumerator<Wait> Both()
        {
            warning?.Fire();
            yield return Math.Max(lead, LeastWarningSeconds);
            effect.Fire();
        }
    }

    /// <summary>Starts a routine on the host when the round begins, in every mode: for events that repeat.</summary>
    public void HostScript(Func<IEnumerator<Wait>> routine) => events.RoundBegun += () => Run(routine());

    /// <summary>Syncs the host's choice between day and night, for a stage that has a night.</summary>
    public void SharesNight()
    {
        var falls = Cue(static () => Find.First<KZNightMode>().Live()?.ForceNightNow(), lasts: true);
        events.Started += () =>
        {
            if (KZNightMode.CurrentIsNight) falls.Fire();
        };
    }

    /// <summary>Runs a routine on this machine until the stage is gone. Call it in play, not in the recipe.</summary>
    public Routine Run(IEnumerator<Wait> routine) => events.Run(routine);

    /// <summary>
    /// The escalation settings of a stage. In melee all events happen and deaths speed up the clock; other modes have only the minor
    /// events.
    /// </summary>
    internal static EscalationData ClockOf(string key, int seconds) => new()
    {
        Name = key,
        sceneData = new EscalationSceneData
        {
            sceneName = key,
            enableEscalations = true,
            gameModeData = [.. GameModes.All.Select(row => row.IsElimination
                ? new GameModeEscalation(row.Mode, seconds, true, true, true, true)
                : new GameModeEscalation(row.Mode, seconds, true, false, false, false))],
        },
    };

    static void FireNext(List<Cue> left, bool shuffled)
    {
        var next = shuffled ? Dice.Shared.Pick(left) : left[0];
        left.Remove(next);
        next.Fire();
    }

    List<Cue> CuesFor<T>(IEnumerable<T> things, Action<T>? warn, Action<T> then, float lead) =>
        [.. things.Select(thing => Warned(warn is null ? null : () => warn(thing), () => then(thing), lead, lasts: true))];

    void When(float percent, Escalation type, Action fire)
    {
        var trigger = events.Manager.GameObject.Add<EscalationTimeTrigger>(time => (time.triggerOnPercent, time.escalationType) =
            (percent, type));
        trigger.OnActive.Add(fire);
        // Each wave is a round of its own, and would trigger the event again.
        trigger.OnActive.Add(trigger.OnActive.RemoveAll);
    }

    void AddEvents()
    {
        var manager = new GameObject("Escalation").Add<EscalationManager>();
        events = new GameObject("Stage events").Add<StageEvents>(made => made.Manager = manager);
    }
}
