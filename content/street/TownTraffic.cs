/*
 * Sets up the truck lane that runs from the tunnel at positive x to the one at negative x. Build
 * makes the tunnels, the beacons and the KZStreetTrafico component, which gets the route and a
 * template that calls Truck for new vehicles. One list of trucks connects the parts: each truck's
 * Driver enters it on start and leaves it on destruction, and the beacons read it to know whether
 * to flash. Meshes are joined once per name and shared by all trucks, while the body that pushes
 * players is a plain unseen box.
 */
using KZ.Stages.Street;
using Voriz;
using static KZ.Content.Dyes;
using static KZ.Content.StreetsRemake;

namespace KZ.Content;

/// <summary>The delivery trucks, and the two shoe boxes between which they drive.</summary>
static class TownTraffic
{
    /// <summary>
    /// Start, Mouth and End are distances along x from the middle of the street. The tunnels reach
    /// from 30 to 52, so a route from 45 to -45 starts and ends out of sight. Nose, Tail, Half and
    /// Top measure the truck from its own origin, with z forwards.
    /// </summary>
    const float Start = 45, Mouth = 30, End = 52, Nose = 5.4f, Tail = -1.4f, Half = 1.3f, Top = 2.5f, WheelRadius = 0.65f;
    const int LaneArea = 4;

    public static KZStreetTrafico Build(Stage stage)
    {
        stage.Mirror(side => Tunnel(stage, side));
        // The marked strip is 3.4 wide, the truck's 2.6 and a margin of 0.4 on either side. At a
        // cost of 4 the lane can still be crossed, but the path search prefers a way that spends
        // little length on it.
        stage.Navigation.Mark(new(0, 0, Lane), new(2 * Start, 1, 2 * Half + 0.8f), LaneArea);
        stage.Navigation.Data.SetAreaCost(LaneArea, 4);

        // Must be made before the beacons and the template, which both keep this same list. Giving
        // one of them a copy would leave the beacons dark.
        var trucks = new List<KZCamionTrafico>();
        var traffic = stage.Group("Trafico");
        foreach (var x in (float[])[-13.6f, 13.6f, Mouth - 1.5f]) Beacon(stage, new(x, Kerb, -4.5f), trucks);
        return traffic.Add<KZStreetTrafico>(made =>
        {
            // The order sets the direction: from positive to negative x. The beacons' test and the
            // arrows on the road rely on it.
            made.ruta = [traffic.Group("Salida", new(Start, 0, Lane)).Transform, traffic.Group("Llegada", new(-Start, 0, Lane)).Transform];
            // The lambda runs for each new truck, not here, and hands it the shared list.
            made.prefabVehiculo = new Template("Camion", () => Truck(trucks));
            made.intervalo = (12, 22);
            made.teclasDepuracion = Stage.HasDeveloperKeys;
        });
    }

    /// <summary>Announces the rush hour: all trucks that wait in the tunnel sound their horns.</summary>
    public static void Hoot() => MachineSounds.Play("traffic-jam", new(Mouth / 2, 1, Lane), 0.9f);

    /// <summary>Puts a truck into the lane, for a picture.</summary>
    public static void Pose(float x) => Find.First<KZStreetTrafico>()!.prefabVehiculo!.Instantiate(new(x, 0, Lane), Maths.FromEuler(0, -90, 0));

