using KZ.Gamemodes;
using KZ.Networking.Utils;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The stair between the towers: four flights, each on one bolt. The first step on the inner two brings them all down.</summary>
sealed class FoldingStair
{
    const float Run = 4, Rise = 0.25f, Tread = Run / 3, Clearance = 0.02f, Line = -1.05f, RailHeight = 1.15f;
    const float Slope = 3 * Rise / Run;

    readonly Stage stage;
    readonly SlowDestroyTowersStairwell stairwell;
    readonly List<Joint> posts = [];
    readonly List<Piece> treads = [];

    public FoldingStair(Stage stage)
    {
        this.stage = stage;
        var flights = Enumerable.Range(0, 4).Select(Flight).ToArray();
        Landing = treads[10];
        Piece a = flights[1], b = flights[2], c = flights[0], d = flights[3];

        var above = HeightAt(0) + 0.65f;
        var trigger = stage.Trigger("Stairwell", x: Run - 0.1f, y: (above, above + 0.7f), z: (Line - 0.6f, Line + 0.7f))
            .Turned(0, 0, -MathF.Atan(Slope) / Maths.ToRadians);
        var creak = trigger.LoopedSound("plank-creak-1", volume: 0.25f);
        creak.pitch = 0.55f;
        stairwell = trigger.Add<SlowDestroyTowersStairwell>(well =>
        {
            well.jointA = a.Joint;
            well.rigidbodyA = a.Body;
            well.delayA = 10;
            well.jointB = b.Joint;
            well.rigidbodyB = b.Body;
            well.delayB = 4;
            well.jointC = c.Joint;
            well.rigidbodyC = c.Body;
            well.delayC = 4;
            well.jointD = d.Joint;
            well.rigidbodyD = d.Body;
            well.delayD = 4;
            well.minVariance = -1;
            well.maxVariance = 1;
            well.creakingSound = creak;
            well.otherJoints = [.. posts];
            well.minBreakGap = 1;
            well.maxBreakGap = 3;
        });

        Cue stays = stage.Cue(() => trigger.Object.SetActive(false), lasts: true), begun = stage.Cue(Begin);
        var falls = Array.ConvertAll([a, b, c, d], flight => stage.Warned(() => Shaky.Warn(flight), () => Crack(flight)));
        stage.HostScript(() => Announce(stays, begun, falls));
    }

    /// <summary>A piece of the lowest flight, next to the low tower's top.</summary>
    public Piece Landing { get; }

    /// <summary>Starts the collapse, as if somebody had stepped on the stair. Call it in play.</summary>
    public void Begin()
    {
        if (!stage.CatchingUp) stairwell.BreakStairs();
    }

    /// <summary>The height of the line through the middles of the treads.</summary>
    static float HeightAt(float x) => (Towers.Tall + Towers.Low - Rise) / 2 - x * Slope;

    static void Crack(Piece flight) => MachineSounds.Play("crack-1", flight.Transform.Position, 1, 0.55f);

    /// <summary>Tells all machines when the stair creaks, shudders and cracks. Only the host knows the delays.</summary>
    IEnumerator<Wait> Announce(Cue stays, Cue begun, Cue[] falls)
    {
        if (KZNetUtils.GetCurrentMode() == GameModeEnum.KingOfTheHill)
        {
            stays.Fire();
            yield break;
        }
        yield return Wait.Until(() => stairwell.hasTriggered);
        begun.Fire();
        float[] waits = [stairwell.delayA - Stage.WarningSeconds, stairwell.delayB, stairwell.delayC, stairwell.delayD];
        for (var i = 0; i < falls.Length; i++)
        {
            yield return waits[i];
            falls[i].Fire();
        }
    }

    Piece Flight(int number)
    {
        var middle = (number - 1.5f) * Run;
        var flight = stage.Group("Flight", new(middle, HeightAt(middle) - 0.3f, Line));
        var paint = Stuff.Wood.Dyed(number is 1 or 2 ? Coral : Teal);
        for (var step = -1; step <= 1; step++)
        {
            var top = 0.3f - step * Rise;
            var x = new Interval(Math.Max((step - 0.5f) * Tread, Clearance - Run / 2),
                Math.Min((step + 0.5f) * Tread, Run / 2 - Clearance));
            treads.Add(flight.Block("Step", x, (top - 0.75f, top), z: 1, paint).Walkable().Target(false));
            var tread = Stuff.Wood.Dyed(step == 0 ? White : Cream);
            flight.Block("Tread", (x.From + 0.07f, x.To - 0.07f), (top - 0.05f, top + 0.012f), z: 0.9f, tread).Scenery();
        }
        flight.Rod("Dowel", new(0, -0.1f, -0.9f), new(0, -0.1f, 1.4f), 0.14f, Stuff.Wood).Scenery();
        flight.Cylinder("Bolt", new(0, -0.16f, -1.04f), 0.24f, 0.12f, Stuff.Steel.Dyed(Ochre)).Turned(90, 0, 0).Scenery();
        if (number is 0 or 3 && MathF.Sign(middle) is var end)
            Dominoes.Stand(flight, new(end * (Run / 2 - 0.15f), 0.3f - end * Rise, 0), turn: 90, count: 3);
        // This flight is higher than the low tower's top, so it can hide bruisers.
        if (number == 2) flight.Fades();
        flight.Nailed(mass: 300);
        stage.Mirror(side => Post(flight, middle + side * Run / 4));
        return flight;
    }

    /// <summary>Adds a peg with its part of the handrail. It is nailed to the side of the flight, and falls off when it breaks.</summary>
    void Post(Piece flight, float x)
    {
        var post = stage.Group("Post", new(x, HeightAt(x) - 0.2f, Line - 1.1f));
        post.Rod("Peg", new(0, -0.15f, 0), new(0, RailHeight + 0.2f, 0), 0.09f, Stuff.Wood.Dyed(Walnut));
        post.Ball("Knob", new(0, RailHeight + 0.36f, 0), 0.14f, Stuff.Wood.Dyed(Butter)).Scenery();
        foreach (var height in (float[])[0.7f, RailHeight + 0.2f])
            post.Rod("Bar", new(-0.88f, height + 0.88f * Slope, 0), new(0.88f, height - 0.88f * Slope, 0), 0.06f, Stuff.Wood.Dyed(Cocoa));
        // The component must come before the joint's guard, which keeps the break force that it finds.
        var strength = post.Add<VariableBreakJoint>(static joint => (joint.minBreakForce, joint.maxBreakForce) = (6_000, 12_000));
        strength.JointReference = post.Target(false).Nailed(mass: 8, to: flight).Joint;
        posts.Add(post.Joint!);
    }
}
