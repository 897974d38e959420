using KZ.Game.PlayArea;
using KZ.Game.Tool;
using KZ.Gamemodes;
using Skein.Contexts;
using Wire;

namespace KZ.Content;

/// <summary>
/// Builds one stage: its recipe adds pieces, starts and events here. Managers, camera, play area and navigation mesh come by themselves.
/// </summary>
public sealed partial class Stage : Site
{
    /// <summary>Metres by which the default play area exceeds the starts, and the half width and the depth of a kill floor.</summary>
    const float PlayAreaMargin = 60, PlayAreaHeadroom = 36, KillFloorReach = 300, KillFloorDepth = 8;

    /// <summary>The offset from <see cref="Middle"/> to the point that the camera looks at.</summary>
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
        Key = key;
        Modes = modes;
        VisualOnly(() => light.Build());
    }

    public string Key { get; }

    /// <summary>The modes that the stage's row offers.</summary>
    public GameModeEnum Modes { get; }

    /// <summary>
    /// Makes whatever hides a bruiser from the camera see-through. A stage where several such things overlap lowers its alpha.
    /// </summary>
    public KZObjectFader Fader { get; private set; } = null!;

    /// <summary>Whether this machine decides what happens: as the server, or offline. False on a remote client.</summary>
    public static bool HasAuthority => NetworkServer.active || !NetworkClient.active;

    /// <summary>Whether the stage's own developer keys work. The sandbox needs the same keys for itself.</summary>
    public static bool HasDeveloperKeys => Application.DevelopmentBuild && DebugTools.KZDebugMap.Instance == null;

    /// <summary>The spot on the ground that starts face and the camera keeps in view. The default is the middle of the starts.</summary>
    public Vector3 Middle
    {
        get => middle ?? StartBounds.Centre;
        set => middle = value;
    }

    /// <summary>Runs a stage's recipe while its scene is built, and adds what every stage needs.</summary>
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

    /// <summary>Builds a scene in which no match is played, such as the menu's: pieces and light only.</summary>
    public static void BuildSet(string name, Action<Stage> recipe)
    {
        var set = new Stage(name, default);
        recipe(set);
        set.Bench.Finish();
    }

    /// <summary>Sets sun, ambient light, sky, fog and colour grading. The default is noon.</summary>
    public Stage Light(LightPreset light)
    {
        this.light = light;
        return this;
    }

    /// <summary>Seats plush animals that watch the fight.</summary>
    public Stage Onlookers(IEnumerable<Seat> seats, params Animal[] animals)
    {
        VisualOnly(() => Content.Onlookers.Seat(seats, animals));
        return this;
    }

    /// <summary>Sets the places of the camera, as offsets from <see cref="Middle"/>. The first is the usual one.</summary>
    public Stage CameraOffsets(params Vector3[] offsets)
    {
        cameraOffsets = offsets;
        return this;
    }

    /// <summary>Lets the spot that the camera keeps in view move with a piece, for a stage that travels.</summary>
    public Stage MiddleRidesOn(Piece piece)
    {
        carriesMiddle = piece;
        return this;
    }

    /// <summary>Tunes how the camera frames the bruisers, for a stage that needs more or less room.</summary>
    public Stage Framing(Action<KerfuffleZooGroupComposer> tune)
    {
        framing += tune;
        return this;
    }

    /// <summary>Adds a kill volume below the whole stage. The tour counts deaths by its name.</summary>
    /// <param name="despawn">Whether the body is removed too.</param>
    public Piece KillFloor(string name, float below, bool despawn = false)
    {
        killFloorTop = Math.Min(below, killFloorTop ?? below);
        var volume = KillVolume(name, KillFloorReach, (below - KillFloorDepth, below), KillFloorReach, despawn);
        if (despawn) volume.Object.Get<Game.KillVolume>()!._deathType = Voriz.Actor.DeathType.Falling;
        else volume.Object.Tag = "Helper (Falling Kill Volume)";
        return volume;
    }

    /// <summary>Sets the box outside which bruisers die. The default reaches far round the starts, and down into the kill floor.</summary>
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
        StagePaths.AddEnemySkills();
        Navigation = StagePaths.FixedMesh(default, default);
    }

    void AddView()
    {
        var least = StartBounds.Min - new Vector3(PlayAreaMargin);
        var most = StartBounds.Max + new Vector3(PlayAreaMargin, PlayAreaHeadroom, PlayAreaMargin);
        var area = playArea ?? Bounds.Between(least with { Y = killFloorTop - KillFloorDepth / 2 ?? least.Y }, most);
        new GameObject("Air").Add<PlayAreaCube>(air => air._range = area.Extents).Transform.Position = area.Centre;
        var composer = GameCamera.AddView(Middle + AboveMiddle, carriesMiddle?.Transform, cameraOffsets);
        framing?.Invoke(composer);
        // Between machines the camera follows only its own players, who would not see their rivals.
        if (!NetMemberContext.LocalHostedGame && GameModes.Current.NeedsRivals) LivingInView.Add(StartBounds);
    }
}
