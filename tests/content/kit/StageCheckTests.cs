/*
 * Loads a shed that is sound except for what a test adds, and reads the complaints of the stage
 * check. Load lays a floor with one start over a pit and then runs the added step, which can build
 * on these or spoil them. One test expects a single complaint per fault; the other adds things
 * that come close to faults but are allowed.
 */
using KZ.Content;
using KZ.Gamemodes;

namespace Tests.content.kit;

public sealed class StageCheckTests : GameTest
{
    /// <summary>
    /// Each key is both the name of a case and the text its complaint must contain, so a reworded
    /// complaint must be changed here too. Modes are 0 where the fault does not depend on one. A
    /// start 1.1 m from the first breaks the 1.2 m rule, while one at 1.5 m breaks only the 2 m
    /// rule of CaptureTheFlag.
    /// </summary>
    static readonly Dictionary<string, (GameModeEnum Modes, Action<Stage> Add)> Faults = new()
    {
        ["the start at (9, 0, 0) has no floor"] = (0, static stage => stage.Starts(new Spots(9, 0, 0))),
        ["has no head room, because of \"Beam\""] = (0, static stage => stage.Block("Beam", 1, (1.2f, 1.4f), 1, Stuff.Wood)),
        ["is closer than 1.2 m"] = (0, static stage => stage.Starts(new Spots(1.1f, 0, 0))),
        ["is closer than 2 m"] = (GameModeEnum.CaptureTheFlag, static stage => stage.Starts(new Spots(1.5f, 0, 0))),
        ["the start at (22, 0, 0) has no kill volume below"] =
            (0, static stage => stage.Starts(stage.Floor("Far", (20, 24), 2, 0, Stuff.Wood).Spot())),
        ["the ramp \"Roof\" is steeper"] = (0, static stage => stage.Ramp("Roof", new(2, 0, 2), new(4, 1.1f, 2), 1, Stuff.Wood)),
        ["the loose \"Crate\" overlaps \"Pebble\""] = (0, static stage =>
        {
            // The pebble lies just 0.3 beside the crate's spot, so the two share space.
            stage.Toy(Toys.Crate, at: new(3, 0, 0));
            stage.Ball("Pebble", new(3.3f, 0.3f, 0), 0.3f, Stuff.Dough);
        }
        ),
        ["no points for enemies"] = (GameModeEnum.Waves, static _ => { }
        ),
        ["has no hill"] = (GameModeEnum.KingOfTheHill, static _ => { }
        ),
        ["no spot for the ball"] = (GameModeEnum.Football, static _ => { }
        ),
    };

    public static TheoryData<string> Names => [.. Faults.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void A_faulty_stage_is_told_what_is_wrong_and_nothing_else(string fault)
    {
        Load(Faults[fault].Modes, Faults[fault].Add);
        // Single fails on no complaint and on a second one. The text is escaped because brackets
        // and dots have a meaning in a pattern.
        Assert.Matches($"Stage Shed: .*{System.Text.RegularExpressions.Regex.Escape(fault)}", Assert.Single(Complaints));
    }

    [Fact]
    public void Slides_marked_bases_and_the_whole_toy_box_are_no_faults()
    {
        Load(GameModeEnum.CaptureTheFlag, static stage =>
        {
            // Rises 2 over a run of 2, which is 45 degrees. The faulty roof has only about 29, but
            // is not marked as a slide.
            stage.Ramp("Roof", new(2, 0, 2), new(4, 2, 2), 1, Stuff.Wood).AsSlide();
            // The same 1.5 m that is a fault in this mode when no bases are marked.
            stage.Starts(new Spots(1.5f, 0, 0));
            stage.Bases(new(-4, 0, 0), new(4, 0, 0));
            stage.AnyToys(Toys.Box.Length, on: stage.Floor("Table", (10, 22), 6, 0, Stuff.Wood));
        });
        Seconds(2);
        Assert.All(Find.All<Body>(), static toy => Assert.True(toy is { Mass: >= 3 and <= 25, Position.Y: > 0 and < 0.5f }, toy.Name));
    }

    static void Load(GameModeEnum modes, Action<Stage> add)
    {
        Scenes.Register("Shed", () => Stage.Build("Shed", modes, stage =>
        {
            stage.Starts(stage.Floor("Floor", x: 6, z: 4, top: 0, Stuff.Wood).Spot());
            stage.KillVolume("Pit", x: 15, y: (-9, -6), z: 15);
            add(stage);
        }));
        Scenes.Load("Shed");
        Frames(5);
    }
}
