using KZ.Content.Music;
using KZ.Content.Sounds;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Networking.Router;
using KZ.Stages.Train;
using Skein.Pooling;
using Voriz;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>
/// The stage Train: a wooden circus train in a felt canyon. It loses its cars one by one, and then marbles fall on the rest.
/// </summary>
/// <remarks>
/// The train heads for +z and stays near the origin while the canyon moves past. The camera looks from -x towards the high wall.
/// </remarks>
public static class CircusTrain
{
    public const string Key = "Train";
    public const float DeckTop = 2.2f, CarsApart = 8.2f;
    internal const float HalfWidth = 1.6f, HalfLength = 3.7f, AxleHeight = 0.9f, BogieOffset = 2.5f;

    /// <summary>The seconds from the sparks until a lost car is out of view.</summary>
    const float SecondsToVanish = TrainCar.BreakDelay + 7.5f;

    public static StageRow Row => new(Key, Build)
    {
        Sound = new(Tunes.Galop.In(Tonic.G, tempo: 148).On(Instrument.SlideWhistle, Instrument.ToyPiano),
            Ambience.Silence.With(Bed.Wind).With(Sprinkle.Birds, 2, 0.4f)),
        View = new StageView(new Vector3(-13.5f, 5.6f, 18.5f), new Vector3(0, DeckTop + 0.6f, 9.2f), 36),
    };

    static LightPreset Autumn => LightPreset.Morning with
    {
        SunStrength = 2,
        SunAzimuth = 62,
        SunElevation = 40,
        AmbientSky = new(0.50f, 0.60f, 0.82f),
        AmbientSides = new(0.50f, 0.52f, 0.64f),
        AmbientGround = new(0.52f, 0.44f, 0.38f),
        Zenith = new(0.26f, 0.56f, 0.90f),
        Horizon = new(0.72f, 0.86f, 0.94f),
        Fog = new(0.62f, 0.80f, 0.95f),
        FogDistance = 260,
        BlurFrom = 60,
    };

    static void Build(Stage stage)
    {
        stage.Light(Autumn).CameraOffsets(new(-14, 7, 13), new(-19, 6.4f, 2.5f), new(-14, 7, -13))
            // The engine must stay in view while somebody stands on a car that has been lost.
            .Framing(static view =>
            {
                view.m_MaximumDistance = 48;
                view.m_GroupFramingSize *= 1.12f;
                view.m_FrameDamping = 1;
                view.ScreenX = 0.54f;
                view.ScreenY = 0.6f;
            });

        var line = Canyon.Lay(stage);
        Piece[] cars =
        [
            Car(stage, line, 0, "Engine", Cherry, RollingStock.Engine), Car(stage, line, 1, "Cage car", Ochre, RollingStock.Cage),
            Car(stage, line, 2, "Flat car", Teal, RollingStock.Flat), Car(stage, line, 3, "Tent car", Lilac, RollingStock.Tent),
        ];
        var router = new GameObject("Couplings").Add<EventRouter>();
        for (var i = 1; i < cars.Length; i++) Couple(stage, cars, i, router, earliest: 165 - 40 * i);

        Places(stage, cars);
        FullSteam(stage, cars[0], aimMarbles: Marbles.Drop(stage, line, cars));
        stage.VisualOnly(() => RollingStock.Whistles(cars[0], line));
    }

    /// <summary>
    /// Builds a car on two bogies. These hover at a fixed height without touching the track, since wheels with friction would be torn off.
    /// </summary>
    static Piece Car(Stage stage, TrackPool line, int number, string name, Colour dye, Action<Piece> load)
    {
        var car = stage.Group(name, new(0, 0, (1.5f - number) * CarsApart));
        RollingStock.Chassis(car, dye, hasGangway: number > 0);
        load(car);
        // Computer bruisers look for deep drops, and don't know that this ground carries the fallen away.
        car.Mirror(side =>
        {
            foreach (var z in (float[])[-2.5f, 0, 2.5f])
                car.Group(KZPuntosLanzamiento.Etiqueta, new(side * (HalfWidth - 0.3f), DeckTop + 1, z)).Object.Tag = KZPuntosLanzamiento.Etiqueta;
        });
        car.Loose(4000).CarriesRiders().Body.NeverSleeps = true;
        car.Mirror(end =>
        {
            var bogie = stage.Group(name + " bogie", car.Transform.Position + new Vector3(0, AxleHeight, end * BogieOffset));
            RollingStock.Wheels(bogie, dye);
            var body = bogie.Hinged(Vector3.Zero, Vector3.UnitY, mass: 1000, to: car).Body;
            // The bogie has no collider that would give it inertia, so that is set here.
            body.UsesGravity = false;
            body.InertiaScale = new Vector3(700);
            body.Frozen = FrozenAxes.MoveY | FrozenAxes.TurnX | FrozenAxes.TurnZ;
            var check = bogie.Group("Check", new(0, 0, 2.5f)).Transform;
            bogie.Add<NodeFollower>(follower =>
            {
                follower.bogie = body;
                follower._trackManager = line;
                follower._checkLocation = check;
                follower._zBasedCheck = true;
                follower.movementSpeed = 0.5f;
                follower.alignmentForce = 0.3f;
            });
        });
        return car;
    }

