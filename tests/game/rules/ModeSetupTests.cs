using KZ.Gamemodes;
using static KZ.Gamemodes.GameModeHelpers;

namespace Tests.game.rules;

public sealed class ModeSetupTests : EngineTest
{
    [Fact]
    public void The_menu_cycle_visits_every_mode_once_and_each_id_names_its_mode()
    {
        var visited = new List<GameModeEnum>();
        for (var mode = GameModeEnum.Melee; !visited.Contains(mode); mode = Next(mode))
        {
            visited.Add(mode);
            Assert.Equal(mode, Previous(Next(mode)));
            Assert.Equal(mode, GamemodeIDToEnum(GetGameModeID(mode)));
            Assert.Equal(mode, GameModes.Of(mode).Make().ModeType);
            Assert.Equal(mode, ReflagModeEnum(DeflagModeEnum(mode)));
            Assert.StartsWith("GAMEMODE_NAME_", mode.GetDescription());
        }
        Assert.Equal(Enum.GetValues<GameModeEnum>().Except([GameModeEnum.Lobby]), visited.Order());
        Assert.All([GameModes.Of("Football"), GameModes.Of(null), GameModes.Of(GameModeEnum.Lobby)], static row => Assert.Equal(GameModeEnum.Melee, row.Mode));
    }

    [Theory]
    [InlineData(2, 8, 1, GameModeNeeds.Result.Under_Player_Count)]
    [InlineData(2, 8, 8, GameModeNeeds.Result.Pass)]
    [InlineData(2, 8, 9, GameModeNeeds.Result.Over_Player_Count)]
    [InlineData(0, 0, 99, GameModeNeeds.Result.Pass)]
    public void Player_needs_refuse_too_few_and_too_many(int least, int most, int players, GameModeNeeds.Result result) =>
        Assert.Equal(result, new GameModeNeeds(least, most).CheckValid(players));
}
