using KZ.Content.Music;
using KZ.Gamemodes;
using KZ.Stages.Dam;

namespace KZ.Content;

/// <summary>
/// The stage Dam: studded bricks across a garden stream. Running water sweeps bruisers off their feet, and runs in ever more places.
/// </summary>
public static class Dam
{
    public const string Key = KZDamExtras.NombreEscena;

    /// <summary>
    /// The measures of the dam: its half width along x; along z the apron's edge, the wall's face and its back; the height of the crest.
    /// </summary>
    public const float HalfWidth = 14, Edge = -4, Face = 4, Back = 8, Crest = 3;

    /// <summary>The heights of the water before and behind the dam.</summary>
    internal const float PlungeLevel = -3, ReservoirLevel = 1.6f;

    /// <summary>The distance from the middle to that of each spillway.</summary>
    internal const float SpillwayAt = 4.5f;

    const GameModeEnum Modes = GameModeEnum.Melee | GameModeEnum.CrewMelee | GameModeEnum.Waves | GameModeEnum.CaptureTheFlag;
    const float Drowning = 0.6f;

    public static StageRow Row => new(Key, Build)
    {
        LocalModes = Modes,
        NetworkModes = Modes,
        ClockSeconds = 180,
        Sound = new(Tunes.Calypso.In(Tonic.D, tempo: 104).On(Instrument.Recorder),
            Ambience.Silence.With(Bed.Water).With(Bed.Wind, 0.3f).With(Sprinkle.Birds, 7, 0.7f).With(Sprinkle.Bubbles, 4, 0.5f)),
        View = new StageView(new Vector3(-5, 6.5f, -23), new Vector3(1.2f, 0, -0.9f), 40),
    };

    static LightPreset Glade => LightPreset.Morning with
    {
        Sun = new(1, 0.95f, 0.84f),
        SunElevation = 52,
        SunAzimuth = 38,
        AmbientSky = new(0.58f, 0.69f, 0.75f),
        AmbientSides = new(0.57f, 0.64f, 0.62f),
        Fog = new(0.74f, 0.86f, 0.70f),
        FogDistance = 200,
    };

    static void Build(Stage stage)
    {
        stage.Light(Glade).CameraOffsets(new(0, 9, -18), new(11, 10, -14), new(-11, 10, -14))
            .Framing(static view => view.m_MaximumDistance = 38);
        stage.Middle = new Vector3(0, 0, 0);
        stage.KillFloor("Plunge", below: PlungeLevel - Drowning);
        stage.KillVolume("Reservoir", x: 80, y: (PlungeLevel, ReservoirLevel - Drowning), z: (Back + 0.1f, 80));
        stage.NavigationBounds(x: HalfWidth + 0.5f, y: (-0.5f, Crest + 2), z: (Edge - 0.5f, Back));
        Water.Fill("Plunge water", new(0, PlungeLevel, -46), new(44, 3, 100), WaterLook.Stream);
        var reservoir = Water.Fill("Reservoir water", new(0, ReservoirLevel, Back + 20), new(36, 5, 40), WaterLook.Stream);

        DamWall.Build(stage);
        Sluice[] sluices = [new(stage, "Left", -9), new(stage, "Middle", 0), new(stage, "Right", 9)];
        stage.Group("Director").Add<DamOleadasManager>(director => director.entradas = [.. sluices.Select(static sluice => sluice.Entrance)]);
        var bridges = stage.Mirror(side => new Spillway(stage, side * SpillwayAt));
        var flood = new Flood(stage, reservoir);
        stage.Group("Wading").Add<Wading>().Enabled = !Application.Headless;

        Places(stage);
        var fences = stage.Mirror(side => Fences(stage, side)).SelectMany(static some => some).ToList();
        stage.At(25, Escalation.Major, () => Both(static side => side.Leak()), () => Both(static side => side.Burst()), Sluice.Leaking);
        stage.At(50, Escalation.Major, () => Array.ForEach(bridges, static way => way.Rattle()),
            () => Array.ForEach(bridges, static way => way.WashAway()));
        stage.At(70, Escalation.Major, sluices[1].Leak, sluices[1].Burst, Sluice.Leaking);
        stage.At(85, Escalation.Major, () => fences.ForEach(static fence => fence.Rattle()), () => fences.ForEach(Topple));
        stage.At(100, Escalation.Final, flood.Rise, flood.Spill, Flood.Rising);
        Brookside.Build(stage, reservoir.Transform);

        void Both(Action<Sluice> act) => Array.ForEach([sluices[0], sluices[2]], act);
    }

