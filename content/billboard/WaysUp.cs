using static KZ.Content.Billboard;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>
/// The ways from the decks onto the lid: on the left matchboxes and a catapult spoon, on the right a glue stick as a lift.
/// </summary>
static class WaysUp
{
    const float LiftRadius = 0.8f, LeverLean = 28;

    /// <summary>Builds the ways up. Returns the machinery that stands on the decks and falls with them.</summary>
    public static Piece[] Build(Stage stage, Piece left, Piece right)
    {
        Matchboxes(left.Group("Matchboxes").Fades());
        stage.Mirror(side => stage.Mirror(end =>
            stage.ClimbLink(new(end * 3.4f, Level, side * 1.6f), new(end * 3.4f, Lid, side * 0.4f))));
        Spoon(stage, left);
        return [Lift(stage, right)];
    }

    /// <summary>Lets a deck or the lift fall. Call it in play.</summary>
    public static void Drop(Piece piece)
    {
        piece.Object.Get<scaffoldLift>().Live()?.Destroy();
        piece.Drop();
    }

    /// <summary>Stacks three matchboxes with their drawers pulled out into steps.</summary>
    static void Matchboxes(Piece stack)
    {
        const float high = 0.78f;
        for (var i = 0; i < 3; i++)
        {
            var foot = 0.6f + i * high;
            var pulled = (2 - i) * 0.55f;
            stack.Block("Matchbox", x: (0.6f, 1.48f), y: (foot, foot + high), z: (0.2f, 1.3f),
                Stuff.Cardboard.Dyed(InTurn(i + 1)).Printed(Print.Border(Cocoa, 0.07f, 0.1f)));
            if (pulled == 0) continue;
            stack.Block("Drawer", x: (0.64f, 1.44f), y: (foot + 0.02f, foot + high - 0.04f), z: (0.2f - pulled, 0.2f),
                Stuff.Cardboard.Dyed(White));
            stack.Row(5, new(0.76f, foot + high - 0.05f, 0.33f - pulled), new(1.32f, foot + high - 0.05f, 0.33f - pulled), (head, _) =>
            {
                stack.Rod("Match", head, head with { Z = 0.2f }, 0.04f, Stuff.Wood).Scenery();
                return stack.Egg("Head", head, new(0.06f, 0.06f, 0.09f), Stuff.Rubber.Dyed(Cherry)).Scenery();
            });
        }
    }

    /// <summary>Builds a spoon on a plunger that leans towards the lid. It shoots whoever steps into its bowl up there.</summary>
    static void Spoon(Stage stage, Piece deck)
    {
        const float stroke = 0.8f;
        var (bowl, lean) = (new Vector3(-7.15f, Level + 0.12f, -0.1f), new Vector3(0, 0, -24));
        // A slider is built in the middle of its travel. The spoon sinks to the lower end by itself.
        var spoon = stage.Group("Spoon", bowl + Vector3.Transform(Vector3.UnitY * (stroke / 2), Maths.FromEuler(lean)), lean);
        spoon.Cylinder("Plunger", new(0, -1, 0), 0.48f, 1, Stuff.Steel).Unseen();
        spoon.Cylinder("Spring", new(0, -1, 0), 0.38f, 0.95f, Stuff.Plastic.Dyed(Butter).Printed(Print.Stripes(Cocoa, 0.06f, slant: 82)))
            .Scenery();
        spoon.Lathe("Bowl", new(0, -0.01f, 0), Stuff.China, new(0, -0.04f), new(0.36f, -0.02f), new(0.48f, 0.12f), new(0.43f, 0.13f),
            new(0.3f, 0.05f), new(0, 0.03f)).Scaled(1, 1, 1.25f).Scenery();
        spoon.Egg("Handle", new(0, 0.08f, 1.25f), new(0.15f, 0.05f, 0.8f), Stuff.China).Scenery();
        spoon.Ungrabbable().Sliding(Vector3.UnitY, travel: stroke / 2, mass: 35, to: deck).Creaks("twang", every: 0.6f, pitch: 0.6f)
            .Add<Launchpad>(static pad => (pad.activeForce, pad.idleForce) = (38_000, 100));
        deck.Cylinder("Mat", (bowl - deck.Transform.Position) with { Y = 0.59f }, 0.64f, 0.02f, Stuff.Felt.Dyed(Butter)).Scenery();
        KeepOff(bowl, 0.9f);
    }

    /// <summary>
    /// Builds the lift. It slides through its deck, so nobody gets under it. The lever rides on it, and stays where it is pushed.
    /// </summary>
    static Piece Lift(Stage stage, Piece deck)
    {
        const float tall = Lid - Level + 0.3f;
        var top = new Vector3(5.03f + LiftRadius, Level + 0.1f, 0.2f);
        var lift = stage.Cylinder("Lift", top - Vector3.UnitY * tall, LiftRadius, tall, Stuff.Plastic.Dyed(Lilac)
            .Printed(Print.Shape([new(0, 0.7f), new(-0.55f, 0), new(-0.2f, 0), new(-0.2f, -0.6f), new(0.2f, -0.6f), new(0.2f, 0),
                new(0.55f, 0)], Cream)))
            .Target(false).Kinematic(mass: 300).CarriesRiders().Creaks("pulley-squeak", every: 0.9f);
        var tube = top - deck.Transform.Position;
        deck.Cylinder("Tube", tube - Vector3.UnitY * (tall + 0.1f), LiftRadius + 0.12f, tall + 0.04f, Stuff.Plastic.Dyed(Butter)).Scenery();

        var lever = stage.Group("Lever", top + new Vector3(0.55f, 0.08f, 0), new(LeverLean, 0, 0));
        lever.Rod("Stick", new(0, 0.15f, 0), new(0, 0.9f, 0), 0.06f, Stuff.Steel);
        lever.Ball("Knob", new(0, 1, 0), 0.17f, Stuff.Plastic.Dyed(Cherry));
        lever.Ball("Pivot", default, 0.16f, Stuff.Steel).Scenery();
        lever.Hinged(at: default, axis: Vector3.UnitX, new HingeLimits(-2 * LeverLean, 0), new HingeSpring(0, 20), mass: 20, to: lift);
        lift.Add<scaffoldLift>(winch =>
        {
            winch.lift = lift.Body;
            winch.lever = lever.Transform;
            winch.startPos = Lid - tall / 2;
            winch.endPos = lift.Transform.Position.Y;
            winch.speed = 1.1f;
            winch.triggerAngle = 0.13f;
        });
        foreach (var part in deck.Object.GetAllInChildren<Collider>(inactive: true)) Physics.Ignore(part, lift.Collider!);
        KeepOff(top, 2 * LiftRadius - 0.3f);
        return lift;
    }

    /// <summary>Keeps computer bruisers away from a spot.</summary>
    static void KeepOff(Vector3 at, float width) =>
        new GameObject("Keep off").Add<NavHole>(hole => hole.Size = new Vector3(width, 1, width)).Transform.Position = at;
}