    static void Tunnel(Stage stage, float side)
    {
        const float half = 4.2f, height = 4;
        var card = Stuff.Cardboard.Dyed(side < 0 ? Lilac : Apricot).Scaled(2);
        // For the negative side the first end is the greater one, -30 to -52.
        Interval along = (side * Mouth, side * End);
        // Starts at the edge of the mat and not at the mouth, so that there is ground all the way
        // into the box.
        stage.Floor("Shoe box", (side * TownMat.Side, side * End), half + 0.3f, 0, card, sills: Edge.None);
        // Begins 3.5 behind the mouth, 1 further in than the front of the dark block below, so
        // whoever it removes is out of view by then.
        stage.KillVolume("Tunnel", (side * (Mouth + 3.5f), side * End), (-0.5f, height - 0.5f), half, despawn: true);
        var box = stage.Group("Tunnel").Fades();
        box.Mirror(wall => box.Block("Side", along, (0, height), (wall * half, wall * (half + 0.3f)),
            card.Printed(Print.Dots(Cream, 1.4f, 0.3f))));
        box.Block("Lid", (side * (Mouth - 0.2f), side * End), (height - 0.7f, height + 0.3f), half + 0.5f, card.Dyed(Cream)).Target(false);
        stage.VisualOnly(() =>
        {
            // The warning strips are 0.05 wider than the wall on each side and stand 0.1 before
            // it, so they wrap its front edge. They end where the lid begins.
            box.Mirror(wall => box.Block("Mark", (side * (Mouth - 0.1f), side * (Mouth + 0.5f)), (0, height - 0.7f),
                (wall * (half - 0.05f), wall * (half + 0.35f)), Stuff.Cardboard.Dangerous()));
            // A nearly black block that fills the box from 2.5 behind the mouth. Trucks come out
            // of it and vanish into it.
            stage.Block("Dark", (side * (Mouth + 2.5f), side * End), (0, height - 0.7f), half - 0.05f, Stuff.Rubber.Dyed(Ink.Toned(0.3f)));
        });
    }

    /// <summary>Adds a beacon that flashes until the last truck has passed it.</summary>
    static void Beacon(Stage stage, Vector3 at, List<KZCamionTrafico> trucks)
    {
        var post = stage.Cylinder("Beacon", at, 0.09f, 2.2f, Stuff.Plastic.Dyed(White).Printed(Print.Stripes(Ink, 0.28f, slant: 90)));
        post.Ball("Globe", new(0, 1.3f, 0), 0.28f, Stuff.Plastic.Dyed(Ochre));
        // The light is always there and only changes size. At full scale its radius of 0.33
        // surrounds the globe's 0.28; at half scale it is 0.165 and hidden inside. While a truck
        // is due it shows for 0.22 of every 0.4 seconds.
        stage.VisualOnly(() => post.Ball("Light", new(0, 1.3f, 0), 0.33f, Stuff.Plastic.Dyed(new(1, 0.36f, 0.02f)).Glowing(0.45f))
            .Animated((bulb, time) => bulb.LocalScale = new Vector3(IsDue() && time % 0.4f < 0.22f ? 1 : 0.5f)));

        // Trucks drive towards negative x, so one with a greater x has yet to pass. With a truck
        // at x = 20, the beacons at 13.6 and -13.6 flash and the one at 28.5 is dark. An empty
        // list gives false.
        bool IsDue()
        {
            foreach (var truck in trucks)
                if (truck.Transform.Position.X > at.X) return true;
            return false;
        }
    }

    /// <summary>
    /// Builds one truck. The unseen body exists on every machine; sounds, wheels and lamps are
    /// added only where there is something to see.
    /// </summary>
    static GameObject Truck(List<KZCamionTrafico> trucks) => Piece.Make("Camion", truck =>
    {
        // The bumper reaches down to the road, so that bruisers who lie there are pushed along and not run over.
        truck.Block("Body", Half, (0.1f, Top), (Tail, Nose), Stuff.Tin).Unseen();
        // The list has to be set before Driver starts, because OnStarted adds the truck to it.
        // Otherwise the truck would enter the private default list and no beacon would see it.
        truck.Driven(synced: false).With<KZCamionTrafico>().Add<Driver>().OnTheRoad = trucks;
        truck.VisualOnly(() =>
        {
            // VehicleSounds uses Engine without a null check, so it is set while the component is
            // added. Seat stays null, which keeps the motor running all the time.
            truck.Add<VehicleSounds>(motor => motor.Engine = truck.LoopedSound("motor-loop", 0.3f));
            foreach (var z in (float[])[0, 3.9f])
            {
                // The axle is one wheel radius above the road, so the tyres just touch it.
                var axle = truck.Group("Axle", new(0, WheelRadius, z)).Add<TruckWheels>();
                (axle.leftWheel, axle.rightWheel) = (Wheel(axle.Transform, -1), Wheel(axle.Transform, 1));
            }
            truck.Group("Headlamps", new(0, 1, Nose), new(10, 0, 0)).Add<Light>(static beam =>
            {
                beam.Kind = LightKind.Spot;
                beam.SpotAngle = 55;
                beam.Range = 12;
                beam.Intensity = 6;
                beam.Colour = new(1, 0.9f, 0.65f);
            });
        });
    });