    /// <summary>Couples a car to the one ahead, until some seconds into the round.</summary>
    static void Couple(Stage stage, Piece[] cars, int number, EventRouter router, int earliest)
    {
        var car = cars[number];
        var hitch = new Vector3(0, DeckTop - 0.55f, CarsApart / 2);
        car.BallJointed(hitch, to: cars[number - 1]);
        var sparks = RollingStock.Sparks(car, hitch);
        var made = car.Add<TrainCar>(coupling =>
        {
            coupling._eventRouter = router;
            coupling._triggerKey = number;
            coupling.sparks = [sparks];
            (coupling.minDelay, coupling.maxDelay) = (earliest, earliest + 10);
            coupling.jointBreakSound = Application.Headless ? null : SoundContent.Clip("coupling-pop");
        });

        if (number < 3) stage.HostScript(KeepCoupled);

        var gap = car.Transform.Position + hitch with { Y = DeckTop };
        stage.Navigation.Link(gap - Vector3.UnitZ * 0.9f, gap + Vector3.UnitZ * 1.1f).OpenWithin = (3, 0.5f);

        GameObject[] parts = [car.Object, .. stage.Bench.Pieces.Where(piece => piece.Joint.Live() is HingeJoint hinge
            && hinge.Connected == car.Body).Select(static bogie => bogie.Object)];
        var shed = new GameObject("Engine shed").Add<DelayedDisable>(later => (later._disable, later._delayTime) = (parts, SecondsToVanish));
        // The cue is a lasting one, so that the car is gone too on a machine that joins later.
        var lost = stage.Cue(lasts: true, effect: () =>
        {
            if (stage.CatchingUp) shed._delayTime = 0;
            shed.Disable();
        });
        router.AddServerTrigger(number, lost.Fire);

        // Cars stay in modes with respawning: bruisers return to them, and hills and bases lie on them.
        IEnumerator<Wait> KeepCoupled()
        {
            if (!GameModes.Current.IsElimination) made.CancelLater(made.TriggerBreak);
            yield break;
        }
    }

    /// <summary>Adds the final event: all marbles fall on the engine, and a head wind grows until nobody can stand in it.</summary>
    static void FullSteam(Stage stage, Piece engine, Action aimMarbles)
    {
        // The volume pushes everything below its top.
        var wind = stage.Trigger("Head wind", 1, (20, 21), 1).Add<PushVolume>(static volume =>
        {
            volume.ActorVolume = true;
            volume.isActive = false;
            volume.lerpFactor = 0.05f;
        });
        stage.At(100, Escalation.Final, lead: 2.5f, warn: () =>
        {
            MachineSounds.Play("train-whistle", engine.Transform.Position, 0.9f, 1.25f);
            MachineSounds.Play("landslide-rumble", engine.Transform.Position, 1);
        }, then: () =>
        {
            aimMarbles();
            wind.pushDirection = Vector3.UnitZ * -0.05f;
            wind.Activate(Vector3.UnitZ * -0.45f);
            foreach (var puffs in engine.Object.GetAllInChildren<ParticleSystem>()) (puffs.Rate, puffs.Speed) = (puffs.Rate * 3, (18, 26));
        });
    }

    static void Places(Stage stage, Piece[] cars)
    {
        stage.Starts(On(0, -0.7f, -1.6f), On(0, 0.6f, -2.9f), On(1, -0.7f, 2.5f), On(1, -0.7f, -2.5f),
            On(2, -0.6f, 2.4f), On(2, -0.6f, -2.4f), On(3, -0.6f, 2.6f), On(3, 0.4f, 0.2f));
        stage.Hills(On(2, 0, 0), On(0, 0, -2.4f));
        stage.Bases(On(0, 0, -2.3f), On(2, 0, 0));
        stage.Middle = cars[0].Transform.Position + new Vector3(0, DeckTop, -2.5f);
        stage.MiddleRidesOn(cars[0]);
        foreach (var (i, z) in ((float[])[-2.7f, -1.8f, 1.8f, 2.7f]).Index())
            stage.Toy(() => RollingStock.Drum(InTurn(i)), On(2, i % 3 == 0 ? 0.6f : 1, z).Points[0], turn: i * 50);
        stage.Toy(Toys.Skittle, On(3, 0.95f, 1.9f).Points[0]);
        stage.Toy(static () => Toys.Ball(), On(1, 0.8f, 2.9f).Points[0]);

        // The ground carries fallen bruisers backwards into this volume.
        stage.KillVolume("Canyon", 100, (-4, 30), (-70, -24));
        stage.Trigger("Lost property", 100, (-4, 30), (-95, -80)).With<LostProperty>();
        stage.KillFloor("Canyon", below: -3);
        stage.PlayArea(70, (-8, 40), (-100, 60));
        // Nothing stands still here, so the stage's own navigation mesh is empty and only holds the links.
        stage.NavigationBounds(1, 1, 1);
        stage.ClimbLink(On(0, 0.9f, -1.9f).Points[0], cars[0].Transform.Position + RollingStock.CabRoof);

        Spots On(int car, float x, float z) =>
            new([cars[car].Transform.Position + new Vector3(x, DeckTop, z)],
                cars[car])
            { Facing = new Vector3(0, 0, (1.5f - car) * CarsApart) };
    }

    /// <summary>
    /// Removes bruisers and toys that have fallen off once they are out of view, before they leave the range of synced positions.
    /// </summary>
    sealed class LostProperty : Component
    {
        protected override void OnTriggerEntered(Collider other)
        {
            if (!Stage.HasAuthority) return;
            if (other.GetInParents<Actor>() is { } fallen) fallen.GameObject.Destroy();
            else if (other.Body.Live()?.GameObject is var toy && toy != null && toy.Tag == ElevatorBreak.HarmfulProp
                && toy.Get<IPooledItem>() is null)
                Wire.NetworkServer.Destroy(toy);
        }
    }
}
