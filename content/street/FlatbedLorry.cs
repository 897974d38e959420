using KZ.Vehiculos;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The lorry that players drive: an open cab, and a bed for passengers. Its origin is on the ground, and it faces +z.</summary>
static class FlatbedLorry
{
    const float Half = 1.2f, Length = 3, Deck = 1, Sides = 0.6f, AxleHeight = 0.83f, HalfTrack = 1.3f, Radius = 0.65f;

    static Stuff Paint => Stuff.Plastic.Dyed(Cherry.Toned(1.2f));

    public static Piece Build(Stage stage, Vector3 at, float turn)
    {
        var lorry = stage.Group("Lorry", at, new(0, turn, 0));
        Coachwork(lorry);
        lorry.Loose(7000).CarriesRiders().Body.NeverSleeps = true;
        lorry.Interactable.damageModifier = InteractableObject.Damage.Object;

        var seat = lorry.Group("Asiento", new(0, Deck + 0.62f, 0.75f)).Transform;
        var wheel = SteeringWheel(lorry);
        Piece[] axles = [.. ((float[])[2, -2]).Select(z => lorry.Group("Eje", new(0, AxleHeight, z)))];
        var vehicle = lorry.Add<KZCamionManejable>(made =>
        {
            made.ejes = [axles[0].Transform, axles[1].Transform];
            made.ejeDelantero = axles[0].Transform;
            made.ejeTrasero = axles[1].Transform;
            made.ruedas = [.. axles.SelectMany(static axle => axle.Mirror(side => Wheel(axle, side)))];
            made.asiento = seat;
            made.volante = wheel.Transform;
            made.agarreIzquierdo = wheel.Group("Agarre", new(-0.3f, 0.05f, 0)).Transform;
            made.agarreDerecho = wheel.Group("Agarre", new(0.3f, 0.05f, 0)).Transform;
            // The driver gets out over the bonnet, where there is never a wall.
            made.salida = lorry.Group("Salida", new(0, 2.65f, 2.45f)).Transform;
            made.centroMasaLocal = new(0, 0.8f, 0);
            made.velocidadMax = 12;
            made.fuerzaTraccionMax = 40_000;
            made.fuerzaRomperCadera = 12_000;
        });
        lorry.Trigger("Entrada", Half + 0.15f, (0.5f, 2), (0.6f, 1.2f)).Add<KZCamionEntrada>().camion = vehicle;

        var hole = lorry.Add<NavHole>(static parked =>
            (parked.Size, parked.Enabled) = (new Vector3(2 * Half + 0.9f, 1, 2 * Length + 0.9f), false));
        lorry.Add<Parking>(parking => (parking.Hole, parking.Enabled) = (hole, Stage.HasAuthority));
        stage.VisualOnly(() =>
        {
            lorry.Add<VehicleSounds>(motor => (motor.Engine, motor.Seat) = (lorry.LoopedSound("motor-loop", 0.2f), seat));
            Trimmings(lorry);
            Parachute(lorry);
        });
        return lorry;
    }

    static void Coachwork(Piece lorry)
    {
        var boards = Stuff.Wood.Dyed(Butter).Printed(Print.Stripes(Ochre, 0.1f, slant: 90, share: 0.15f).On(Faces.Sides));
        lorry.Block("Chassis", Half, (0.35f, Deck), Length, Paint).Target(false);
        lorry.Block("Bonnet", Half - 0.25f, (Deck, 1.7f), (1.65f, Length), Paint);
        lorry.Block("Bumper", Half + 0.15f, (0.25f, 0.7f), (Length - 0.1f, Length + 0.2f), Stuff.Steel);
        lorry.Block("Headboard", Half, (Deck, 1.85f), (0.1f, 0.3f), Paint);
        lorry.Mirror(side => lorry.Block("Side", (side * (Half - 0.14f), side * Half), (Deck, Deck + Sides), (-Length, 0.1f), boards));
        lorry.Block("Tailboard", Half - 0.14f, (Deck, Deck + 0.33f), (0.4f - Length, 0.54f - Length), boards);
        var actorOnly = Layers.Find("Actor Only");
        // Passengers enter at the back. The lower step is at the height of their toes, so only bruisers collide with it, and not kerbs.
        lorry.Block("Step", Half - 0.2f, (0.35f, 0.67f), (-Length - 0.45f, 0.1f - Length), boards);
        lorry.Block("Step", Half - 0.2f, (0.02f, 0.34f), (-Length - 0.9f, -Length - 0.3f), Stuff.Rubber.Dyed(Pebble)).Object.Layer =
            actorOnly;
        // Keep walkers out from below the springs, which would lift the lorry onto them. Whoever lies there can still crawl out.
        foreach (var z in (float[])[2, -2])
            lorry.Mirror(side => lorry.Block("Tyre", (side * Half, side * (HalfTrack + 0.21f)), (0.5f, 1.2f), (z - 0.6f, z + 0.6f),
                Stuff.Rubber).Unseen().Object.Layer = actorOnly);
    }