    /// <summary>Adds a wheel whose own z points into the truck. This is how <see cref="TruckWheels"/> rolls both wheels forwards.</summary>
    static Transform Wheel(Transform axle, float side)
    {
        // TownToys.Wheel turns about x. The 90 degrees about y, baked into the mesh, make that its
        // z, and the turn of the object then points z inwards: to -x for the right wheel, to +x
        // for the left.
        var wheel = Show("Truck wheel", axle, static () => new StuffSet().Add(TownToys.Wheel(WheelRadius), angles: new(0, 90, 0)));
        (wheel.LocalPosition, wheel.LocalEulerAngles) = (new Vector3(side * (Half - 0.12f), 0, 0), new Vector3(0, side * -90, 0));
        return wheel;
    }

    /// <summary>Shows a shared mesh. New trucks come all the time, so each mesh is made once.</summary>
    static Transform Show(string name, Transform parent, Func<StuffSet> set)
    {
        // The name alone is the key, and set runs only if nothing is stored under it. Two
        // different looks must therefore never share a name, which is why the livery's number is
        // part of the coachwork's.
        var look = SharedAssets.GetOrAdd(name, () => new SharedLook { Joined = set().Join(name) });
        return new GameObject(name, parent).Add<MeshRenderer>(shown => (shown.Mesh, shown.SharedMaterials) = look.Joined).Transform;
    }

    /// <summary>
    /// Builds the visible truck for livery 0 or 1; any other number gives the third. It has to fill
    /// the unseen body from Tail to Nose, or bruisers would be pushed by thin air.
    /// </summary>
    static StuffSet Coachwork(int livery)
    {
        Stuff paint = Stuff.Tin.Dyed(livery switch { 0 => Teal, 1 => Rose, _ => Ochre }), glass = Stuff.China.Dyed(Navy);
        // The switch is an expression, so its result is assigned to a discard to make it a
        // statement; what counts are the shapes that it draws.
        var goods = Print.Picture($"Truck goods {livery}", side => _ = livery switch
        {
            0 => side.Oval(new(-0.15f, 0), new(0.7f, 0.42f), Slate).Fill([new(0.4f, 0), new(0.95f, -0.45f), new(0.95f, 0.45f)], Slate)
                .Disc(new(-0.55f, 0.1f), 0.09f, White),
            1 => side.Fill([new(-0.38f, 0.1f), new(0, -0.95f), new(0.38f, 0.1f)], Honey).Disc(new(-0.22f, 0.25f), 0.3f, Mint)
                .Disc(new(0.22f, 0.25f), 0.3f, Cocoa).Disc(new(0, 0.6f), 0.32f, Rose),
            _ => side.Arc(new(0, 0.55f), 0.85f, 205, 335, 0.36f, Ochre).Disc(new(0.86f, 0.3f), 0.1f, Walnut),
        });
        // Parts that lie on others stick out a little so that their faces don't coincide: the side
        // windows are 2.54 wide on a cab of 2.5, and the windscreen ends at 5.32 before the cab's
        // 5.3.
        var set = new StuffSet()
            .Box(Stuff.Tin.Dyed(Ink), new(0, 0.5f, 2), new(2.2f, 0.7f, 6.5f))
            .Box(Stuff.Tin.Dyed(White).Printed(goods.On(Faces.Left | Faces.Right | Faces.Top)), new(0, 1.75f, 0.8f), new(2.6f, 1.5f, 4.4f))
            .Box(paint, new(0, 0.85f, 0.8f), new(2.5f, 0.5f, 4.4f))
            .Add(paint, MeshKit.Box(new(2.5f, 2, 2.2f), 0.3f, 3), new(0, 1.5f, 4.2f))
            .Box(glass, new(0, 1.85f, 5.24f), new(1.9f, 0.7f, 0.16f)).Box(glass, new(0, 1.85f, 4.3f), new(2.54f, 0.7f, 1.2f))
            .Box(Stuff.Tin.Dangerous(), new(0, 0.38f, 5.15f), new(2.6f, 0.56f, 0.5f))
            .Box(Stuff.Steel.Printed(Print.Stripes(Ink, 0.07f)), new(0, 1.05f, 5.3f), new(1, 0.5f, 0.12f));
        foreach (var side in (float[])[-1, 1])
        {
            // The truck has eyes in its windscreen.
            set.Ball(Stuff.China, new(side * 0.45f, 1.87f, 5.2f), 0.3f, 14)
                .Ball(Stuff.China.Dyed(Ink), new(side * 0.45f, 1.85f, 5.4f), 0.13f, 10)
                .Ball(Stuff.China.Dyed(Butter).Glowing(3), new(side * 0.9f, 1.05f, 5.22f), 0.22f, 12)
                .Ball(Stuff.China.Dyed(Cherry).Glowing(2), new(side * 1, 0.85f, Tail), 0.14f, 8);
        }
        return set;
    }

