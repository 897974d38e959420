using KZ.Content.Music;
using KZ.Game;
using KZ.Game.PlayArea;
using KZ.Gamemodes;
using static KZ.Networking.Utils.Spawn.KZSpawnPoint;

namespace KZ.Content;

/// <summary>A felt football field on the kitchen table, fenced and netted all round: only the ball can leave it.</summary>
public static class Pitch
{
    public const string Key = "Pitch";

    /// <summary>From the centre spot to a goal line and to a side, and how much of each corner is cut off.</summary>
    public const float HalfLength = 10.25f, HalfWidth = 6.5f, CutOff = 2.5f;

    public const float GoalWidth = 4, GoalHeight = 2, GoalDepth = 2;

    internal const float BoardHeight = 1.1f, NetHeight = 4, Thickness = 0.3f;

    /// <summary>The felt lies at height 0, on a board that lies on the table.</summary>
    internal const float TableTop = -0.35f;

    internal static readonly Vector3 TableCentre = new(0, TableTop - 0.6f, 2), TableSize = new(62, 1.2f, 36);

    /// <summary>A straight piece of the fence, by the ends of its inner foot; the field lies to its right.</summary>
    internal readonly record struct Stretch(Vector3 From, Vector3 To)
    {
        public float Length => Vector3.Distance(From, To);
        public Vector3 Middle => (From + To) / 2;
        public Vector3 Outward => Vector3.Cross(To - From, Vector3.UnitY) / Length;

        /// <summary>The angles of a box whose x runs along the fence and whose z points out.</summary>
        public Vector3 Angles => new(0, MathF.Atan2(Outward.X, Outward.Z) * Maths.ToDegrees, 0);

        public Vector3 At(float height, float outside = 0) => Middle + Outward * outside + Vector3.UnitY * height;
    }

    public static StageRow Row => new(Key, Build)
    {
        LocalModes = GameModeEnum.Football,
        NetworkModes = GameModeEnum.Football,
        View = new StageView(new Vector3(-1, 2.8f, -5.2f), new Vector3(5, 0, 2), 44),
        Sound = new(Tunes.Galop.In(Tonic.G, tempo: 138).On(Instrument.Kazoo, Instrument.Xylophone), Ambience.Kitchen),
    };

    /// <summary>The boards, from post to post round the far side and then round the near one.</summary>
    internal static IEnumerable<Stretch> Boards
    {
        get
        {
            Vector3[] far =
            [
                new(-HalfLength, 0, GoalWidth / 2), new(-HalfLength, 0, HalfWidth - CutOff), new(CutOff - HalfLength, 0, HalfWidth),
                new(HalfLength - CutOff, 0, HalfWidth), new(HalfLength, 0, HalfWidth - CutOff), new(HalfLength, 0, GoalWidth / 2),
            ];
            return far.Zip(far.Skip(1), static (from, to) => new Stretch(from, to))
                .SelectMany(static board => new[] { board, new Stretch(-board.From, -board.To) });
        }
    }

    /// <summary>The goal line of crew 0 or 1.</summary>
    internal static Stretch Mouth(int crew) =>
        new(new Vector3(HalfLength, 0, GoalWidth / 2) * SideOf(crew), new Vector3(HalfLength, 0, -GoalWidth / 2) * SideOf(crew));

    static float SideOf(int crew) => crew == 0 ? -1 : 1;

    static void Build()
    {
        BuildTable();
        foreach (var board in Boards) BuildFence(board);
        for (var crew = 0; crew < 2; crew++)
        {
            BuildGoal(crew);
            BuildStarts(crew);
        }
        SpawnPoints.One(SpawnPointTypes.FootballPoint, Vector3.UnitY, Vector3.UnitY);
        SpawnPoints.Ring(SpawnPoints.Respawn, 8, default, new Vector2(6, 4), turn: 22.5f);
        StagePaths.Mesh(Vector3.UnitY / 2, new Vector3(2 * (HalfLength + GoalDepth + 1), 3, 2 * HalfWidth + 1));
        BuildView();
        new GameObject("Interactions").Add<InteractableObjectManager>();
        StageThings.AddToStage();
        if (!Application.Headless) PitchScenery.Build();
    }

    static void BuildTable()
    {
        StageBlocks.Solid("Felt", new(0, -0.5f, 0), new(2 * (HalfLength + GoalDepth + 1), 1, 2 * HalfWidth + 2), isTarget: false);
        StageBlocks.Solid("Table", TableCentre, TableSize, isTarget: false);

        var floor = new GameObject("Kitchen floor") { Tag = "Helper (Falling Kill Volume)", Layer = Layers.Find("Kill Volume") };
        floor.Transform.Position = new Vector3(0, -9, 0);
        floor.Add<BoxCollider>(static box => (box.Size, box.Trigger) = (new Vector3(200, 4, 200), true));
        new GameObject("Air").Add<PlayAreaCube>(static area => area._range = new Vector3(40, 20, 30))
            .Transform.Position = new Vector3(0, 16, 0);
    }

