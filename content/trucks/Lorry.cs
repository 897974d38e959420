using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>One tin lorry. It floats on a spring just above the road, which would carry it off if its wheels had friction.</summary>
public sealed class Lorry
{
    /// <summary>The height of crate and cab, half their width, and the distance of the lane from the middle of the road.</summary>
    public const float Roof = 3.2f, Flank = 1.5f, Lane = 2.3f;

    internal const float Nose = -7, CabFront = -5.2f, CrateFront = -3, Tail = 5, Bed = 1.05f, Sill = 2, WheelRadius = 0.68f;

    const float Mass = 8000, Pivot = 1.9f;

    readonly Piece frame;

    internal Lorry(Stage stage, float side, Colour paint, Gantry[] signs)
    {
        Chassis = stage.Group("Lorry", new(0, Pivot, side * Lane), new(-90, 0, 0));
        frame = Chassis.Group("Upright", new(0, 0, -Pivot), new(90, 0, 0));
        var tin = Stuff.Tin.Dyed(paint);
        Crate = frame.Block("Crate", (CrateFront, Tail), (Bed, Roof), Flank, Stuff.Wood).Unseen();
        frame.Block("Sill", (CrateFront, Tail + Site.SillDepth), (Sill, Sill + Site.SillHeight), Flank + Site.SillDepth,
            Stuff.Wood.Dyed(Honey));
        var cab = frame.Block("Cab", (CabFront, CrateFront), (Bed, Roof), Flank, tin with { Bevel = 0.12f });
        Vector2[] bonnet = [new(Nose, Bed), new(CabFront, Bed), new(CabFront, 2.6f), new(Nose + 0.25f, 1.62f), new(Nose, 1.4f)];
        frame.Extrusion("Bonnet", default, bonnet, 2.5f, tin);
        frame.Target(false);
        foreach (var upper in (bool[])[false, true]) RoofRail.Build(stage, frame, side, signs, upper);

        Chassis.Loose(Mass).CarriesRiders().LoopedSound("lorry-loop", 0.06f, running: true).pitch = 1 + side * 0.09f;
        Chassis.Body.UsesGravity = false;
        Chassis.Body.NeverSleeps = true;
        Chassis.Body.CentreOfMass = Vector3.Zero;
        Chassis.Body.Drag = 1;
        Chassis.Body.SpinDrag = 10;
        Chassis.Body.InertiaScale = new Vector3(20);
        Chassis.Add<ConfigurableJoint>(static spring => (spring.Axis, spring.DriveX) = (Vector3.UnitZ, new JointDrive(400_000, 40_000)));
        StagePaths.MovingMesh(frame.Object, null, Crate.Collider!, cab.Collider!);

        Body[] axles = [Axle(-4.6f), Axle(1.7f), Axle(3.4f)];
        // The signs and the lorry ignore each other, or a sign that hits the lorry in a jump would take it along.
        foreach (var board in signs.SelectMany(static sign => sign.GetAllInChildren<Collider>(inactive: true)))
            Chassis.Object.GetAllInChildren<Collider>().ForEach(part => Physics.Ignore(part, board));
        Chassis.Add<TruckBase>(truck =>
        {
            truck.seed = Dice.Shared.Range(0, int.MaxValue);
            truck.force = 0.02f;
            truck.AttachedWheels = axles;
        });
        stage.VisualOnly(() => LorryLook.Build(frame, paint));
    }

    /// <summary>The piece that has the lorry's body.</summary>
    internal Piece Chassis { get; }

    internal Piece Crate { get; }

    /// <summary>Seats animals in the crate, who look out between the slats.</summary>
    internal void Load(Stage stage, params Animal[] animals) => stage.VisualOnly(() =>
    {
        var seats = Seats.Line(new(-2, 1.42f, -0.92f), new(4, 1.42f, -0.92f), animals.Length, size: 1.6f)
            .Select(seat => seat with { Place = frame.Transform.PointToWorld(seat.Place) })
            .Select(static seat => seat with { Facing = seat.Place + new Vector3(0.4f, 0, -1) });
        Onlookers.Seat(seats, animals).Transform.SetParent(frame.Transform);
    });

    /// <summary>Seats a giraffe in the cab. Its neck sticks out of the window, and it ducks under every sign.</summary>
    internal void SeatGiraffe(Gantry[] signs)
    {
        var seat = frame.Group("Giraffe's seat", new(-4.1f, 1.9f, 0.9f));
        var ducked = 0f;
        var at = seat.Transform.Position;
        Onlookers.Seat([new Seat(at, 2.3f, at + new Vector3(1, 0, -0.8f))], Animal.Giraffe).Transform.SetParent(seat.Transform);
        seat.Animated((neck, _) =>
        {
            var comes = false;
            foreach (var sign in signs) comes |= sign.SecondsTo(neck.Position) is > -0.3f and < 0.7f;
            ducked = float.Lerp(ducked, comes ? 1 : 0, 1 - MathF.Exp(-(comes ? 12 : 4) * Clock.Delta));
            neck.LocalEulerAngles = new Vector3(float.Lerp(32, 88, ducked), 0, 0);
        });
    }

    /// <summary>Adds an axle that rocks on a sprung hinge. The wheels' colliders are part of the chassis, and end above the road.</summary>
    Body Axle(float x)
    {
        const float width = 0.45f, track = Flank - 0.05f;
        frame.Mirror(side =>
            frame.Egg("Wheel", new(x, WheelRadius + 0.1f, side * track), new(WheelRadius - 0.1f, WheelRadius - 0.15f, width / 2),
            Stuff.Rubber).Unseen().Ungrabbable());
        var axle = frame.Group("Axle", new(x, WheelRadius, 0)).Loose(20, synced: false)
            .Hinged(default, Vector3.UnitX, new HingeLimits(-5, 5), new HingeSpring(2500, 40), to: Chassis);
        axle.Body.UsesGravity = false;
        LorryLook.Wheels(axle, track, WheelRadius, width);
        return axle.Body;
    }
}
