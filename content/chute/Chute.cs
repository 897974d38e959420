using KZ.Content.Music;
using KZ.Data.Loading;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Networking.Utils;
using static KZ.Content.Dyes;
using static KZ.Game.KZChuteOleadas;

namespace KZ.Content;

/// <summary>
/// The stage Chute, the zoo's feeding kitchen: three hatches over a dough press, and dough that falls on whoever stands on them.
/// </summary>
/// <remarks>The camera looks from +z. The controller of the waves relies on the measures of pits, catwalk and walkway.</remarks>
public static class Chute
{
    public const string Key = Escena;

    internal const float Front = 8, Side = 7, WaterLine = -3, Bottom = -6, WallTop = 4.4f, DoorHeight = 2.1f;

    const float BoardsFrom = -6;

    const GameModeEnum Modes = GameModeEnum.Melee | GameModeEnum.CrewMelee | GameModeEnum.Waves | GameModeEnum.KingOfTheHill;

    public static StageRow Row => new(Key, Build)
    {
        LocalModes = Modes,
        NetworkModes = Modes,
        // In a melee of two, only the starts without an id are used.
        Data = static () => new SceneData { SpawnPattern = new() { _options = [new() { Mode = GameModeEnum.Melee, MinCrews = 2, MaxCrews = 2 }] } },
        Sound = new(Tunes.Polka,
            Ambience.Silence.With(Bed.Room, 0.5f).With(Sprinkle.Clatter, 7).With(Sprinkle.Bubbles, 6, 0.6f)),
        View = new StageView(new Vector3(4.5f, 6.4f, 17), new Vector3(1.2f, 1.3f, 3.6f), 36),
    };

    static void Build(Stage stage)
    {
        stage.Light(LightPreset.Window with { SunAzimuth = 142, SunElevation = 52, SunStrength = 1.4f })
            .CameraOffsets(new(0, 10.5f, 18), new(-13, 10, 13), new(13, 10, 13));
        stage.Middle = new Vector3(0, AlturaViga, 1.6f);
        Counter(stage);
        var pantryFront = Walkway(stage);
        Sink(stage);
        var spawns = new GameObject(SpawnerGroup).Transform;
        Pit[] pits = [.. Fosos.ToArray().Select((x, number) => new Pit(stage, number, x, spawns))];
        Places(stage);
        Events(stage, pits, pantryFront);
        stage.VisualOnly(() => ChuteScenery.Build(stage));
    }

    /// <summary>Builds the walls round and between the pits. Their tops are the catwalk.</summary>
    static void Counter(Stage stage)
    {
        Wall(Side, (-0.5f, FosoZMin));
        Wall(Side, (FosoZMax, Front));
        stage.Mirror(side =>
        {
            Wall((side * 6.4f, side * Side), (FosoZMin, FosoZMax));
            Wall((side * MitadFoso, side * 2.6f), (FosoZMin, FosoZMax));
            stage.Block("Ledge", (side * Side, side * (Side + Site.SillDepth)), (0.3f, 0.6f), (-0.5f, Front), Stuff.China.Dyed(Pink)).Target(false);
        });
        stage.Block("Ledge", Side + Site.SillDepth, (0.3f, 0.6f), (Front, Front + Site.SillDepth), Stuff.China.Dyed(Pink)).Target(false);
        stage.Block("Sill", (BoardsFrom, Side), (Bottom, 2), (-1.3f, -0.5f), Stuff.Tile.Dyed(Pink)).Target(false);
        // The sill can't be grabbed: a bruiser who hung on behind it would outlast the others unseen.
        stage.Block("Sill", (-Side, BoardsFrom), (Bottom, 2), (-1.3f, -0.5f), Stuff.Tile.Dyed(Pink)).Ungrabbable();

        void Wall(Interval x, Interval z)
        {
            stage.Block("Counter", x, (Bottom, AlturaViga - 0.2f), z, Stuff.Tile).Target(false);
            stage.Floor("Catwalk", x, z, AlturaViga, Stuff.Tile.Dyed(Mint.Toned(0.92f)), thick: 0.2f);
        }
    }