    static Piece SteeringWheel(Piece lorry)
    {
        // The steering wheel's own y is the column.
        var wheel = lorry.Group("Volante", new(0, Deck + 0.95f, 1.35f), new(-55, 0, 0));
        wheel.Ball("Boss", default, 0.09f, Stuff.Plastic.Dyed(Butter));
        wheel.Shape("Rim", default, static () => MeshKit.Ring(0.3f, 0.05f), Stuff.Plastic.Dyed(Ink)).Scenery();
        wheel.Rod("Spokes", new(-0.28f, 0, 0), new(0.28f, 0, 0), 0.03f, Stuff.Steel).Scenery();
        wheel.Hinged(default, -Vector3.UnitY, mass: 20, to: lorry).Ungrabbable().Body.InertiaScale = new Vector3(8);
        return wheel;
    }

    static Transform Wheel(Piece axle, float side)
    {
        var wheel = axle.Group("Rueda", new(side * HalfTrack, 0, 0));
        wheel.Show("Tyre", default, static () => TownToys.Wheel(Radius)).Merged();
        return wheel.Transform;
    }

    static void Trimmings(Piece lorry)
    {
        lorry.Block("Bed", Half - 0.14f, (Deck - 0.05f, Deck + 0.01f), (0.05f - Length, 0.1f), Stuff.Planks);
        lorry.Block("Seat", 0.6f, (Deck, Deck + 0.3f), (0.3f, 1.05f), Stuff.Plush.Dyed(Cream));
        lorry.Block("Backrest", 0.6f, (Deck + 0.2f, 2), (0.26f, 0.46f), Stuff.Plush.Dyed(Cream));
        lorry.Rod("Column", new(0, 1.65f, 1.78f), new(0, Deck + 0.93f, 1.38f), 0.04f, Stuff.Steel);
        lorry.Block("Grille", 0.5f, (0.8f, 1.6f), (Length, Length + 0.06f), Stuff.Steel.Printed(Print.Stripes(Ink, 0.06f)));
        lorry.Block("Stripe", 0.22f, (1.6f, 1.712f), (1.64f, Length + 0.01f), Paint.Dyed(Cream));
        lorry.Mirror(side =>
        {
            lorry.Ball("Headlamp", new(side * 0.78f, 1.35f, Length - 0.04f), 0.22f, Stuff.China.Dyed(Butter).Glowing(1.5f));
            lorry.Block("Running board", (side * Half, side * (Half + 0.28f)), (0.4f, 0.5f), (0.2f, 1.25f), Stuff.Steel);
        });
    }

    /// <summary>Adds a parachute: a handkerchief that opens whenever the lorry is high in the air.</summary>
    static void Parachute(Piece lorry)
    {
        var chute = lorry.Group("Parachute", new(0, 1.8f, 0));
        var cloth = Stuff.Canvas.Dyed(White).Printed(Print.Dots(Cherry, 0.9f));
        chute.Lathe("Canopy", new(0, 4.5f, 0), cloth, new(0, 1.7f), new(2.2f, 1.1f), new(3.3f, 0), new(3.4f, 0), new(2.3f, 1.2f), new(0, 1.8f));
        foreach (var at in Spots.Ring(6, new(0, 4.5f, 0), 3.3f).Points) chute.Rod("Thread", default, at, 0.025f, Stuff.Yarn.Dyed(Cream));
        var open = 0f;
        chute.Animated((canopy, _) => canopy.LocalScale =
            new Vector3(0.001f + (open = Maths.MoveTowards(open, lorry.Transform.Position.Y > Parking.Landing ? 1 : 0, Clock.Delta * 3))));
    }

    /// <summary>
    /// Makes paths lead round the lorry while it stands, and lets a lost one float down on its place again. Runs on the host.
    /// </summary>
    sealed class Parking : Component
    {
        /// <summary>The height above the ground at which the lorry stops floating.</summary>
        public const float Landing = 0.9f;

        const float LostFor = 5, DropsFrom = 14, Sinking = 5;

        KZCamionManejable vehicle = null!;
        Body body = null!;
        (Vector3 Place, Quaternion Turn) home;
        float lost;

        public NavHole Hole { get; set; } = null!;

        /// <summary>
        /// Whether the lorry has fallen off the table, is in a tunnel, or stands abandoned on its side or with a wheel in a hole.
        /// </summary>
        bool IsLost => body.Position.Y < -2 || MathF.Abs(body.Position.X) > TownMat.Side + 1
            || vehicle.conductor == null && Transform.Up.Y < 0.98f;

        protected override void OnCreated()
        {
            vehicle = Get<KZCamionManejable>()!;
            body = Get<Body>()!;
            home = (Transform.Position, Transform.Rotation);
        }

        protected override void OnStep()
        {
            Hole.Enabled = body.Velocity.Length() < 0.3f;
            if (body.Position.Y > Landing && body.Velocity.Y < -Sinking) body.Velocity = body.Velocity with { Y = -Sinking };
            // A lorry below the table would fall for ever, so it is stopped.
            if (body.Position.Y < TownScenery.Floor) body.Velocity = Vector3.Zero;
            lost = IsLost ? lost + Clock.Step : 0;
            if (lost < LostFor) return;
            if (vehicle.conductor != null) vehicle.Expulsar();
            Body[] parts = [.. GetAllInChildren<Body>()];
            KZCamionManejable.Mover(parts, body.Position, home.Place + Vector3.UnitY * DropsFrom,
                home.Turn * Quaternion.Inverse(body.Rotation), default);
            vehicle.ReiniciarCaja();
        }
    }
}
