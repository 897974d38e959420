using KZ.Content.Music;
using KZ.Gamemodes;
using KZ.Networking.Utils;

namespace KZ.Content;

/// <summary>
/// The stage Subway: a station of books under the bed, by the light of a torch. Electric trains shoot out of two cardboard tubes.
/// </summary>
/// <remarks>The camera looks along +z, towards the tubes. A floorboard is missing at the near end.</remarks>
public static class Subway
{
    public const string Key = "Subway";

    /// <summary>The height of the floor with the tracks; the platforms are at 0.</summary>
    public const float Floor = -1.1f;

    /// <summary>Places along z: the end of the floor, the ends of the platforms, and the start of the tubes.</summary>
    public const float Brink = -10.4f, End = 8, Portal = 11;

    /// <summary>Places along x: the edge of the island, both edges of a side platform, and the start of the dust.</summary>
    public const float Island = 2.5f, Kerb = 5.5f, Back = 9.5f, Drifts = 13;

    /// <summary>The seconds before the first train, so that a round begins with a fight.</summary>
    const float FirstTrain = 17;

    const GameModeEnum Modes = GameModeEnum.Melee | GameModeEnum.CrewMelee | GameModeEnum.KingOfTheHill | GameModeEnum.CaptureTheFlag;

    public static StageRow Row => new(Key, Build)
    {
        LocalModes = Modes,
        NetworkModes = Modes,
        Sound = new(Tunes.Tiptoe.In(Tonic.A, tempo: 104).On(Instrument.ToyPiano, Instrument.Tuba),
            Ambience.Silence.With(Bed.Room, 0.6f).With(Bed.Hum, 0.25f).With(Sprinkle.Creaks, 4, 0.7f)),
        View = new StageView(new Vector3(-4.5f, 4.2f, -15), new Vector3(0.4f, 0, -3), 38) { Pose = static () => TrainLine.Pose(z: 5.4f) },
    };

    static LightPreset Torchlight => LightPreset.Torch with
    {
        Beam = 1.7f,
        BeamPlace = new(-13, 21, -21),
        BeamTarget = new(0, 0, 1),
        AmbientSky = new(0.33f, 0.35f, 0.52f),
        AmbientSides = new(0.33f, 0.33f, 0.48f),
        SunStrength = 0.3f,
    };

    static void Build(Stage stage)
    {
        stage.Light(Torchlight).CameraOffsets(new(0, 7.5f, -19), new(11, 8.5f, -15), new(-11, 8.5f, -15));
        stage.Framing(static view => view.m_MaximumDistance = 32);
        stage.Middle = new Vector3(0, 0, -0.5f);
        BookStation.Build(stage);
        TrainLine[] lines = [new(stage, side: -1, Dyes.Cherry), new(stage, side: 1, Dyes.Slate)];
        stage.Trigger("Terminus", x: 8, y: 4, z: (-64, -60)).With<TrainDespawnZone>();
        Places(stage);
        LeftBehind.Build(stage);

        foreach (var line in lines) line.Spawner.SpawnStarter = false;
        stage.HostScript(OpenTheLeftLine);
        stage.At(20, Escalation.Minor, warn: null, () => lines[1].Spawner.SpawnStarter = true);
        VacuumCleaner.Build(stage);
        UnderTheBed.Build(stage);

        IEnumerator<Wait> OpenTheLeftLine()
        {
            yield return FirstTrain;
            lines[0].Spawner.SpawnStarter = true;
        }
    }

    /// <summary>
    /// Closes a climb in the game of flags, since nobody can climb with a flag in their hands. Paths then use the bridge and the bookmarks.
    /// </summary>
    internal static NavLink Shortcut(Stage stage, NavLink link)
    {
        stage.HostScript(Close);
        return link;

        IEnumerator<Wait> Close()
        {
            if (KZNetUtils.GetCurrentMode() == GameModeEnum.CaptureTheFlag) link.Remove();
            yield break;
        }
    }

    static void Places(Stage stage)
    {
        stage.Mirror(side =>
        {
            var middle = side * (Kerb + Back) / 2;
            stage.Starts(Spots.Row(2, new(side, 0, -4.6f), new(side, 0, -1)) with { Facing = new(0, 0, -2.8f) },
                Spots.Row(2, new(middle, 0, -4.6f), new(middle, 0, -1)) with { Facing = new(middle * 0.8f, 0, -2.8f) });
            stage.Bases(new Spots(middle, 0, -2.8f));
            stage.Toy(Battery, at: new(side * 6.6f, 0, 2.5f), turn: side * 25);
            stage.KillVolume("Dust", x: (side * (Drifts + 1), side * 40), y: (Floor, 20), z: 40, despawn: true);
        });
        stage.AddPoints(SpawnPoints.FirstHill | SpawnPoints.NextHill, new Spots(0, 0, -3), new Spots(0, BookStation.Bridge, 6.5f));
        stage.Toy(Toys.Eraser, at: new(0, 0, -6.6f), turn: 15);

        // The volume is so far away that it spares bruisers who stand at the edge or hang from it.
        stage.KillVolume("Tunnel", x: Drifts + 1, y: (-6, 20), z: (-70, Brink - 1.6f));
        stage.KillVolume("Tunnel", x: Drifts + 1, y: (Floor, 20), z: (Portal + 1.5f, 40), despawn: true);
        stage.KillFloor("Tunnel", below: -4);
        stage.NavigationBounds(x: Drifts, y: (Floor - 0.5f, BookStation.Bridge + 2), z: (Brink - 0.5f, Portal));
    }

    static GameObject Battery() => Piece.Make("Battery", static cell =>
    {
        cell.Cylinder("Can", new(0, -0.45f, 0), 0.22f, 0.9f,
            Stuff.Tin.Dyed(Dyes.Teal).Printed(Print.Stripes(Dyes.Butter, 0.14f, slant: 90)));
        cell.Cylinder("Pole", new(0, 0.45f, 0), 0.09f, 0.08f, Stuff.Steel).Scenery();
        cell.Toy(14);
    });
}
