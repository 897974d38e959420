/*
 * Builds a leader and a chaser from one recipe, then gives each its own driving component. Car
 * returns the loose body with its two sprung axles, which Build passes on to the chaser alone.
 * Bodies, joints and wheels are made outside VisualOnly, while paint, lamps, dust and driver go
 * inside it.
 */
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>
/// Two small cars beside the lorries, on the dirt track. They use the shared dice, so a headless host must have their bodies too.
/// </summary>
static class Runabouts
{
    const float Force = 0.05f, Axles = 0.95f;

    static readonly Vector3 Room = new(5, 0, 0.3f);

    public static void Build(Stage stage)
    {
        var (leader, _) = Car(stage, x: -26, Butter, Animal.Hippo, synced: true);
        var home = leader.Transform.Position;
        leader.Add<Truck>(truck =>
        {
            truck.force = Force;
            // The limits lie around the starting place: with x at -26, they run from -31 to -21.
            truck.min = home - Room;
            truck.max = home + Room;
        });

        var (chaser, axles) = Car(stage, x: -9, Sky, Animal.Penguin, synced: false);
        chaser.Add<Truck1>(truck =>
        {
            truck.seed = Dice.Shared.Range(0, int.MaxValue);
            truck.AttachedWheels = axles;
            truck.force = Force;
            truck.min = -Room;
            truck.max = Room;
        });
    }

    static (Piece Car, Body[] Axles) Car(Stage stage, float x, Colour paint, Animal driver, bool synced)
    {
        var car = stage.Group("Runabout", new(x, 0, Desert.Track)).Loose(400, synced);
        car.Body.UsesGravity = false;
        car.Body.Drag = 1;
        // This leaves the car free to slide along x and z, so it can neither tip nor sink without
        // gravity.
        car.Body.Frozen = FrozenAxes.MoveY | FrozenAxes.TurnX | FrozenAxes.TurnY | FrozenAxes.TurnZ;
        var axles = car.Mirror(end =>
        {
            // The axle sits at 0.42, the wheels' own radius, so they just reach down to the car's
            // zero height.
            var axle = car.Group("Axle", new(end * Axles, 0.42f, 0)).Loose(10, synced: false)
                .Sliding(Vector3.UnitY, 0.25f, new JointDrive(1500, 60), to: car);
            axle.Body.UsesGravity = false;
            LorryLook.Wheels(axle, track: 0.8f, radius: 0.42f, width: 0.3f);
            return axle.Body;
        });
        stage.VisualOnly(() =>
        {
            var tin = Stuff.Tin.Dyed(paint).Glowing(0.15f) with { Bevel = 0.3f };
            car.Block("Body", x: 1.6f, y: (0.35f, 1.15f), z: 0.75f, tin);
            car.Block("Screen", x: (-0.65f, -0.57f), y: (1.1f, 1.6f), z: 0.55f, Stuff.China.Dyed(Frost)).Turned(0, 0, -15);
            car.Mirror(side => car.Ball("Lamp", new(-1.5f, 0.9f, side * 0.45f), 0.17f, Stuff.China.Dyed(Butter).Glowing(3)));
            LorryLook.Dust(car.Group("Dust", new(1.3f, 0.2f, 0), new(-5, 90, 0)), rate: 22, size: (0.5f, 1), Desert.Dust);
            var seat = car.Transform.PointToWorld(new(0.3f, 0.7f, 0));
            // The seat was worked out in world space, so the driver has to be parented to the car
            // to ride along.
            Onlookers.Seat([new Seat(seat, 1.7f, seat + new Vector3(-1, 0, -1))], driver).Transform.SetParent(car.Transform);
        });
        return (car, axles);
    }
}
