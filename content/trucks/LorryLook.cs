using KZ.Game.Tool;
using static KZ.Content.Dyes;
using static KZ.Content.Lorry;

namespace KZ.Content;

/// <summary>The scenery of a lorry.</summary>
static class LorryLook
{
    public static void Build(Piece frame, Colour paint)
    {
        Cage(frame, paint);
        Cab(frame, paint);
        frame.Block("Chassis", (Nose + 0.4f, Tail - 0.2f), (0.85f, Bed), Flank - 0.5f, Stuff.Tin.Dyed(Ink));
        frame.Mirror(side =>
        {
            Mudguard(frame, -4.6f, -4.6f, side, paint);
            Mudguard(frame, 1.7f, 3.4f, side, paint);
            Headlamp(frame, side);
            frame.Egg("Tail light", new(Tail, 1.35f, side * 1.1f), new(0.1f, 0.16f, 0.16f), Stuff.China.Dyed(Cherry).Glowing(2));
            Dust(frame.Group("Dust", new(4, 0.15f, side * Flank), new(-4, 90, 0)), rate: 34, size: (0.5f, 1), Desert.Dust);
            frame.Ribbon(new(Tail, Roof - 0.2f, side * Flank), side < 0 ? Butter : Cream, 1.7f);
        });
        Dust(frame.Group("Exhaust", new(Tail + 0.3f, 0.85f, -0.5f), new(-8, 90, 0)), rate: 8, size: (0.3f, 0.5f), White);
        frame.Rod("Pipe", new(Tail - 0.5f, 0.85f, -0.5f), new(Tail + 0.25f, 0.85f, -0.5f), 0.1f, Stuff.Steel);
        Lanterns(frame);
    }

    /// <summary>Adds two wheels that roll with the road.</summary>
    public static void Wheels(Piece axle, float track, float radius, float width) => axle.VisualOnly(() =>
    {
        var spokes = Stuff.Tin.Dyed(Cream).Printed(Print.Shape(Outline.Star(3, 0.95f, 0.3f), Cherry).On(Faces.Top | Faces.Bottom));
        var wheels = axle.Mirror(side =>
        {
            var wheel = axle.Group("Wheel", Vector3.UnitZ * (side * track), new(0, side < 0 ? 0 : 180, 0));
            wheel.Cylinder("Tyre", new(0, -width / 2, 0), radius, width, Stuff.Rubber.Dyed(Ink.Toned(1.3f))).Turned(90, 0, 0);
            wheel.Cylinder("Disc", new(0, -width / 2 - 0.02f, 0), radius * 0.62f, width + 0.04f, spokes).Turned(90, 0, 0);
            wheel.Ball("Hub", new(0, 0, -width / 2), radius * 0.18f, Stuff.Steel);
            return wheel.Transform;
        });
        axle.Group("Bearing").Add<TruckWheels>(spin =>
        {
            spin.leftWheel = wheels[0];
            spin.rightWheel = wheels[1];
            spin.speed = Trucks.Speed / radius * Maths.ToDegrees;
        });
    });

    /// <summary>Adds puffs of dust that stay behind along the piece's own z.</summary>
    public static void Dust(Piece at, float rate, FloatRange size, Colour dye) => at.Add<ParticleSystem>(dust =>
    {
        dust.SharedMaterial = ParticleMaterials.Puff;
        dust.Colour = dye;
        dust.Shape = EmissionShape.Cone(6, 0.15f);
        dust.Prewarm = true;
        dust.Rate = rate;
        dust.Lifetime = (0.4f, 0.8f);
        dust.Speed = (7, 11);
        dust.Size = size;
        dust.SizeOverLife = new Curve(new(0, 0.3f), new(0.5f, 1), new(1, 0));
    });

    static void Cage(Piece frame, Colour paint)
    {
        var slat = Stuff.Wood.Dyed(Honey);
        frame.Block("Lid", (CrateFront, Tail), (Roof - 0.16f, Roof), Flank,
            Stuff.Planks.Dyed(Cream.Toned(0.92f)).Printed(Print.Border(paint, 0.14f, 0.16f).On(Faces.Top)));
        frame.Block("Tub", (CrateFront, Tail), (Bed, Sill), Flank,
            Stuff.Tin.Dyed(paint).Printed(Print.Picture("Paw print", Paw).Repeated(1).On(Faces.Sides)));
        frame.Mirror(side =>
            frame.Row(9, new(CrateFront + 0.1f, Sill, side * (Flank - 0.05f)), new(Tail - 0.1f, Sill, side * (Flank - 0.05f)),
            (at, i) => frame.Block("Slat", at + Vector3.UnitX * Aside(i), new Vector3(0.16f, Roof - Sill - 0.1f, 0.09f), slat)));
        frame.Row(4, new(Tail - 0.05f, Sill, -0.9f), new(Tail - 0.05f, Sill, 0.9f),
            (at, _) => frame.Block("Slat", at, new Vector3(0.09f, Roof - Sill - 0.1f, 0.16f), slat));

        // Every other slat is moved aside for an animal's face.
        static float Aside(int number) => number % 2 == 1 ? -0.5f : number is 0 or 8 ? 0 : -0.45f;

        static void Paw(Drawing tin)
        {
            tin.Oval(new(0, -0.18f), new(0.28f, 0.22f), Cream);
            foreach (var toe in (Vector2[])[new(-0.34f, 0.1f), new(-0.13f, 0.28f), new(0.13f, 0.28f), new(0.34f, 0.1f)])
                tin.Disc(toe, 0.11f, Cream);
        }
    }

