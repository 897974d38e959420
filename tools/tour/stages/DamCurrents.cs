/*
 * Stamps each living fighter with the time it was last inside an active current. A death tallies 1
 * if that stamp is less than 3 seconds old, and 0 otherwise.
 */
using KZ.Content;
using KZ.Stages.Dam;

namespace KZ.Tour;

/// <summary>The joke of the dam: the share of the dead who were in running water in their last seconds.</summary>
sealed class DamCurrents : Check
{
    const string Name = "swept away";
    const double LastSeconds = 3;

    readonly Dictionary<Life, double> lastWet = new(64);
    List<KZDamCorriente> currents = [];

    public override Place Order => Place.Stage;

    public override bool Suits(MatchPlan plan) => plan.Stage == Dam.Key;

    /// <summary>
    /// Inactive currents are listed too, since Step tests for activity itself and one may be
    /// switched on during the round.
    /// </summary>
    public override void RoundBegan(Line line) => currents = Find.All<KZDamCorriente>(inactive: true);

    public override void Step(Line line)
    {
        foreach (var life in line.Living)
            foreach (var current in currents)
                if (current != null && current.ActiveAndEnabled && current.Contiene(life.Place)) lastWet[life] = Clock.Now;
    }

    /// <summary>
    /// Remove gives false for a life that was never wet; a stamp at 10 s counts for a death at 12.9
    /// s, but not at 13 s.
    /// </summary>
    public override void Died(Line line, Life life) =>
        line.Tally.Add(Name, lastWet.Remove(life, out var wet) && Clock.Now - wet < LastSeconds ? 1 : 0);

    public override string Column(MatchPlan plan, Tally tally) => $"{tally.Sum(Name) / Math.Max(1, tally.Count(Name)):0%} {Name}";
}
