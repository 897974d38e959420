/*
 * Tallies, per named spot, how many king-of-the-hill hills become captureable and how many of
 * those get an owner. Step holds one hill at a time and the name still waiting for an owner, and
 * NameOf turns the hill's position into that name. Column pairs the two tallies through the shared
 * name.
 */
using KZ.Content;
using KZ.Gamemodes;

namespace KZ.Tour;

/// <summary>Wherever the hill is laid, somebody must get onto it.</summary>
sealed class HillsReached : Check
{
    const string Laid = "hill laid on ", Reached = "hill reached on ";

    TheHill? hill;
    string? waiting;

    public override Place Order => Place.Stage;

    public override bool Suits(MatchPlan plan) =>
        plan is { Stage: Billboard.Key or Containers.Key or StreetsRemake.Key or Subway.Key or Towers.Key, Mode: GameModeEnum.KingOfTheHill };

    public override void Step(Line line)
    {
        // A held hill is replaced only once it is gone or no longer captureable; a name still
        // waiting is then overwritten and stays laid but not reached.
        if ((hill == null || !hill.Captureable) && Find.All<TheHill>().Find(static one => one.Captureable).Live() is { } next)
        {
            (hill, waiting) = (next, NameOf(next.Transform.Position));
            line.Tally.Add(Laid + waiting);
        }
        if (waiting is null || hill == null || hill.currentOwner == null) return;
        line.Tally.Add(Reached + waiting);
        // Clearing the name limits each laid hill to one reach, however often its owner changes.
        waiting = null;
    }

    public override string Column(MatchPlan plan, Tally tally) => "hills reached: " +
        string.Join(", ", tally.Under(Laid).Select(place => $"{place.Name} {tally.Count(Reached + place.Name)} of {place.Count}"));

    /// <summary>
    /// Arms run top down: on Towers, Z 3 and X -2 fail "stair" and give "tall tower".
    /// </summary>
    static string NameOf(Vector3 at) => Scenes.Active.Name switch
    {
        Towers.Key => at.Z < 0 ? "stair" : at.X < 0 ? "tall tower" : "low tower",
        Subway.Key => at.Y > 1.5f ? "bridge" : "island",
        StreetsRemake.Key => at.X < -4 ? "square" : at.X > 4 ? "far lane" : "street",
        Containers.Key => at.X < 9 ? "west quay" : at.X > 18 ? "east quay" : "box",
        _ when at.Y > Billboard.Level + 2 => "lid",
        _ => at.X < -5 ? "left deck" : at.X > 5 ? "right deck" : "walkway",
    };
}
