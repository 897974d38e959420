using KZ.Achievements;
using KZ.Content.Music;
using KZ.Game.Objective;
using KZ.Gamemodes;
using KZ.Networking.Objects;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>
/// The stage Billboard: a cereal box on drinking straws, high over a cardboard town. Its walkways hang on yarn, and give way one by one.
/// </summary>
public static class Billboard
{
    public const string Key = "Billboard";

    /// <summary>The heights of the walkways and decks, of the box's lid, and of the town's streets.</summary>
    public const float Level = 6, Lid = 9.2f, Ground = -3;

    /// <summary>The distance of a fence from the edge, which leaves a ledge for the hands of whoever hangs there.</summary>
    internal const float RailInset = 0.13f;

    const GameModeEnum Modes = GameModeEnum.Melee | GameModeEnum.CrewMelee | GameModeEnum.KingOfTheHill;
    const float FinalStep = 8, RailHeight = 0.9f;

    static Stuff Railing => Stuff.Plastic.Dyed(Navy);

    public static StageRow Row => new(Key, Build)
    {
        LocalModes = Modes,
        NetworkModes = Modes,
        Sound = new(Tunes.Jingle.In(Tonic.BFlat), Ambience.Town),
        View = new StageView(new Vector3(-6.5f, 15.2f, -22.5f), new Vector3(-0.4f, Lid, 0)),
    };

    /// <summary>Evening light: the sun is on the poster, and the town lies in a violet mist.</summary>
    static LightPreset Evening => LightPreset.Dusk with
    {
        Sun = new(1, 0.87f, 0.73f),
        SunAzimuth = -38,
        SunElevation = 40,
        SunStrength = 2.1f,
        AmbientSky = new(0.50f, 0.55f, 0.76f),
        AmbientSides = new(0.50f, 0.50f, 0.66f),
        Fog = new(0.33f, 0.35f, 0.60f),
        FogDistance = 100,
        MistTop = 4.5f,
        MistDepth = 13,
    };

    static void Build(Stage stage)
    {
        stage.SharesNight();
        stage.Light(Evening).CameraOffsets(new(0, 8, -17), new(14, 8, -10), new(0, 8, 17), new(-14, 8, -10));
        stage.KillFloor("Street", below: 1);
        stage.Block("Pavement", x: 40, y: (Ground - 2, Ground), z: 40, Stuff.Cardboard).Target(false).Unseen();
        stage.PlayArea(x: 40, y: (0, 40), z: 40).NavigationBounds(x: 9, y: (Level - 1, Lid + 2), z: 4.5f);
        stage.Fader.alphaOculto = 0.04f;

        var box = new CerealBox(stage);
        var walkways = stage.Mirror(side => Enumerable.Range(-2, 5).Select(number => new Walkway(stage, side, number)).ToArray());
        var decks = stage.Mirror(side => Deck(stage, side));
        var withDecks = WaysUp.Build(stage, decks[0], decks[1]);
        Legs(stage);
        Places(stage, walkways, decks, box);
        Playthings(stage);
        Flock(stage);
        Events(stage, [.. walkways[0], .. walkways[1]], [.. decks, .. withDecks], box);
        Achievements(stage, [.. walkways[0], .. walkways[1]]);
        stage.VisualOnly(() => BillboardLamps.Build(stage));
        stage.VisualOnly(() => CardboardTown.Build(stage));
    }

    static Vector3 PoleTop(float side) => new(side * 11.5f, 11, 2.5f);

    /// <summary>A striped drinking straw.</summary>
    internal static Stuff Straw(Colour stripe) => Stuff.Plastic.Dyed(White).Printed(Print.Stripes(stripe, 0.22f, slant: 55));