    /// <summary>
    /// Builds a walkway of chopping boards along the back wall, with a pantry behind each of two doors. Returns the front of the side
    /// pantry.
    /// </summary>
    static Piece Walkway(Stage stage)
    {
        const float top = AlturaPasarela, roof = top + DoorHeight;
        (Interval X, Interval Z)[] boards =
        [
            ((BoardsFrom, -1.5f), (-3.3f, -1.3f)), (1.5f, (-2.5f, -1.3f)), ((1.5f, 7.7f), (-3.3f, -1.3f)),
            ((-5.4f, -3.6f), (-6.4f, -3.3f)), ((7.7f, 10.7f), (-3.3f, -1.3f)),
        ];
        foreach (var (i, (x, z)) in boards.Index())
        {
            var wood = Stuff.Wood.Dyed(i % 2 == 0 ? Beech : Honey).Printed(Print.Border(Cocoa, 0.05f, 0.16f).On(Faces.Top));
            stage.Floor("Board", x, z, top, wood, thick: 0.3f);
            stage.Block("Counter", x, (Bottom, top - 0.3f), z, Stuff.Tile).Ungrabbable();
        }

        var tiles = Stuff.Tile.Dyed(White);
        foreach (var x in (Interval[])[(-6, -5.4f), (-3.6f, 8.7f)]) stage.Block("Wall", x, (Bottom, WallTop), (-3.7f, -3.3f), tiles).Ungrabbable();
        stage.Block("Boiler", 1.5f, (Bottom, WallTop), (-3.3f, -2.5f), Stuff.Tin.Dyed(Pink));

        var cupboard = Stuff.Wood.Dyed(Pink);
        foreach (var x in (Interval[])[(-5.7f, -5.4f), (-3.6f, -3.3f)]) stage.Block("Pantry", x, (Bottom, roof), (-6.7f, -3.7f), cupboard);
        stage.Block("Pantry", (-5.4f, -3.6f), (Bottom, roof), (-6.7f, -6.4f), cupboard);
        stage.Block("Roof", (-5.85f, -3.15f), (roof, roof + 0.25f), (-6.85f, -4.3f), Stuff.Wood.Dyed(Cream)).Fades();
        stage.SwingDoor("Pantry door", new(-5.4f, top, -4.6f), new(-3.6f, top, -4.6f), DoorHeight, ChuteScenery.Door).Fades();

        stage.Block("Pantry", (8.7f, 11), (Bottom, roof), (-3.7f, -3.3f), cupboard);
        stage.Block("Pantry", (10.7f, 11), (Bottom, roof), (-3.3f, -1.1f), cupboard);
        stage.Block("Roof", (8.45f, 11.15f), (roof, roof + 0.25f), (-3.85f, -0.95f), Stuff.Wood.Dyed(Cream)).Fades();
        stage.SwingDoor("Side door", new(8.7f, top, -3.3f), new(8.7f, top, -1.3f), DoorHeight, ChuteScenery.Door);
        return stage.Block("Pantry front", (8.6f, 10.68f), (top, roof - 0.04f), (-1.28f, -1.12f), ChuteScenery.Door).Kinematic(15).Fades();
    }

    static void Sink(Stage stage)
    {
        stage.KillFloor("Sink", below: WaterLine - 0.6f).With<MeatPasteDespawn>();
        Water.Fill("Dishwater", new(1, WaterLine, 1), new(38, WaterLine - Bottom, 30), WaterLook.Suds, round: true);
        var suds = stage.Trigger("Suds", 20, (-12, WaterLine), 20).Add<GradientPushVolume>(static volume =>
        {
            volume.pushDirection = Vector3.UnitY * 150;
            volume.AnimatedElsewhere = false;
            volume.ApplyToSpecifiedPoints = true;
            volume.useForceFluctuation = true;
            volume.shouldEnableSpashSystem = true;
            volume.minimumVelocitySplash = 4;
        });
        stage.VisualOnly(() => suds.splashParticlesInPool = [.. Enumerable.Range(0, 3).Select(_ => ChuteScenery.Bubbles(stage))]);
    }