    /// <summary>Builds fences along every edge but the spillways, so that it takes the current to carry a bruiser over.</summary>
    static Piece[] Fences(Stage stage, float side) =>
    [
        .. Array.ConvertAll<Interval, Piece>([(1.2f, 4), (5, 7.8f), (10.2f, HalfWidth)], span => Fence(stage, side * span.Middle, span.Length)),
        Fence(stage, new(side * (HalfWidth + 0.16f), 0, Edge / 2), -Edge, turn: -90 * side),
    ];

    /// <summary>A fence at the front edge.</summary>
    internal static Piece Fence(Stage stage, float x, float length) => Fence(stage, new(x, 0, Edge - 0.16f), length, turn: 0);

    /// <param name="turn">Degrees about y. The back of the fence is the side on which one falls.</param>
    static Piece Fence(Stage stage, Vector3 at, float length, float turn)
    {
        var fence = stage.Group("Fence", at, new(0, turn, 0));
        var half = length / 2 - 0.1f;
        var plastic = Stuff.Plastic.Dyed(Dyes.Teal);
        foreach (var y in (float[])[0.35f, 0.7f, 1.05f]) fence.Rod("Bar", new(-half, y, 0), new(half, y, 0), 0.06f, plastic);
        fence.Row(3, new(-half, 0, 0), new(half, 0, 0), (foot, _) =>
            fence.Rod("Post", foot - Vector3.UnitY * 0.3f, foot + Vector3.UnitY * 1.15f, 0.09f, plastic.Dyed(Dyes.Coral)));
        return fence.Target(false).Kinematic(40).Sinks(PlungeLevel);
    }

    /// <summary>Topples a fence over the edge. If it were only let go, it would stand on the sill.</summary>
    internal static void Topple(Piece fence)
    {
        fence.Drop();
        if (Stage.HasAuthority) fence.Body.Push(fence.Transform.Forward * -4 + Vector3.UnitY * 2, PushKind.Velocity);
    }

    static void Places(Stage stage)
    {
        stage.Mirror(side =>
        {
            // Most starts are on one level: the stairs lie at both ends, and bruisers on different levels would be far apart.
            stage.Starts(new(side * 1.5f, 0, -1.6f), new(side * 1.5f, 0, 2.4f), new(side * 6.5f, 0, 0.8f), new(side * 1.5f, Crest, 6));
            stage.JumpLink(new(side * 2.2f, Crest, Face + 0.5f), new(side * 2, 0, Face - 1.6f), bothWays: false);
            stage.Toy(Toys.StuddedBrick, at: new(side * 11, side < 0 ? 0 : Crest, side < 0 ? -1.5f : 6.4f), turn: side * 25);
        });
        // By default one base would lie on the crest, and its crew would have to carry every flag up there.
        stage.Bases(new(-9, 0, 0.6f), new(9, 0, 0.6f));
        stage.Hills(new Vector3(0, 0, -0.6f));
        stage.Toy(DamToys.Twig, at: new(-10.2f, Crest, 6.6f), turn: 75);
        stage.Toy(DamToys.PaperBoat, at: new(0.2f, 0, -2.3f), turn: 15);
        stage.Toy(DamToys.SnailShell, at: new(11.2f, 0, -1.8f), turn: -20);
        DamToys.Strew(stage);
    }
}
