namespace KZ.Tour;

/// <summary>A column of the tour, or a reason to fail. New subclasses are found by reflection.</summary>
/// <remarks>
/// A check watches each seed in that seed's process, and writes into <see cref="Line.Tally"/> or calls <see cref="Line.Fail"/>. Another
/// instance reads the tally of all seeds afterwards: <see cref="Column"/> and <see cref="Judge"/> can't use what fields have gathered.
/// </remarks>
public abstract class Check
{
    /// <summary>The order of the columns.</summary>
    public enum Place { Rounds, Mode, Deaths, Stage, Bodies, Machine }

    public virtual Place Order => Place.Mode;

    public static List<Check> For(MatchPlan plan) =>
        [.. Subclasses.Of<Check>().Where(check => check.Suits(plan)).OrderBy(static check => check.Order)];

    public virtual bool Suits(MatchPlan plan) => true;

    /// <summary>Before the game's first frame.</summary>
    public virtual void Started(Line line) { }

    /// <summary>At the menu.</summary>
    public virtual void BeforeMatch(Line line) { }

    public virtual void Spawned(Line line, Life life) { }
    public virtual void RoundBegan(Line line) { }

    /// <summary>After every step of the match, also between rounds.</summary>
    public virtual void Step(Line line) { }

    public virtual void Died(Line line, Life life) { }

    /// <summary>The round is decided and not yet scored; <see cref="Line.StateTime"/> is its length.</summary>
    public virtual void RoundEnded(Line line) { }

    /// <summary>Still on the stage.</summary>
    public virtual void AfterPlay(Line line) { }

    /// <summary>Back at the menu.</summary>
    public virtual void AfterMatch(Line line) { }

    /// <summary>A few words for the printed line, or null.</summary>
    public virtual string? Column(MatchPlan plan, Tally tally) => null;

    /// <summary>The faults that show in all seeds together.</summary>
    public virtual IEnumerable<Fault> Judge(MatchPlan plan, Tally tally) => [];

    /// <summary>A place in a message.</summary>
    protected static string Where(Vector3 place) => $"({place.X:0.0}, {place.Y:0.0}, {place.Z:0.0})";
}
