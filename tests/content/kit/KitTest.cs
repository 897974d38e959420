using KZ.Content;
using KZ.Gamemodes;
using Tests.game.rules;

namespace Tests.content.kit;

/// <summary>Plays small stages that a test builds with the kit.</summary>
public abstract class KitTest : MatchTest
{
    protected const string Yard = "Yard";

    /// <summary>A floor with four starts on it, over the deep.</summary>
    protected static Piece Plain(Stage stage)
    {
        var floor = stage.Floor("Floor", x: 6, z: 4, top: 0, Stuff.Wood);
        stage.Starts(floor.Along(4, aside: -2));
        stage.KillFloor("Deep", below: -6);
        return floor;
    }

    protected static void Play(Action<Stage> recipe, GameModeEnum mode = GameModeEnum.Melee, int players = 2, int clock = 240)
    {
        new StageRow(Yard, recipe) { LocalModes = mode, ClockSeconds = clock }.Register();
        Play(Yard, mode, players);
    }
}
