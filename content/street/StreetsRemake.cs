using KZ.Content.Music;
using KZ.Core.Loading;
using KZ.Data.Loading;
using KZ.Game.Data;
using KZ.Gamemodes;
using KZ.Networking.Utils;
using KZ.Stages.Street;

namespace KZ.Content;

/// <summary>
/// The stage StreetsRemake: a play-mat town on a table, with traffic in its street, garages and doll's houses behind, and a lorry on the
/// square.
/// </summary>
/// <remarks>The steering of the lorry is relative to the camera, so all cameras look nearly along +z.</remarks>
public static class StreetsRemake
{
    public const string Key = KZCustomMaps.MapaLibre;

    /// <summary>The height of the pavements, and the z of the traffic's lane and of the buildings' middles.</summary>
    public const float Kerb = 0.12f, Lane = -2, Buildings = 10;

    const GameModeEnum Modes =
        GameModeEnum.Melee | GameModeEnum.CrewMelee | GameModeEnum.Waves | GameModeEnum.CaptureTheFlag | GameModeEnum.Libre;

    public static Vector3 Plughole => new(0, 0, -11);

    public static StageRow Row => new(Key, Build)
    {
        ExtraMapName = "Toy Town",
        LocalModes = Modes,
        NetworkModes = Modes,
        ClockSeconds = 300,
        Data = static () => new SceneData { WavesData = SleepingWaves() },
        Sound = new(Tunes.Stroll.In(Tonic.G, tempo: 116).On(Instrument.Kazoo),
            Ambience.Silence.With(Bed.Traffic, 0.6f).With(Bed.Room, 0.4f).With(Sprinkle.Birds, 7)),
        View = new StageView(new(-4.6f, 2.5f, -14.4f), new(1.6f, 0, -1), 40) { Pose = StreetLife },
    };

    static LightPreset LateSun => LightPreset.Afternoon with
    {
        Sun = new(1, 0.88f, 0.64f),
        SunStrength = 2.9f,
        SunElevation = 22,
        SunAzimuth = -72,
        AmbientSky = new(0.42f, 0.53f, 0.82f),
        AmbientSides = new(0.44f, 0.49f, 0.68f),
        Fog = new(0.93f, 0.79f, 0.66f),
        FogDistance = 260,
        Clouds = 0,
        SunDisc = false,
        Vignette = 0.2f,
    };

    /// <summary>Prepares the stage for its pictures: a truck comes, and the garages are open.</summary>
    static void StreetLife()
    {
        TownTraffic.Pose(x: 11.6f);
        foreach (var door in Find.All<KZPuertaGaraje>())
        {
            door.duracion = 0.2f;
            door.Abrir();
        }
    }

    static void Build(Stage stage)
    {
        stage.Light(LateSun)
            .CameraOffsets(new(0, 5, -18), new(-6, 11, -17), new(6, 6, -18))
            // The camera must move back far, and follow as fast as the lorry drives.
            .Framing(static view => (view.m_MaximumDistance, view.m_FrameDamping) = (52, 0.7f));
        stage.KillFloor("Floor", below: -7);
        stage.PlayArea(x: 60, y: (-12, 40), z: 45).NavigationBounds(x: 33, y: (-0.5f, 5), z: (-21, 14));

        TownMat.Build(stage);
        TownGarage[] garages = [new(stage, 0, "Centro"), new(stage, -22, "Oeste"), new(stage, 22, "Este")];
        stage.Mirror(side => DollsHouse.Build(stage, side));
        DollsHouse.MarkInteriors();
        var traffic = TownTraffic.Build(stage);
        var lorry = FlatbedLorry.Build(stage, at: new(11, 0, -12), turn: -50);

        Places(stage);
        TownCameraFocus.Add(stage, lorry);
        Waves(stage, garages);
        stage.At(50, Escalation.Major, TownTraffic.Hoot, () => traffic.intervalo = (4, 7));
        stage.VisualOnly(() => TownScenery.Build(stage));
    }

    static void Places(Stage stage)
    {
        stage.Middle = new Vector3(0, 0, -3);
        stage.Starts(Spots.Ring(8, Plughole, radius: 5, turn: 22.5f) with { Facing = Plughole });
        stage.Bases(new(-DollsHouse.X, Kerb, 9), new(DollsHouse.X, Kerb, 9));
        stage.Hills(new(0, 0, -1), new(-8, 0, -10), new(DollsHouse.X, 0, 1.5f));
        stage.Enemies();

        foreach (var at in (Vector3[])[new(-2.9f, 0, -8.2f), new(2.9f, 0, -13.8f), new(-7.6f, Kerb, 4.6f), new(7.6f, Kerb, 4.6f),
            new(17, 0, -7)])
            stage.Toy(TownToys.Cone, at);
        foreach (var x in (float[])[-7, 6.5f]) stage.Toy(TownToys.Bin, at: new(x, Kerb, -4.5f));
        stage.Toy(TownToys.Bench, at: new(-9, 0, -8), turn: -25);
        stage.Toy(Toys.BeachBall, at: new(-17, 0, -12));
    }

    /// <summary>
    /// The waves of the town. A wave wakes only when somebody comes near, and most garages are out of view, so the announcement names the
    /// right one.
    /// </summary>
    static WavesData SleepingWaves()
    {
        var waves = Enemies.Waves();
        string[] texts = ["WAVES_BEGIN_MIDDLE", "WAVES_BEGIN_LEFT", "WAVES_BEGIN_RIGHT", "WAVES_BEGIN_MIDDLE"];
        foreach (var (wave, text) in waves.levelWaves.Zip(texts)) wave.beginCode = text;
        return waves;
    }

    static void Waves(Stage stage, TownGarage[] garages)
    {
        var director = new GameObject("Rondas").Add<StreetRondasManager>(made =>
        {
            made.zonas = [.. garages.Select(static garage => garage.Zone)];
            made.tiposLuchadorGrande = [1];
            made.teclasDepuracion = Stage.HasDeveloperKeys;
        });
        foreach (var garage in garages) garage.AddAlarm(director);
        stage.HostScript(OpenForBusiness);

        // In other modes the garages are open from the start.
        IEnumerator<Wait> OpenForBusiness()
        {
            if (KZNetUtils.GetCurrentMode() == GameModeEnum.Waves) yield break;
            foreach (var garage in garages)
            {
                yield return 1;
                garage.Zone.garaje!.Abrir();
            }
        }
    }
}
