/*
 * Builds a perch behind the pier and a flock above it, then tunes the flock so that it acts soon
 * and predictably. The bait and the skittle are both within its bounds.
 */
using KZ.Content;

namespace KZ.Show;

/// <summary>Gulls that wake at once and in a foul mood, with a bruiser and a toy to choose from.</summary>
public sealed class GullStation : CritterStation
{
    public override string Name => "gull";
    public override (Vector3 From, Vector3 At) View => (new(0, 6.5f, -14), new(0, 3, 0));

    public override void Build(Stage stage, Vector3 middle)
    {
        stage.Toy(Toys.Skittle, middle + new Vector3(-2.5f, Pier, 1));
        var bar = stage.Block("Bar", middle + new Vector3(0, 4, 6), new Vector3(6, 0.15f, 0.7f), Stuff.Wood);
        stage.Mirror(side => stage.Rod("Post", middle + new Vector3(side * 2.8f, -3, 6), middle + new Vector3(side * 2.8f, 4, 6), 0.1f,
            Stuff.Wood));
        var air = middle + Vector3.UnitY * (Pier + 3);
        // The outer ring keeps only points with Z below 1, which leaves out those towards the bar.
        var gulls = Gulls.MoveIn(stage, [air, .. Spots.Ring(6, air, 4.5f, 3.5f).Points], bar.Along(4).Points,
            Spots.Ring(4, air, 7, 6, turn: 90).Points.Where(static at => at.Z < 1),
                Bounds.Between(middle + new Vector3(-10, 0.3f, -9), middle + new Vector3(10, 20, 9)));
        // Equal limits make the delay exactly one second.
        gulls.birdMinStartDelay = 1;
        gulls.birdMaxStartDelay = 1;
        gulls.BirdStartingSearchDistance = 9;
        (gulls.SpawnDelayWeighting, gulls.AggressionScaling) = (Curve.Linear(0, 0, 1, 0.01f), Curve.Linear(0, 0.3f, 1, 0.3f));
        // A line from 1 to 1 is a constant, so the chance doesn't change along the curve.
        gulls.AttackPlayerChance = Curve.Linear(0, 1, 1, 1);
    }
}
