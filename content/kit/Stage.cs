using KZ.Game.PlayArea;
using KZ.Game.Tool;
using KZ.Gamemodes;
using Wire;

namespace KZ.Content;

/// <summary>What a stage's recipe builds on. It says what is its own; managers, camera, play area and paths come without asking.</summary>
public sealed partial class Stage : Site
{
    /// <summary>How far the play area reaches beyond the starts, and the deep to each side.</summary>
    const float PlayAreaMargin = 60, PlayAreaHeadroom = 36, KillFloorReach = 300, KillFloorDepth = 8;

    /// <summary>From the middle's ground to what the camera looks at.</summary>
    static readonly Vector3 AboveMiddle = new(0, 0.6f, 0);

    LightPreset light = LightPreset.Noon;
    Vector3[] cameraOffsets = [new(0, 10, -18), new(17, 9, -7), new(-17, 9, -7)];
    Action<KerfuffleZooGroupComposer>? framing;
    Vector3? middle;
    Piece? carriesMiddle;
    Bounds? playArea;
    float? killFloorTop;

    Stage(string key, GameModeEnum modes) : base(new Workbench(isScene: true))
    {
        (Key, Modes) = (key, modes);
        VisualOnly(() => light.Build());
    }

    public string Key { get; }

    /// <summary>The modes that its row offers.</summary>
    public GameModeEnum Modes { get; }

    /// <summary>Fades what hides a bruiser; a stage with several layers in the way makes them fainter.</summary>
    public KZObjectFader Fader { get; private set; } = null!;

    /// <summary>This machine decides what happens: it is no remote client.</summary>
    public static bool HasAuthority => NetworkServer.active || !NetworkClient.active;

    /// <summary>Whether a stage's own keys for developers work; in the sandbox the same keys are taken.</summary>
    public static bool HasDeveloperKeys => Application.DevelopmentBuild && DebugTools.KZDebugMap.Instance == null;

    /// <summary>The spot on the ground that starts face and the camera keeps in view; between the starts unless set.</summary>
    public Vector3 Middle
    {
        get => middle ?? StartBounds.Centre;
        set => middle = value;
    }

    /// <summary>Runs a stage's recipe inside a scene's, and adds what it has left unsaid.</summary>
    public static void Build(string key, GameModeEnum modes, Action<Stage> recipe)
    {
        var stage = new Stage(key, modes);
        stage.AddManagers();
        recipe(stage);
        stage.FinishPlaces();
        stage.FinishPaths();
        stage.AddView();
        stage.AddAnchors();
        stage.events.Started += () => StageChecks.Run(stage);
        stage.Bench.Finish();
    }

    /// <summary>Builds a play-set in which no match is played: pieces and light, and nothing else.</summary>
    public static void BuildSet(string name, Action<Stage> recipe)
    {
        var set = new Stage(name, default);
        recipe(set);
        set.Bench.Finish();
    }

    /// <summary>Sun, ambient light, sky, fog and grading; noon unless set.</summary>
    public Stage Light(LightPreset light)
    {
        this.light = light;
        return this;
    }

    /// <summary>Seats plush animals who follow the fight.</summary>
    public Stage Onlookers(IEnumerable<Seat> seats, params Animal[] animals)
    {
        VisualOnly(() => Content.Onlookers.Seat(seats, animals));
        return this;
    }

    /// <summary>Where the camera can stand, seen from the middle; the first is the usual one.</summary>
    public Stage CameraOffsets(params Vector3[] offsets)
    {
        cameraOffsets = offsets;
        return this;
    }

    /// <summary>The spot that the camera keeps in view goes where a piece goes: for a stage that wanders off.</summary>
    public Stage MiddleRidesOn(Piece piece)
    {
        carriesMiddle = piece;
        return this;
    }

    /// <summary>Tunes how the camera frames the crowd, for a stage that needs more or less room.</summary>
    public Stage Framing(Action<KerfuffleZooGroupComposer> tune)
    {
        framing += tune;
        return this;
    }

    /// <summary>A kill volume under everything; the tour counts deaths by its name.</summary>
    /// <param name="despawn">Removes the body too.</param>
    public Piece KillFloor(string name, float below, bool despawn = false)
    {
        killFloorTop = Math.Min(below, killFloorTop ?? below);
        var volume = KillVolume(name, KillFloorReach, (below - KillFloorDepth, below), KillFloorReach, despawn);
        if (despawn) volume.Object.Get<Game.KillVolume>()!._deathType = Voriz.Actor.DeathType.Falling;
        else volume.Object.Tag = "Helper (Falling Kill Volume)";
        return volume;
    }

    /// <summary>Who leaves this box dies. Unless set it reaches far round the starts, and down into the deep.</summary>
    public Stage PlayArea(Interval x, Interval y, Interval z)
    {
        playArea = Box(x, y, z);
        return this;
    }

    static Bounds Box(Interval x, Interval y, Interval z) => new(new(x.Middle, y.Middle, z.Middle), new Vector3(x.Length, y.Length, z.Length) / 2);

    void AddManagers()
    {
        new GameObject("Interactions").Add<InteractableObjectManager>();
        StageThings.AddToStage();
        Fader = new GameObject("Fader").Add<KZObjectFader>(static fader => fader.Enabled = !Application.Headless);
        AddEvents();
        StagePaths.FitForEnemies();
        Navigation = StagePaths.Mesh(default, default);
    }

    void AddView()
    {
        var least = StartBounds.Min - new Vector3(PlayAreaMargin);
        var most = StartBounds.Max + new Vector3(PlayAreaMargin, PlayAreaHeadroom, PlayAreaMargin);
        var area = playArea ?? Bounds.Between(least with { Y = killFloorTop - KillFloorDepth / 2 ?? least.Y }, most);
        new GameObject("Air").Add<PlayAreaCube>(air => air._range = area.Extents).Transform.Position = area.Centre;
        var composer = GameCamera.AddView(Middle + AboveMiddle, carriesMiddle?.Transform, cameraOffsets);
        framing?.Invoke(composer);
    }
}