    /// <summary>
    /// Adds two bars along a line on a floor. The lower one stops bruisers who are knocked out, but lets the hill's rim through.
    /// </summary>
    internal static void Fence(Piece floor, params Vector3[] along)
    {
        const float ground = Site.EdgeHeight / 2, low = ground + 0.33f, high = ground + RailHeight;
        foreach (var (start, end) in along.Zip(along.Skip(1)))
            foreach (var height in (float[])[low, high])
                floor.Rod("Bar", start with { Y = height }, end with { Y = height }, 0.03f, Railing).Target(false);
        foreach (var post in along)
        {
            floor.Rod("Post", post with { Y = low }, post with { Y = high }, 0.035f, Railing).Target(false);
            floor.Rod("Foot", post with { Y = ground - 0.1f }, post with { Y = low }, 0.035f, Railing).Scenery();
        }
    }

    /// <summary>Builds a deck: a sardine tin with a rail round its outer sides.</summary>
    static Piece Deck(Stage stage, float side)
    {
        var tin = Stuff.Tin.Dyed(Frost).Printed(Print.Border(Teal, 0.09f, 0.2f));
        var deck = stage.Floor("Deck", x: (side * 5.02f, side * 8), z: 3.4f, top: Level, tin,
            sills: Edge.Front | Edge.Back | (side < 0 ? Edge.Left : Edge.Right));
        float inner = side * -1.35f, outer = side * (1.49f - RailInset), edge = 3.4f - RailInset;
        Fence(deck, new(inner, 0, -edge), new(outer, 0, -edge), new(outer, 0, edge), new(inner, 0, edge));
        return deck.Kinematic(mass: 900);
    }

    static void Legs(Stage stage) => stage.Mirror(side =>
    {
        stage.Rod("Leg", new(side * 1.5f, Ground, 0), new(side * 1.5f, Level - 0.2f, 0), 0.24f, Straw(Coral)).Ungrabbable();
        stage.Rod("Leg", new(side * 5, Ground, 0), new(side * 4.3f, Level - 0.2f, 0), 0.24f, Straw(Coral)).Ungrabbable();
        stage.Rod("Brace", new(side * 4.9f, Ground + 1, 0.3f), new(side * 1.5f, 4, 0.3f), 0.14f, Straw(Slate)).Scenery();
        stage.Rod("Brace", new(side * 1.5f, Ground + 1, -0.3f), new(side * 4.4f, 4, -0.3f), 0.14f, Straw(Slate)).Scenery();
        foreach (var x in (float[])[1.5f, 5])
            stage.Egg("Putty", new(side * x, Ground + 0.2f, 0), new(0.9f, 0.7f, 0.9f), Stuff.Dough.Dyed(Sky)).Scenery();
    });

    /// <summary>Adds the gulls. They circle outside the stays, and come to their poles from above.</summary>
    static void Flock(Stage stage)
    {
        const float air = Level + 3, high = Lid + 3;
        var flight = stage.Mirror<Vector3[]>(side =>
        [
            new(side * 3, air, -4.6f), new(side * 7.3f, air, -4.6f), new(side * 3, air, 4.6f), new(side * 7.3f, air, 4.6f),
            new(side * 3, high, 0), new(side * 8.6f, high, 0.6f),
        ]);
        Gulls.MoveIn(stage, [.. flight[0], .. flight[1]], [.. Perches(stage, -1), .. Perches(stage, 1)],
            Spots.Ring(4, new(0, air - 0.5f, 0), 11, 6.8f).Points, Bounds.Between(new(-14, Level - 2, -9), new(14, 30, 9)));
    }

    /// <summary>Builds a telegraph pole and returns its three perches for gulls, which nobody can reach.</summary>
    static IEnumerable<Vector3> Perches(Stage stage, float side)
    {
        var top = PoleTop(side);
        stage.Rod("Pole", top with { Y = Ground }, top - Vector3.UnitY * 0.3f, 0.16f, Stuff.Wood.Dyed(Cocoa)).Scenery();
        return Gulls.Roost(stage, top, 3);
    }