    static void Cab(Piece frame, Colour paint)
    {
        var pane = Stuff.China.Dyed(Sky.Toned(0.85f)).Printed(Print.Stripes(Frost, 0.35f, slant: 35, share: 0.3f));
        frame.Block("Windows", (CabFront + 0.35f, CrateFront - 0.35f), (2.2f, 2.95f), Flank + 0.02f, pane);
        frame.Block("Windscreen", (CabFront - 0.02f, CabFront + 0.3f), (2.62f, 3.05f), Flank - 0.25f, pane);
        frame.Block("Top", (CabFront + 0.25f, CrateFront - 0.25f), (Roof - 0.1f, Roof + 0.01f), Flank - 0.25f,
            Stuff.Tin.Dyed(Cream).Printed(Print.Shape(Outline.Star(5, 0.8f, 0.36f), paint).On(Faces.Top)));
        frame.Block("Grille", (Nose - 0.05f, Nose + 0.1f), (Bed + 0.05f, 1.45f), 0.7f, Stuff.Steel.Printed(Print.Stripes(Ink, 0.06f)));
        frame.Rod("Bumper", new(Nose - 0.05f, Bed - 0.08f, -1.3f), new(Nose - 0.05f, Bed - 0.08f, 1.3f), 0.14f, Stuff.Steel);

        var key = frame.Group("Key", new(-5.95f, 1.6f, -1.25f)).With<Turning>(static turning => turning.Speed = new(0, 0, 110));
        var brass = Stuff.Steel.Dyed(Butter);
        key.Rod("Shaft", default, new(0, 0, -0.55f), 0.06f, brass);
        key.Mirror(side => key.Shape("Bow", new(side * 0.22f, 0, -0.6f), static () => MeshKit.Ring(0.2f, 0.1f, 16), brass));
    }

    static void Mudguard(Piece frame, float from, float to, float side, Colour paint)
    {
        const float reach = WheelRadius + 0.16f;
        var z = side * (Flank + 0.1f);
        frame.Tube("Mudguard", 0.12f, Stuff.Tin.Dyed(paint.Toned(0.7f)), new(from - reach, 0.75f, z), new(from - reach * 0.6f, 1.35f, z),
            new((from + to) / 2, 1.52f, z), new(to + reach * 0.6f, 1.35f, z), new(to + reach, 0.75f, z));
    }

    /// <summary>Adds a headlamp. The component for night finds its light by name.</summary>
    static void Headlamp(Piece frame, float side)
    {
        var at = new Vector3(Nose + 0.15f, 1.65f, side * 0.95f);
        frame.Ball("Lamp", at, 0.27f, Stuff.Steel);
        frame.Egg("Glass", at - Vector3.UnitX * 0.16f, new(0.14f, 0.21f, 0.21f), Stuff.China.Dyed(Butter).Glowing(3));
        frame.Group(side < 0 ? "lorry_truck_left_light" : "lorry_truck_right_light", at - Vector3.UnitX * 0.4f, new(0, -90, 0))
            .Add<Light>(static lamp =>
            {
                lamp.Kind = LightKind.Spot;
                lamp.Colour = new(1, 0.9f, 0.7f);
                lamp.Intensity = 8;
                lamp.Range = 14;
                lamp.Enabled = false;
            });
    }

    /// <summary>Adds lights for the roof by night, so that crews can be told apart.</summary>
    static void Lanterns(Piece frame)
    {
        var lit = frame.Group("Lit by night");
        lit.Mirror(side =>
            lit.Row(9, new(CrateFront, Roof - 0.24f, side * (Flank + 0.05f)), new(Tail, Roof - 0.24f, side * (Flank + 0.05f)),
            (at, i) => lit.Ball("Bulb", at, 0.08f, Stuff.China.Dyed(i % 2 == 0 ? Butter : Apricot).Glowing(4))));
        // Together with the headlamps of both lorries, these are as many lights as one stretch of road can have.
        lit.Group("Lantern", new(3, Roof + 5.5f, -3)).Add<Light>(static lamp =>
        {
            lamp.Kind = LightKind.Point;
            lamp.Colour = new(1, 0.92f, 0.8f);
            lamp.Intensity = 48;
            lamp.Range = 28;
        });
        lit.Group("Moon", new(-12, 32, 16)).Add<Light>(static moon =>
        {
            moon.Kind = LightKind.Point;
            moon.Colour = new(0.45f, 0.55f, 1);
            moon.Intensity = 330;
            moon.Range = 130;
        });
        frame.Group("Dusk switch").Animated((_, _) => lit.Object.SetActive(KZNightMode.CurrentIsNight));
    }
}