    /// <summary>Board and net are flush on the inside, so that nobody finds a ledge to stand on.</summary>
    static void BuildFence(Stretch board)
    {
        Wall("Board", board.At(BoardHeight / 2, Thickness / 2), new(board.Length, BoardHeight, Thickness), board.Angles);
        Net(board, BoardHeight);
        // Beside a goal it must not reach into that.
        Popper(board, 0, longer: board.Length > CutOff ? 3 : -Thickness);
    }

    static void BuildGoal(int crew)
    {
        var mouth = Mouth(crew);
        var along = Maths.Direction(mouth.To - mouth.From) * (GoalWidth + Thickness) / 2;
        var deep = GoalDepth + Thickness;
        Wall("Goal's back", mouth.At(GoalHeight / 2, GoalDepth + Thickness / 2), new(GoalWidth, GoalHeight, Thickness), mouth.Angles);
        Wall("Goal's roof", mouth.At(GoalHeight + Thickness / 2, deep / 2), new(GoalWidth + 2 * Thickness, Thickness, deep), mouth.Angles);
        Wall("Goal's side", mouth.At(GoalHeight / 2, deep / 2) + along, new(Thickness, GoalHeight, deep), mouth.Angles);
        Wall("Goal's side", mouth.At(GoalHeight / 2, deep / 2) - along, new(Thickness, GoalHeight, deep), mouth.Angles);
        Net(mouth, GoalHeight + Thickness);
        Popper(mouth, GoalHeight + Thickness, longer: 2 * HalfWidth);

        const float line = 0.9f;
        Volume("Goal", mouth.At(GoalHeight / 2, (line + GoalDepth) / 2), new(GoalWidth, GoalHeight, GoalDepth - line), mouth.Angles)
            .Add<FootballGoal>().CrewID = crew;
    }

    static void BuildStarts(int crew)
    {
        // Both crews stand alike as seen from their own goal, and clear of the places where bots wait.
        foreach (var (back, aside) in (ReadOnlySpan<(float, float)>)[(2.8f, 0), (4.2f, 4), (4.2f, -4.4f), (6.6f, 0)])
            SpawnPoints.One(SpawnPoints.Start, new Vector3(back, 0, aside) * SideOf(crew), default, crew);
    }

    static void BuildView()
    {
        var framing = GameCamera.AddView(new Vector3(0, 0.6f, 1.5f), new(0, 11, -19), new(0, 17, -13), new(0, 7.5f, -21));
        (framing.m_GroupFramingSize, framing.m_MaximumDistance, framing.ScreenY) = (0.86f, 46, 0.57f);
        // It slides along the side and never turns: turned towards a scrum, it would lose the other keeper.
        framing.DeadZoneWidth = framing.SoftZoneWidth;
        for (var crew = 0; crew < 2; crew++) GoalInView.Add(Mouth(crew).At(1, 0.4f));
    }

    static void Net(Stretch stretch, float foot) =>
        Wall("Net", stretch.At((foot + NetHeight) / 2, Thickness / 2), new(stretch.Length, NetHeight - foot, Thickness), stretch.Angles)
            .Get<InteractableObject>()!.grabModifier = InteractableObject.Grab.Ignore;

    /// <summary>The air outside a stretch. It begins within the net's thickness, so that no ball comes to rest on top of that.</summary>
    /// <param name="longer">By how much it reaches beyond both ends together.</param>
    static void Popper(Stretch stretch, float foot, float longer)
    {
        const float height = 14, depth = 8, gap = Thickness / 2;
        Volume("Popper", stretch.At(foot + height / 2, gap + depth / 2), new(stretch.Length + longer, height, depth), stretch.Angles)
            .Add<FootballPopper>();
    }

    static GameObject Wall(string name, Vector3 centre, Vector3 size, Vector3 angles)
    {
        var wall = StageBlocks.Solid(name, centre, size, isTarget: false);
        wall.Transform.LocalEulerAngles = angles;
        return wall;
    }

    static GameObject Volume(string name, Vector3 centre, Vector3 size, Vector3 angles)
    {
        var volume = new GameObject(name);
        volume.Transform.SetPose(centre, Maths.FromEuler(angles));
        volume.Add<BoxCollider>(box => (box.Size, box.Trigger) = (size, true));
        return volume;
    }
}
