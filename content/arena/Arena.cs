using KZ.Content.Music;
using KZ.Game.PlayArea;
using KZ.Gamemodes;

namespace KZ.Content;

/// <summary>A small floating stage to brawl on: steps, a wall to climb, things to throw, and edges to fall off.</summary>
public static class Arena
{
    public const string Key = "Arena";

    internal const float Width = 16, Depth = 12;

    const GameModeEnum Modes = GameModeEnum.Melee | GameModeEnum.Waves | GameModeEnum.CrewMelee | GameModeEnum.Libre | KZExtraModes.Modes;

    /// <summary>Steps lead up to a ledge, and from there a wall to climb bars the way to the top.</summary>
    internal static ReadOnlySpan<StageBlock> Blocks => new StageBlock[]
    {
        new("Step", new(-6.1f, 0, 4.1f), new(0.75f, 0.3f, 2.6f)),
        new("Step", new(-5.4f, 0, 4.1f), new(0.75f, 0.6f, 2.6f)),
        new("Step", new(-4.7f, 0, 4.1f), new(0.75f, 0.9f, 2.6f)),
        new("Ledge", new(-2.5f, 0, 4.1f), new(3.8f, 1.2f, 2.8f)),
        new("Tower", new(1.6f, 0, 4.3f), new(4.4f, 2.3f, 2.4f)),
        new("Post", new(6.9f, 0, -4.9f), new(0.7f, 0.9f, 0.7f)),
        new("Post", new(-6.9f, 0, -4.9f), new(0.7f, 0.9f, 0.7f)),
    };

    public static StageRow Row => new(Key, Build)
    {
        LocalModes = Modes,
        NetworkModes = Modes,
        View = new StageView(new Vector3(10.5f, 2.8f, -12), new Vector3(6.7f, 0, -1)),
        Sound = new(Tunes.Stroll, Ambience.Sky),
    };

    /// <summary>The stage with its light, camera and players' places.</summary>
    public static void Build()
    {
        BuildStage();
        BuildToys();
        BuildStarts();
        BuildPaths();
        // Nobody sees the scenery of a headless host.
        if (!Application.Headless) ArenaScenery.Build();
        BuildView();
        new GameObject("Interactions").Add<InteractableObjectManager>();
        StageThings.AddToStage();
    }

    /// <summary>The fixed parts and the deep below.</summary>
    public static void BuildStage()
    {
        StageBlocks.Floor("Slab", default, Width, Depth);
        StageBlocks.Solid("Keel", new(0, -1.9f, 0), new(Width - 3, 1.5f, Depth - 3), isTarget: false);

        foreach (var (name, foot, size) in Blocks) StageBlocks.Solid(name, foot + new Vector3(0, size.Y / 2, 0), size);

        var deep = new GameObject("Deep") { Tag = "Helper (Falling Kill Volume)", Layer = Layers.Find("Kill Volume") };
        deep.Transform.Position = new Vector3(0, -9, 0);
        deep.Add<BoxCollider>(box => (box.Size, box.Trigger) = (new Vector3(200, 4, 200), true));

        // Who sinks into the clouds is gone; the picture need not follow.
        var air = new GameObject("Air");
        air.Transform.Position = new Vector3(0, 16, 0);
        air.Add<PlayAreaCube>(area => area._range = new Vector3(60, 20.5f, 60));
    }

    static void BuildToys()
    {
        Crate(new(5.6f, 0.3f, 2.6f));
        Crate(new(6.3f, 0.3f, 2.9f));
        Crate(new(5.95f, 0.9f, 2.75f));
        Crate(new(-6.4f, 0.3f, -1.5f));
        Crate(new(3.2f, 2.6f, 4.4f));
        Ball(new(-3, 0.35f, 0.8f), 0.34f);
        Ball(new(6, 0.35f, -3.2f), 0.34f);
        Ball(new(-2.4f, 1.5f, 4.3f), 0.28f);
    }

    static void BuildStarts()
    {
        var middle = new Vector3(0, 0, -1.3f);
        // Bases for flags are laid on these places, which are therefore over 2 m apart: respawns share them, in points of their own.
        SpawnPoints.Ring(SpawnPoints.Start, 8, middle, new Vector2(4.6f, 2.9f), turn: 22.5f);
        SpawnPoints.Ring(SpawnPoints.Respawn, 8, middle, new Vector2(4.6f, 2.9f), turn: 22.5f);
        foreach (var place in (ReadOnlySpan<Vector3>)[new(1.4f, 2.3f, 4.2f), new(-3.5f, 1.2f, 4.1f), new(-6.3f, 0, 0.6f), new(6.3f, 0, -0.6f)])
            SpawnPoints.One(SpawnPoints.Enemy, place, middle);
        SpawnPoints.One(SpawnPoints.FirstHill, middle, middle + Vector3.UnitZ);
        foreach (var side in (ReadOnlySpan<float>)[-3.5f, 3.5f]) SpawnPoints.One(SpawnPoints.NextHill, middle + side * Vector3.UnitX, middle);
    }

    static void BuildPaths()
    {
        var mesh = StagePaths.Mesh(new Vector3(0, 2, 0), new Vector3(Width + 1, 5, Depth + 1));
        // A climb takes far longer than its length tells.
        const float climb = 2;
        mesh.Link(new(-2.5f, 0, 2.2f), new(-2.5f, 1.2f, 3.3f), climb);
        mesh.Link(new(-1.1f, 1.2f, 4.3f), new(0, 2.3f, 4.3f), climb);
        mesh.Link(new(0.6f, 0, 2.6f), new(0.6f, 2.3f, 3.7f), climb);
        mesh.Link(new(2.4f, 0, 2.6f), new(2.4f, 2.3f, 3.7f), climb);
        StagePaths.FitForEnemies();
    }

    static void BuildView()
    {
        GameCamera.AddView(new Vector3(0, 0.6f, -0.5f), new Vector3(0, 10, -18), new Vector3(17, 9, -7), new Vector3(-17, 9, -7));
    }

    static void Crate(Vector3 centre) => Toys.Crate().Transform.Position = centre;

    static void Ball(Vector3 centre, float radius) => Toys.Ball(radius).Transform.Position = centre;
}
