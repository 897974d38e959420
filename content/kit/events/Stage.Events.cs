using KZ.Game.Escalation;
using KZ.Game.Tool;
using KZ.Gamemodes;

namespace KZ.Content;

/// <summary>What happens as a round goes on. Warnings and effects run once on every machine; <see cref="HasAuthority"/> tells the host.</summary>
public sealed partial class Stage
{
    /// <summary>Seconds from a warning to what it warns of, unless an event takes longer.</summary>
    public const float Warning = 1.5f;

    const float LeastWarning = 1;

    StageEvents events = null!;

    /// <summary>How much of the stage's clock has run, from 0 to 1 in hundredths; the same on every machine.</summary>
    public float Progress => events.Progress;

    /// <summary>This machine has joined late and is running the effects that it missed: leave out their noise.</summary>
    public bool CatchingUp => events.CatchingUp;

    /// <summary>An event at a percentage of the clock: the warning, then the effect. Outside melee only minor ones happen.</summary>
    /// <param name="lead">Seconds between the two; at least one.</param>
    public void At(float percent, Escalation type, Action? warn, Action then, float lead = Warning) =>
        When(percent, type, Warned(warn, then, lead, lasts: true).Fire);

    /// <summary>The same event for one thing after another, spread evenly from one share of the clock to another.</summary>
    /// <param name="shuffled">In an order that the host draws for each round.</param>
    public void OneByOne<T>(
        Interval percent, Escalation type, IEnumerable<T> things, Action<T>? warn, Action<T> then, bool shuffled = false, float lead = Warning)
    {
        var left = CuesFor(things, warn, then, lead);
        for (var i = 0; i < left.Count; i++)
            When(Maths.Lerp(percent.From, percent.To, i / Math.Max(left.Count - 1f, 1)), type, () => FireNext(left, shuffled));
    }

    /// <summary>The same event for one thing after another, every so many seconds from a share of the clock on.</summary>
    public void InTurn<T>(
        float percent, Escalation type, float every, IEnumerable<T> things, Action<T>? warn, Action<T> then,
        bool shuffled = false, float lead = Warning)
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

    /// <summary>Something that the host can set off at any time, and as often as it likes. Make it in the recipe.</summary>
    /// <param name="lasts">It changes the stage for good, so it also runs on a machine that joins later.</param>
    public Cue Cue(Action effect, bool lasts = false) => events.Add(effect, lasts);

    /// <summary>A cue that warns first.</summary>
    public Cue Warned(Action? warn, Action then, float lead = Warning, bool lasts = false)
    {
        Cue? warning = warn is null ? null : Cue(warn), effect = Cue(then, lasts);
        return new Cue(() => Run(Both()));

        IEnumerator<Wait> Both()
        {
            warning?.Fire();
            yield return Math.Max(lead, LeastWarning);
            effect.Fire();
        }
    }

    /// <summary>A routine that runs on the host from the beginning of the round, in every mode: for what comes again and again.</summary>
    public void HostScript(Func<IEnumerator<Wait>> routine) => events.RoundBegun += () => Run(routine());

    /// <summary>For a stage that has a night: it falls on all machines or on none, as the host has drawn.</summary>
    public void SharesNight()
    {
        var falls = Cue(static () => Find.First<KZNightMode>().Live()?.ForceNightNow(), lasts: true);
        events.Started += () =>
        {
            if (KZNightMode.CurrentIsNight) falls.Fire();
        };
    }

    /// <summary>In play: runs a routine on this machine, for as long as the stage lives.</summary>
    public Routine Run(IEnumerator<Wait> routine) => events.Run(routine);

    /// <summary>A stage's clock: in melee all events happen and deaths hurry it, in other modes it brings only the minor ones.</summary>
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
        // Each wave is a round of its own and would bring it again.
        trigger.OnActive.Add(trigger.OnActive.RemoveAll);
    }

    void AddEvents()
    {
        var manager = new GameObject("Escalation").Add<EscalationManager>();
        events = new GameObject("Stage events").Add<StageEvents>(made => made.Manager = manager);
    }
}