    /// <summary>
    /// Keeps the joined mesh together with its materials, which belong to it in order, as one
    /// shared asset.
    /// </summary>
    sealed class SharedLook : Asset
    {
        public (Mesh, Material[]) Joined { get; init; }
    }

    /// <summary>Honks in the tunnel, and at whoever is in the way. Each machine decides by what it sees.</summary>
    sealed class Driver : Component
    {
        KZCamionTrafico truck = null!;
        double nextHonk;

        public List<KZCamionTrafico> OnTheRoad { get; set; } = [];

        protected override void OnStarted()
        {
            // The truck enters the list before the check for a headless machine, so the list is
            // complete there too. Such a machine then disables the component and gets neither
            // coachwork nor honking.
            OnTheRoad.Add(truck = Get<KZCamionTrafico>()!);
            (GameObject.Name, Enabled) = ($"Camion {truck.idRed}", !Application.Headless);
            if (!Enabled) return;
            // The livery follows from idRed, so machines that know a truck by the same id paint it
            // alike. The remainder may be negative, for example -4 % 3 = -1, and Abs makes it 1.
            // Taking Abs last also avoids its overflow for the smallest integer.
            var livery = Math.Abs(truck.idRed % 3);
            Show($"Truck {livery}", Transform, () => Coachwork(livery));
            Honk();
        }

        /// <summary>
        /// Looks for somebody in the way, at most until the first one found, and not at all during
        /// the pause after a honk. Limp actors don't count.
        /// </summary>
        protected override void OnFrame()
        {
            if (Clock.Now < nextHonk) return;
            foreach (var actor in Actor.CachedActors)
            {
                if (!actor.initialized || actor.IsLimp) continue;
                // Hips are compared in the truck's own space: up to 1.6 to either side, which is
                // 0.3 more than the body, and up to 10 before the nose. Height isn't tested.
                if (Transform.PointToLocal(actor.bodyHandeler.Hips.Position) is not
                    {
                        X: > -1.6f and < 1.6f,
                        Z: > Nose and < Nose + 10
                    }) continue;
                Honk();
                return;
            }
        }

        /// <summary>
        /// Without this, a destroyed truck would stay in the list that the beacons go through every
        /// frame.
        /// </summary>
        protected override void OnDestroyed() => OnTheRoad.Remove(truck);

        void Honk()
        {
            // Sets the pause of 1.3 seconds for both callers. The last argument below is 0.85, 1
            // or 1.15, so each livery has its own voice.
            nextHonk = Clock.Now + 1.3;
            MachineSounds.Play("honk-honk", Transform.PointToWorld(new(0, 1, Nose)), 0.45f, 0.85f + Math.Abs(truck.idRed % 3) * 0.15f);
        }
    }
}
