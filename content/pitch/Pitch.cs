using KZ.Content.Music;
using KZ.Game;
using KZ.Gamemodes;
using static KZ.Networking.Utils.Spawn.KZSpawnPoint;

namespace KZ.Content;

/// <summary>
/// The stage Pitch: a felt football field on the kitchen table, fenced and netted all round, so that only the ball can leave it.
/// </summary>
public static class Pitch
{
    public const string Key = "Pitch";

    /// <summary>The distances from the centre spot to a goal line and to a side, and the size of the cut corners.</summary>
    public const float HalfLength = 10.25f, HalfWidth = 6.5f, CutOff = 2.5f;

    public const float GoalWidth = 4, GoalHeight = 2, GoalDepth = 2;

    internal const float BoardHeight = 1.1f, NetHeight = 4, Thickness = 0.3f;

    /// <summary>The height of the table. The felt lies at height 0, on a board.</summary>
    internal const float TableTop = -0.35f;

    /// <summary>A straight section of the fence, given by the ends of its inner foot. The field lies to its right.</summary>
    internal readonly record struct Stretch(Vector3 From, Vector3 To)
    {
        public float Length => Vector3.Distance(From, To);
        public Vector3 Middle => (From + To) / 2;
        public Vector3 Outward => Vector3.Cross(To - From, Vector3.UnitY) / Length;

        /// <summary>The rotation of a box whose x runs along the fence and whose z points outwards.</summary>
        public Vector3 Angles => new(0, MathF.Atan2(Outward.X, Outward.Z) * Maths.ToDegrees, 0);

        public Vector3 At(float height, float outside = 0) => Middle + Outward * outside + Vector3.UnitY * height;

        /// <summary>Makes a group at the middle of the section, with those axes.</summary>
        public Piece Frame(Stage stage, string name) => stage.Group(name, Middle, Angles).Merged();
    }

    public static StageRow Row => new(Key, Build)
    {
        LocalModes = GameModeEnum.Football,
        NetworkModes = GameModeEnum.Football,
        View = new StageView(new Vector3(-1, 2.8f, -5.2f), new Vector3(5, 0, 2), 44),
        Sound = new(Tunes.Kickoff.In(Tonic.G), Ambience.Kitchen),
    };

    /// <summary>The sections of the fence, from post to post round the far side and then round the near one.</summary>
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

    static void Build(Stage stage)
    {
        stage.Light(LightPreset.Window);
        stage.Block("Board", x: HalfLength + GoalDepth + 1, y: (-1, 0), z: HalfWidth + 1, Stuff.Wood).Target(false).Unseen();
        stage.Block("Table", x: 31, y: (TableTop - 1.2f, TableTop), z: (-16, 20), PitchScenery.TableCloth).Target(false).Shadowless();
        stage.KillFloor("Kitchen floor", below: -7);
        stage.PlayArea(x: 40, y: (-4, 36), z: 30).NavigationBounds(x: HalfLength + GoalDepth + 1, y: (-1, 2), z: HalfWidth + 0.5f);
        foreach (var board in Boards) Fence(stage, board);
        for (var crew = 0; crew < 2; crew++)
        {
            Goal(stage, crew);
            // Both crews have the same formation as seen from their own goal, clear of the places where bots wait.
            foreach (var at in (Vector3[])[new(2.8f, 0, 0), new(4.2f, 0, 4), new(4.2f, 0, -4.4f), new(6.6f, 0, 0)])
                stage.Starts((Spots)(at * SideOf(crew)) with { Crew = crew, Facing = Vector3.Zero });
        }
        stage.AddPoints(SpawnPointTypes.FootballPoint, Vector3.UnitY);
        View(stage);
        stage.VisualOnly(() => PitchScenery.Build(stage));
    }

    /// <summary>Builds a section of the fence. Board and net are flush on the inside, so that there is no ledge to stand on.</summary>
    static void Fence(Stage stage, Stretch board)
    {
        var fence = board.Frame(stage, "Fence");
        // A scrum would pin the ball to a rough board. Along a smooth one it slides on, round the corner and to the front of the goal.
        Wall(fence, "Board", board.Length / 2, (0, BoardHeight), (0, Thickness)).Collider!.Friction = 0;
        Wall(fence, "Net", board.Length / 2, (BoardHeight, NetHeight), (0, Thickness)).Ungrabbable();
        // A section beside a goal must not reach into it.
        Popper(fence, board.Length + (board.Length > CutOff ? 3 : -Thickness), foot: 0);
    }

    static void Goal(Stage stage, int crew)
    {
        const float half = GoalWidth / 2, deep = GoalDepth + Thickness, roof = GoalHeight + Thickness, line = 0.9f;
        var goal = Mouth(crew).Frame(stage, "Goal mouth");
        Wall(goal, "Goal's back", half, (0, GoalHeight), (GoalDepth, deep));
        Wall(goal, "Goal's roof", half + Thickness, (GoalHeight, roof), (0, deep));
        goal.Mirror(side => Wall(goal, "Goal's side", (side * half, side * (half + Thickness)), (0, GoalHeight), (0, deep)));
        Wall(goal, "Net", half, (roof, NetHeight), (0, Thickness)).Ungrabbable();
        Popper(goal, GoalWidth + 2 * HalfWidth, foot: roof);
        goal.Trigger("Goal", half, (0, GoalHeight), (line, GoalDepth)).Add<FootballGoal>().CrewID = crew;
    }

    static void View(Stage stage)
    {
        stage.Middle = new Vector3(0, 0, 1.5f);
        stage.CameraOffsets(new(0, 11, -19), new(0, 17, -13), new(0, 7.5f, -21)).Framing(static framing =>
        {
            framing.m_GroupFramingSize = 1;
            framing.m_MaximumDistance = 46;
            framing.ScreenY = 0.57f;
            // The camera slides along the side and never turns. If it turned towards a scrum, it would lose the other keeper.
            framing.DeadZoneWidth = framing.SoftZoneWidth;
        });
        for (var crew = 0; crew < 2; crew++) GoalInView.Add(Mouth(crew).At(1, 0.4f));
    }

    /// <summary>
    /// Adds the volume outside a section that pops the ball. It begins within the net's thickness, so that no ball comes to rest on top of
    /// the net.
    /// </summary>
    static void Popper(Piece stretch, float length, float foot) =>
        stretch.Trigger("Popper", length / 2, (foot, foot + 14), (Thickness / 2, Thickness / 2 + 8)).Add<FootballPopper>();

    /// <summary>Adds an invisible wall. Nets and panes are drawn for it, which hide no ball.</summary>
    static Piece Wall(Piece stretch, string name, Interval x, Interval y, Interval z) =>
        stretch.Block(name, x, y, z, Stuff.Wood).Target(false).Unseen();
}
