/*
 * Adds one tentacle behind the pier and sets its pace by hand. Both start delays are zero, so
 * there is no random wait, and the bait stands off the middle.
 */
using KZ.Content;

namespace KZ.Show;

/// <summary>A tentacle that enters at once, and hardly rests.</summary>
public sealed class TentacleStation : CritterStation
{
    public override string Name => "tentacle";
    public override Vector3 Bait => new(1.5f, Pier, 1);

    public override void Build(Stage stage, Vector3 middle)
    {
        var pace = Tentacle.Pace(stage, Tentacle.Add(stage, middle.X, 5, facing: 180));
        pace.minStartDelay = 0;
        pace.maxStartDelay = 0;
        pace.startingIdleTime = 2;
        pace.startingTargetedAttackChance = 60;
        pace.AutoCalculateTimes = false;
    }
}
