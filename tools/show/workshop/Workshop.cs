/*
 * Lays out ten stations in two rows on one bench, with the camera screens behind them, as a stage
 * of its own. Launch registers Recipe under Key and then starts the scene. Recipe makes the
 * surroundings, lets each entry of Stations build itself at its Place, adds the screens, and last
 * picks the shot from the command line.
 */
using KZ.Content;

namespace KZ.Show;

/// <summary>The components of level scripting and the small props, each at a station where a pilot tries it. The player may join in.</summary>
public sealed partial class Workshop : GameScene
{
    const string Key = "Workshop";
    const int Columns = 5;

    /// <summary>
    /// The order counts: an entry's index sets its place and its colour, and one more than the
    /// index is its number for --station.
    /// </summary>
    static readonly (string Sign, Action<Station> Build)[] Stations =
    [
        ("Death trigger, resurrector, power-up", SecondWind), ("List check, activator, shutter", Gate),
        ("Director, jump pad", Director), ("Objectives", Objectives),
        ("Platform, lift, launch pad", Lifts), ("Spawner, arrows, roller, waking", Range),
        ("Fire, security camera", Fire), ("Decoration, sun (F1), picker (T)", Shelf),
        ("Idle lift parts, fading updraught", Idlers), ("Claw machine", ClawMachine),
    ];

    public override string Name => "workshop";
    public override string Shows => "level scripting, props and framing cameras, tried by pilots; --station 1 to 10 goes close, 11 to the screens";
    public override string Stage => Key;

    public override void Build() { }

    protected override void Launch(string stage)
    {
        // Registered before base.Launch, so that the row exists when the stage is started.
        new StageRow(Key, Recipe) { LocalModes = Gamemodes.GameModeEnum.Libre }.Register();
        base.Launch(stage);
    }

    static void Recipe(Stage stage)
    {
        stage.Light(LightPreset.Morning);
        stage.Floor("Bench", x: 24, z: (-10.5f, 11.5f), top: 0, Stuff.Planks);
        stage.KillFloor("Deep", below: -5);
        stage.Starts(Spots.Row(4, new(-3, 0, -9.3f), new(3, 0, -9.3f)));
        stage.VisualOnly(static () => Backdrops.Nursery(floor: -7, clear: 30));
        for (var i = 0; i < Stations.Length; i++) Stations[i].Build(new Station(stage, Place(i), Dyes.InTurn(i), Stations[i].Sign));
        Screens(stage);

        // 7 becomes index 6 and a close shot; 11 or more shows the screens; 0, less, or no
        // readable number gives the whole bench.
        var station = int.TryParse(Given("--station"), out var number) ? number - 1 : -1;
        if (station < 0) FixedShot(new(0, 0, 2.5f), new(0, 29, -35));
        else if (station < Stations.Length) FixedShot(Place(station) + Vector3.UnitY, new(0, 6, -11));
        else FixedShot(new(0, 4, 11), new(0, 4, -26));
    }

    /// <summary>
    /// The integer division picks the row: station 6 is column 1 of row 1, so x is (1 - 2) * 9.4 =
    /// -9.4 and z is 9 - 4 = 5.
    /// </summary>
    static Vector3 Place(int station) => new((station % Columns - (Columns - 1) / 2f) * 9.4f, 0, station / Columns * 9 - 4);

    static void FixedShot(Vector3 at, Vector3 offset)
    {
        var marker = new GameObject("Marker");
        marker.Transform.Position = at;
        var shot = new GameObject("Fixed shot");
        shot.Add<VirtualCamera>(static camera => (camera.Priority, camera.Lens) = (1000, camera.Lens with { FieldOfView = 36 }));
        shot.Add<OffsetFollow>().Offset = offset;
        shot.Add<Composer>();
        shot.Add<CameraTrackingSetter>().cameraTrackingMarker = marker;
    }
}
