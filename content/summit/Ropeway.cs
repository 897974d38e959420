using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The look of the ropeway: the strings, their pulleys, and the stations with their cotton reels.</summary>
static class Ropeway
{
    /// <summary>The length of the strings, relative to the way from the meeting point to a station.</summary>
    const float Overrun = 1.24f;

    const float WheelRadius = 0.21f;

    /// <summary>Adds a car's string. It follows the pulley when the car tilts, and twangs straight when the car has fallen.</summary>
    public static void String(Stage stage, CableCar car, Vector3 meeting)
    {
        var middle = meeting + CableCar.Hook + Vector3.UnitY * 0.15f;
        var span = Summit.Uphill * Overrun;
        var yarn = Stuff.Yarn.Dyed(Cream);
        var halves = stage.Mirror(_ => stage.Rod("String", default, Vector3.UnitY * span.Length(), 0.045f, yarn).Unmerged().Transform);
        var pulley = stage.Group("Pulley", middle, new(0, 0, MathF.Atan(span.Y / span.X) * Maths.ToDegrees));
        pulley.Mirror(z => pulley.Extrusion("Cheek", new(0, 0, z * 0.17f),
            Outline.Rounded([new(0, -0.45f), new(0.42f, 0.34f), new(-0.42f, 0.34f)], 0.12f), 0.06f, Stuff.Tin.Dyed(Slate)));
        var wheels = pulley.Mirror(x => pulley.Show("Wheel", new(x * 0.27f, WheelRadius + 0.04f, 0), static () => new StuffSet()
            .Drum(Stuff.Plastic.Dyed(Cream).Printed(Print.Checks(Coral, 0.5f)), default, WheelRadius, 0.26f, new(90, 0, 0))).Transform);

        var hook = car.Tub.Transform.PointToLocal(middle);
        var pulled = Vector3.Zero;
        var freeFor = 0f;
        pulley.Animated((place, _) =>
        {
            var hanging = Vector3.Transform(hook, car.Tub.Transform.DrawnMatrix);
            if (car.Controller.Caida) freeFor += Clock.Delta;
            else pulled = hanging;
            var straight = middle + span * ((pulled.X - middle.X) / span.X);
            place.Position = straight + (pulled - straight) * (MathF.Exp(-2 * freeFor) * MathF.Cos(14 * freeFor));
            foreach (var wheel in wheels) wheel.LocalEulerAngles = new Vector3(0, 0, -pulled.X / WheelRadius * Maths.ToDegrees);
            Stretch(halves[0], middle + span, place.Position);
            Stretch(halves[1], middle - span, place.Position);
        });

        void Stretch(Transform half, Vector3 from, Vector3 to)
        {
            half.SetPose((from + to) / 2, Maths.FromTo(Vector3.UnitY, to - from));
            half.LocalScale = new Vector3(1, Vector3.Distance(from, to) / span.Length(), 1);
        }
    }

    /// <summary>
    /// Builds a station beyond the place where the cars stop: a wooden gantry on a stack of pillows. Returns the middle of its platform.
    /// </summary>
    /// <param name="way">1 for the upper station, -1 for the lower one.</param>
    public static Vector3 Station(Stage stage, float way)
    {
        var reel = Vector3.UnitY * Summit.Height + CableCar.Hook + Summit.Uphill * Overrun * way;
        var floor = new Vector3(-way * 33, Summit.Height + way * Summit.Uphill.Y - 0.3f, 0);
        var wood = BigThings.Painted(Cocoa);
        stage.Block("Platform", floor - Vector3.UnitY * 0.8f, new Vector3(10.5f, 0.8f, 17), Stuff.Planks.Scaled(1.6f));
        stage.Rod("Axle", reel - Vector3.UnitZ * 5.6f, reel + Vector3.UnitZ * 5.6f, 0.2f, Stuff.Steel);
        stage.Mirror(z =>
        {
            stage.Show("Reel", reel + Summit.Aside * z, static () => new StuffSet().Drum(Stuff.Yarn.Dyed(Cocoa.Toned(0.8f)), default, 0.75f, 1.3f)
                .Drum(Stuff.Wood, new(0, 0.75f, 0), 1.15f, 0.25f).Drum(Stuff.Wood, new(0, -0.75f, 0), 1.15f, 0.25f)).Turned(90, 0, 0).Merged();
            stage.Mirror(x => stage.Rod("Trestle", floor with { X = reel.X + x * 1.4f, Z = z * 5.2f }, reel with { Z = z * 5.2f }, 0.26f, wood));
        });
        stage.Show("Hut", floor + new Vector3(-way * 2, 0, way > 0 ? -1 : 3), () => Alps.Chalet(way > 0 ? 0 : 1)).Turned(0, -way * 50, 0)
            .Scaled(1.25f).Merged();
        return floor;
    }
}