    static void Places(Stage stage, Walkway[][] walkways, Piece[] decks, CerealBox box)
    {
        stage.Middle = new Vector3(0, Level + 0.4f, 0);
        foreach (var walkway in walkways)
            stage.Starts(walkway[0].Floor.Spot(0.4f), walkway[2].Floor.Spot(-0.6f), walkway[4].Floor.Spot(-0.4f));
        stage.Starts(decks[0].Spot(-0.3f, 2.3f), decks[1].Spot(0.3f, 2.3f));
        // The hill's place on the walkway lies between two stays.
        stage.AddPoints(SpawnPoints.FirstHill | SpawnPoints.NextHill,
            box.Flaps[2].Spot(), decks[0].Spot(0.2f, -2.35f), decks[1].Spot(-0.2f, -2.35f), walkways[0][3].Floor.Spot(-0.8f));
    }

    static void Playthings(Stage stage)
    {
        Vector3[] rings = [new(-3.2f, Lid, 0.2f), new(3.6f, Lid, -0.2f), new(2, Level, 1.6f), new(7.2f, Level, 1)];
        GameObject[] cereal = [.. rings.Select((at, i) => stage.Toy(() => PasteToys.CerealRing(i), at))];
        // Some matches lack the paste, others some of the cereal.
        stage.AnyOf(keep: 2, cereal[..2], cereal[2..],
            [stage.Toy(PasteToys.Bucket, at: new(-2.4f, Level, -1.5f)), stage.Toy(PasteToys.Brush, at: new(-1.2f, Level, -1.45f), turn: 12)]);
    }

    static void Events(Stage stage, Walkway[] walkways, Piece[] ends, CerealBox box)
    {
        stage.OneByOne(percent: (20, 35), Escalation.Minor, box.LoosePanels, box.Loosen, box.Peel);
        // Only minor events happen in every mode.
        stage.OneByOne(percent: (40, 90), Escalation.Minor, walkways, static walkway => walkway.Fray(),
            static walkway => walkway.Stay.Break(),
            shuffled: true);
        stage.At(100, Escalation.Final, () => Array.ForEach(ends, static end => end.Rattle()), () => Array.ForEach(ends, WaysUp.Drop));
        // The flaps fold from both ends inwards. The first turn belongs to the decks, so it has no flap.
        Piece?[] flaps = [null, box.Flaps[0], box.Flaps[4], box.Flaps[1], box.Flaps[3], box.Flaps[2]];
        stage.InTurn(100, Escalation.Final, every: FinalStep, flaps, static flap => flap?.Rattle(), flap =>
        {
            if (flap is not null) box.FoldIn(flap);
        });
    }

    static void Achievements(Stage stage, Walkway[] walkways)
    {
        var cuts = Array.ConvertAll(walkways, static walkway => walkway.Stay.GameObject.Add<JointBreakDetect>());
        stage.Group("Loose ends").Add<AchievementBreakDetector>(detector =>
        {
            detector.RelatedAchievementName = "ACHIEVEMENT_LOOSE_ENDS";
            detector.GroupCompletionsRequired = 1;
            detector.ReferencedBreakDetectGroups = [new() { BreaksRequired = 3, ReferencedBreakDectections = cuts }];
        });

        ObjectivePart[] legs =
        [
            stage.Trigger("Left deck", x: (-8, -5.5f), y: (Level, Level + 1.5f), z: 3.4f).Add<ObjectivePartTrigger>(),
            stage.Trigger("Lid", x: 5, y: (Lid + 0.3f, Lid + 1.5f), z: 0.8f).Add<ObjectivePartTrigger>(),
            stage.Trigger("Right deck", x: (5.5f, 8), y: (Level, Level + 1.5f), z: 3.4f).Add<ObjectivePartTrigger>(),
        ];
        stage.Group("Grand tour").Add<OnceEach>(tour =>
        {
            tour._active = true;
            tour._careOrder = true;
            tour._objectiveLevel = ObjectiveLevel.SoloTargeted;
            tour._objectives = legs;
            tour._completeTarget = legs.Length;
            tour._achievementOnComplete = "ACHIEVEMENT_GRAND_TOUR";
        });
    }

    /// <summary>
    /// An objective that is awarded once to each player. A plain one is awarded again with every further step onto a deck.
    /// </summary>
    sealed class OnceEach : Objective
    {
        public override bool ObjectiveAchieved(NetBruiser? player, ObjectivePart part) =>
            !Completed(player) && base.ObjectiveAchieved(player, part);
    }
}
