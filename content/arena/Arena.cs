using KZ.Content.Music;
using KZ.Gamemodes;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>A tower of building blocks above the clouds: steps, a wall to climb, things to throw, and edges to fall off.</summary>
public static class Arena
{
    public const string Key = "Arena";

    /// <summary>The kerb stays below the hips of a bruiser who stands before it.</summary>
    internal const float KerbHeight = 0.5f;

    const GameModeEnum Modes = GameModeEnum.Melee | GameModeEnum.Waves | GameModeEnum.CrewMelee
        | GameModeEnum.KingOfTheHill | GameModeEnum.CaptureTheFlag | GameModeEnum.BigFight;

    public static StageRow Row => new(Key, Build)
    {
        LocalModes = Modes,
        NetworkModes = Modes,
        Sound = new(Tunes.Stroll, Ambience.Sky),
        View = new StageView(new Vector3(8.6f, 3.2f, -12.5f), new Vector3(6.7f, 0, -1)),
    };

    static void Build(Stage stage)
    {
        stage.Light(LightPreset.Noon);
        stage.Floor("Slab", x: 8, z: 6, top: 0, Stuff.Planks);
        stage.Block("Keel", x: 6.5f, y: (-2.65f, -1.15f), z: 4.5f, Stuff.Wood.Dyed(Cream)).Target(false);
        stage.KillFloor("Deep", below: -7);
        // Below this height a bruiser is hidden by the clouds and out of play, so the camera need not follow.
        stage.PlayArea(x: 60, y: (-4.5f, 36.5f), z: 60);

        Kerb(stage);
        Blocks(stage);
        Playthings(stage);
        Places(stage);
        stage.VisualOnly(() => ArenaScenery.Build(stage));
    }

    /// <summary>
    /// Builds a kerb that keeps bruisers from stumbling over the edge. They must be thrown, and may still catch hold of it.
    /// </summary>
    static void Kerb(Stage stage)
    {
        stage.Mirror(side => stage.Block("Kerb", x: 8, y: (0, KerbHeight), z: (side * 5.52f, side * 6), Stuff.Wood).Unseen());
        stage.Mirror(side => stage.Block("Kerb", x: (side * 7.52f, side * 8), y: (0, KerbHeight), z: 5.52f, Stuff.Wood).Unseen());
    }

    /// <summary>Builds the blocks: steps lead up to a ledge, and from there a wall to climb bars the way to the top.</summary>
    static void Blocks(Stage stage)
    {
        stage.Stairs("Steps", from: new(-6.5f, 0, 4.1f), to: new(-4.4f, 0.9f, 4.1f), width: 2.6f, Stuff.Wood.Dyed(Apricot));
        Stuff starred = Stuff.Wood.Dyed(Sage).Printed(ArenaScenery.Stars), asleep = Stuff.Wood.Dyed(Slate).Printed(ArenaScenery.Sleeper);
        Lidded(stage.Block("Ledge", foot: new(-2.5f, 0, 4.1f), size: new(3.8f, 1.2f, 2.8f), starred));
        Lidded(stage.Block("Tower", foot: new(1.6f, 0, 4.3f), size: new(4.4f, 2.3f, 2.4f), asleep));
        stage.Mirror(side => Lidded(stage.Block("Post", new(side * 7.15f, 0, -5.15f), size: new(0.7f, 0.9f, 0.7f), Stuff.Wood.Dyed(Rose))));

        stage.ClimbLink(new(-2.5f, 0, 2.2f), new(-2.5f, 1.2f, 3.3f));
        stage.ClimbLink(new(-1.1f, 1.2f, 4.3f), new(0, 2.3f, 4.3f));
        stage.Mirror(side => stage.ClimbLink(new(1.5f + side * 0.9f, 0, 2.6f), new(1.5f + side * 0.9f, 2.3f, 3.7f)));
    }

    /// <summary>Puts a pale lid on a block, which marks every place where one can stand up there.</summary>
    static void Lidded(Piece block)
    {
        var half = block.Bounds.Extents + new Vector3(0.012f);
        block.Block("Lid", half.X, (half.Y - 0.24f, half.Y), half.Z, Stuff.Wood.Dyed(Cream)).Scenery();
    }

    static void Playthings(Stage stage)
    {
        Vector3[] crates = [new(5.6f, 0, 2.6f), new(6.3f, 0, 2.9f), new(5.95f, 0.61f, 2.75f), new(-6.4f, 0, -1.5f), new(3.2f, 2.3f, 4.4f)];
        foreach (var at in crates) stage.Toy(Toys.Crate, at);
        stage.Toy(static () => Toys.Ball(), at: new(-3, 0, 0.8f));
        stage.Toy(static () => Toys.Ball(), at: new(6, 0, -3.2f));
        stage.Toy(static () => Toys.Ball(0.28f), at: new(-2.4f, 1.2f, 4.3f));
    }

    static void Places(Stage stage)
    {
        stage.Middle = new Vector3(0, 0, -0.5f);
        var rug = new Vector3(0, 0, -1.3f);
        stage.Starts(Spots.Ring(8, rug, radius: 4.6f, radiusZ: 2.9f, turn: 22.5f) with { Facing = rug });
        stage.Enemies(new(1.4f, 2.3f, 4.2f), new(-3.5f, 1.2f, 4.1f), new(-6.3f, 0, 0.6f), new(6.3f, 0, -0.6f));
        // Each of eight bruisers in a room has a base of its own. A flag right next to its thief's base would be home in a step.
        stage.Bases(Spots.Row(4, new(-5.4f, 0, -3.6f), new(5.4f, 0, -3.6f)), Spots.Row(4, new(-5.4f, 0, 0.9f), new(5.4f, 0, 0.9f)));
        stage.Flags(Spots.Row(2, new(-0.1f, 2.3f, 3.7f), new(3, 2.3f, 3.7f)));
        stage.Hills(rug, rug - 3.5f * Vector3.UnitX, rug + 3.5f * Vector3.UnitX);
    }
}