    static void Places(Stage stage)
    {
        var front = new Vector3(0, 0, 100);
        var starts = stage.Starts(Spots.Row(8, new(-5.6f, AlturaPasarela, -1.9f), new(5.6f, AlturaPasarela, -1.9f)) with { Facing = front });
        // Anywhere in this row, two players would often begin shoulder to shoulder.
        foreach (var (i, start) in starts.Index())
            if (i is not (2 or 6)) start.ID = 1;
        stage.Enemies(new(-4.5f, AlturaPasarela, -5.6f) { Facing = front }, new(9.8f, AlturaPasarela, -2.3f) { Facing = new(0, 0, -2.3f) });
        stage.Hills(new(0, AlturaTrampilla, 3.75f), new(4.5f, AlturaPasarela, -2.3f), new(-4.5f, AlturaTrampilla, 3.75f),
            new(4.5f, AlturaTrampilla, 3.75f));
        stage.Bases(new(-5.6f, AlturaPasarela, -2.7f), new(7.3f, AlturaPasarela, -2.7f));
        // On the walkway, the flags would be home within seconds.
        stage.Flags(new(-2.25f, AlturaViga, 0.7f), new(2.25f, AlturaViga, 0.7f));
        stage.Toy(ChuteToys.Carrot, at: new(-2.25f, AlturaViga, 2), turn: 90);
        stage.Toy(ChuteToys.Carrot, at: new(6.9f, AlturaPasarela, -2.9f));
        stage.Toy(ChuteToys.Apple, at: new(2.25f, AlturaViga, 5.2f));
        stage.Toy(ChuteToys.Apple, at: new(-2, AlturaPasarela, -2.95f));
        stage.Toy(ChuteToys.Ladle, at: new(2.25f, AlturaViga, 2), turn: 90);

        // The small radius lets paths use the narrow beams.
        stage.Navigation.Settings = new NavSettings { Radius = 0.25f };
        NavLink[] climbs = [.. EnlacesX.ToArray().Select(x => stage.ClimbLink(new(x, AlturaViga, 0), new(x, AlturaPasarela, -1.7f)))];
        stage.Group("Own paths").Add<OwnPaths>(paths => (paths.Mesh, paths.Climbs) = (stage.Navigation, climbs));
    }

    static void Events(Stage stage, Pit[] pits, Piece pantryFront)
    {
        var every = 14f;
        var together = 1;
        var gauge = new Gauge(stage, new(0, 4.75f, -2.5f));
        // The volume pushes every bruiser below its top, but only those that appear after it.
        var steam = stage.Trigger("Steam", 1, (20, 21), 1).Add<PushVolume>(static volume =>
        {
            volume.ActorVolume = true;
            volume.isActive = false;
            volume.lerpFactor = 0.12f;
        });

        stage.HostScript(Openings);
        stage.At(30, Escalation.Minor, gauge.Hiss, () =>
        {
            every = 9;
            foreach (var pit in pits) pit.Spawner.Hurry(2);
        });
        stage.At(65, Escalation.Major, gauge.Hiss, () => together = 2);
        stage.At(100, Escalation.Final, lead: 2.5f, warn: () =>
        {
            gauge.Hiss();
            foreach (var pit in pits) pit.Warn();
        }, then: () =>
        {
            together = 0;
            gauge.Burst();
            pantryFront.Drop();
            foreach (var pit in pits) pit.Drop(float.PositiveInfinity);
            steam.pushDirection = Vector3.UnitZ * 0.1f;
            steam.Activate(Vector3.UnitZ * 0.4f);
        });

        IEnumerator<Wait> Openings()
        {
            yield return 24 - Stage.WarningSeconds;
            while (true)
            {
                var first = Dice.Shared.Range(0, pits.Length);
                for (var i = 0; i < together; i++) pits[(first + i) % pits.Length].Open();
                yield return every;
            }
        }
    }

    /// <summary>
    /// Switches off the stage's mesh in waves, which bring paths and throw points of their own. On this mesh enemies would walk over open
    /// pits.
    /// </summary>
    sealed class OwnPaths : Component
    {
        public NavSurface Mesh { get; set; } = null!;
        public NavLink[] Climbs { get; set; } = [];

        protected override void OnCreated() => KZWavesHooks.OnWavesInit += Withdraw;

        protected override void OnStarted()
        {
            if (KZNetUtils.GetCurrentMode() != GameModeEnum.Waves) CrearPuntosLanzamiento(Transform);
        }

        protected override void OnDestroyed() => KZWavesHooks.OnWavesInit -= Withdraw;

        void Withdraw()
        {
            Mesh.Enabled = false;
            foreach (var climb in Climbs) climb.Remove();
        }
    }
}
