/*
 * Builds a spillway that runs from the start, and over its lower stretch a bridge of four
 * loose-looking but nailed bricks. The constructor lays the water, the steps at either side, the
 * bricks and the visual spout. The bricks list is the state that the later calls share: Rattle
 * shakes them as a warning, and WashAway frees them and pushes them along negative z with the
 * water.
 */
using KZ.Stages.Dam;
using static KZ.Content.Dam;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>A spout whose water runs over the crest, down the wall and across the apron, and a bridge of bricks over that.</summary>
sealed class Spillway
{
    /// <summary>
    /// The steps reach from 1 to 1.9 m either side of x, just outside the 2 m of water. With
    /// HalfSpan at 1.4 the bricks rest on the inner 0.4 m of each.
    /// </summary>
    const float Step = 0.3f, BridgeWidth = 1.5f, HalfSpan = 1.4f, BrickMass = 80;

    /// <summary>The overlap of neighbouring bricks.</summary>
    const float Lap = 0.02f;

    readonly Stage stage;
    readonly List<Piece> bricks = [];

    public Spillway(Stage stage, float x)
    {
        this.stage = stage;
        var water = new RunningWater(stage, "Spillway", (x - 1, x + 1), running: true).Over(Crest, (Face, Back)).Over(0, (Dam.Edge, Face));
        water.Show(0, [new(Back + 0.5f, 4.5f), new(Back - 0.2f, 4.35f), new(Back - 0.7f, 3.8f), new(Back - 0.95f, Crest + 0.15f),
            new(Back - 1.2f, Crest), .. RunningWater.DownTheWall]).KeepPathsOut();

        stage.Mirror(end => stage.Block("Bridge step", x: (x + end, x + end * 1.9f), y: (0, Step), z: (0, BridgeWidth),
            Stuff.Plastic.Dyed(Cream)).Target(false));
        // The joint between left and right brick is shifted by 0.47 to opposite sides in the two
        // rows, so the seams do not line up.
        foreach (var (row, joint) in ((int, float)[])[(0, -0.47f), (1, 0.47f)])
        {
            // Each brick reaches Lap past its joint, so neighbours overlap by 0.04. For x = 0 and
            // row 0, the left one spans -1.4 to -0.45 and the right one -0.49 to 1.4. The dye
            // compares "first row" with "left side", which gives a chequered pattern.
            stage.Mirror(end => bricks.Add(stage.Block("Bridge brick", x: (x + joint - end * Lap, x + end * HalfSpan), y: (Step, 2 * Step),
                    z: (row * BridgeWidth / 2 - Lap, (row + 1) * BridgeWidth / 2 + Lap),
                    Stuff.Plastic.Dyed(row == 0 == end < 0 ? Butter : Coral).Studded(0.37f))
                .Walkable().Target(false).Nailed(mass: BrickMass).With<KZIgnorarSolapesIniciales>().Sinks(PlungeLevel)));
        }
        stage.VisualOnly(() =>
        {
            water.Spray(new(0, 0.1f, Face - 0.7f), 9);
            water.Spray(new(0, Crest + 0.1f, Back - 1.1f), 6);
            Spout(x);
        });
    }

    public void Rattle() => bricks.ForEach(static brick => brick.Rattle());

    /// <summary>Breaks the bridge: its bricks ride the water over the edge. Call it in play.</summary>
    public void WashAway()
    {
        if (!stage.CatchingUp) MachineSounds.Play("burst", bricks[0].Transform.Position, 0.8f, 0.8f);
        // Only the sound comes before this check; the bricks are moved where there is authority.
        if (!Stage.HasAuthority) return;
        foreach (var brick in bricks)
        {
            // The nail has to go first, or the brick could not follow the velocity and force set
            // next. The force is 80 * 17 = 1360, an acceleration of 17 along negative z, after a
            // first hop of 3 upwards.
            brick.Drop();
            brick.Body.Velocity = new Vector3(0, 3, -3);
            brick.Body.ConstantForce = -Vector3.UnitZ * (BrickMass * 17);
        }
    }

    void Spout(float x)
    {
        var plastic = Stuff.Plastic.Dyed(Teal);
        stage.Tube("Pipe", 0.42f, plastic, new(x, 0, Back + 3.2f), new(x, 3.6f, Back + 3.2f), new(x, 4.5f, Back + 2.4f),
            new(x, 4.55f, Back + 1.2f));
        stage.Block("Spout", x: (x - 1.15f, x + 1.15f), y: (4.25f, 4.95f), z: (Back + 0.3f, Back + 1.3f), plastic with { Bevel = 0.2f });
        // The dark mouth stands out 0.02 from the spout's face, so that it shows. The water's
        // first point, at Back + 0.5 and height 4.5, lies inside it.
        stage.Block("Mouth", x: (x - 1, x + 1), y: (4.45f, 4.72f), z: (Back + 0.28f, Back + 0.5f), Stuff.Plastic.Dyed(Navy));
        stage.Shape("Tap", new(x, 5.3f, Back + 1.9f), static () => MeshKit.Ring(0.45f, 0.11f), Stuff.Plastic.Dyed(Coral));
        stage.Rod("Spindle", new(x, 4.8f, Back + 1.9f), new(x, 5.3f, Back + 1.9f), 0.12f, Stuff.Steel);
        stage.Rod("Spoke", new(x - 0.45f, 5.3f, Back + 1.9f), new(x + 0.45f, 5.3f, Back + 1.9f), 0.07f, Stuff.Plastic.Dyed(Coral));
    }
}
