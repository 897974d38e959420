using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The doors and the lamp of a car, and the wheels and brakes on its guide rail.</summary>
static class LiftFittings
{
    /// <summary>Half the width of the doorway.</summary>
    public const float Doorway = 1;

    /// <summary>The distance from the middle of a car to its guide rail.</summary>
    public const float RailAt = LiftCar.Wide + 0.75f;

    const float Leaf = Doorway / 2, DoorHeight = 2.5f;

    public static void Add(Stage stage, Piece car, Elevators_Car lift, float side)
    {
        (lift.outerLeftDoor, lift.innerLeftDoor) = (Door(stage, car, -1, inner: false), Door(stage, car, -1, inner: true));
        (lift.outerRightDoor, lift.innerRightDoor) = (Door(stage, car, 1, inner: false), Door(stage, car, 1, inner: true));
        lift.carLight = car.Group("Lamp", new(0, 2.1f, -0.3f)).Add<Light>(static lamp =>
        {
            lamp.Kind = LightKind.Point;
            lamp.Colour = new Colour(1.35f, 1.1f, 0.7f);
            lamp.Range = 7;
            lamp.Intensity = 2;
        });
        stage.VisualOnly(() =>
        {
            var rail = new Vector3(side * RailAt, 0, 0);
            (lift.clockwiseWheels, lift.anticlockwiseWheels) = ([Wheel(car, rail, -1)], [Wheel(car, rail, 1)]);
            foreach (var y in (float[])[-0.1f, 1.4f, Elevators.Roof + 0.3f])
                car.Show("Bracket", default, () => new StuffSet().Strip(Ochre, new(side * LiftCar.Wide, y, 0.25f), new(side * (RailAt + 0.5f), y, 0.25f), 0.2f))
                    .Merged();
            foreach (var y in (float[])[-0.1f, Elevators.Roof + 0.3f]) car.Mirror(x => Brake(car, lift, rail with { Y = y }, x));
            car.Add<LiftSounds>();
        });
    }

    /// <summary>Builds a glass leaf. It is rotated by half a turn, since a left leaf opens along its own x.</summary>
    static Body Door(Stage stage, Piece car, float x, bool inner)
    {
        var travel = inner ? Doorway : Leaf;
        var shut = new Vector3(x * (inner ? 0.5f : 1.5f) * Leaf, 0.04f, (inner ? 0.24f : 0.13f) - LiftCar.Deep);
        var leaf = stage.Block("Door", car.Transform.PointToWorld(shut), new Vector3(Leaf - 0.02f, DoorHeight, 0.06f), Stuff.Glass)
            .Turned(0, 180, 0);
        leaf.Mirror(edge =>
        {
            leaf.Block("Frame", (edge * (Leaf / 2 - 0.025f), edge * Leaf / 2), DoorHeight / 2, 0.04f, Stuff.Plastic.Dyed(Cream)).Scenery();
            leaf.Block("Frame", Leaf / 2 - 0.01f, (edge * (DoorHeight / 2 - 0.1f), edge * DoorHeight / 2), 0.035f, Stuff.Steel.Dyed(Ochre)).Scenery();
        });
        var slider = leaf.Sliding(Vector3.UnitX, travel / 2, new JointDrive(0, 500), mass: 40, to: car).Ungrabbable().Fades().Joint!;
        // The leaf starts at one end of its travel, whose middle is the joint's anchor.
        slider.ConnectedAnchor = shut + new Vector3(x * travel / 2, DoorHeight / 2, 0);
        return leaf.Body;
    }

    static Transform Wheel(Piece car, Vector3 rail, float x)
    {
        var wheel = car.Group("Guide wheel", rail + new Vector3(x * 0.42f, 1.4f, 0), new(90, 0, 0));
        wheel.Cylinder("Disc", new(0, -0.07f, 0), 0.3f, 0.14f, Stuff.Steel.Dyed(Ochre).Printed(Print.Shape(Outline.Star(4, 0.8f, 0.2f), Ink)));
        return wheel.Transform;
    }

    static void Brake(Piece car, Elevators_Car lift, Vector3 rail, float x)
    {
        var shoe = car.Group("Caliper", rail + Vector3.UnitX * x * 0.33f).Group("Brake shoe", angles: new(0, x > 0 ? 180 : 0, 0));
        shoe.Block("Pad", x: 0.11f, y: 0.25f, z: 0.16f, Stuff.Rubber.Dyed(Coral));
        var sparks = car.Group("Sparks", rail + new Vector3(x * 0.12f, -0.2f, -0.2f), new(62, x * 70, 0));
        var glow = LightCone.Add(sparks.Group("Glow", angles: new(90, 0, 0)), 0.08f, 0.8f, 2.2f, new(1, 0.6f, 0.2f, 0.6f));
        var shower = sparks.Add<ParticleSystem>(static made =>
        {
            made.Rate = 40;
            made.Limit = 90;
            made.Lifetime = (0.2f, 0.5f);
            made.Speed = (5, 12);
            made.Size = (0.08f, 0.16f);
            made.PlayAtStart = false;
            made.Shape = EmissionShape.Cone(32);
            made.Gravity = 0.3f;
            made.TrailTime = 0.04f;
            made.Colour = new Colour(3, 2.2f, 0.8f);
            made.OtherColour = new Colour(3, 1.2f, 0.3f);
            made.SharedMaterial = ParticleMaterials.Glow;
        });
        lift.breaks = [.. lift.breaks, shoe.Transform];
        lift.sparks = [.. lift.sparks, shower];
        lift.sparkLights = [.. lift.sparkLights, glow];
    }
}
