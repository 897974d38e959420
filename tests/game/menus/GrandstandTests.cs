using Costumes;
using KZ.Data;
using KZ.Gamemodes;
using KZ.UI.Bruisers;
using Voriz;
using static KZ.UI.Bruisers.BruiserUtils;

namespace Tests.game.menus;

/// <summary>The places and costumes of the figures on the grandstand.</summary>
public sealed class GrandstandTests : LocalTest
{
    static BruiserMenuManager Stand => Find.First<BruiserMenuManager>()!;
    static string Points => string.Concat(Enumerable.Range(0, 8).Select(static point => Stand.GetPointPlayerID(point) is >= 0 and var id ? $"{id}" : "-"));

    static Actor BruiserOf(int player) => Stand._bruiserSpawnPoints.GetActor(Stand.PointOf(player))!;

    [Fact]
    public void Teams_stand_together_and_wear_their_colour()
    {
        AtLocal(3);
        Assert.Equal("123-----", Points);
        Choose(GameModeEnum.CaptureTheFlag);
        Assert.Equal("2--1---3", Points);
        var leftBehind = BruiserOf(1);
        Press(1, GamepadButton.DpadUp);
        Assert.Equal(("2---1--3", false), (Points, leftBehind.DrawBruiser));
        Press(2, B);
        Assert.Equal("1--3----", Points);

        var (own, team) = (ColorCacheHandler.GetColourAtIndex(Players.PlayerInfo[3].ColourIndex), ColorCacheHandler.GetColourAtIndex(1));
        Assert.Equal((true, own.PlayerColour, team.CostumeColour), (BruiserOf(3).DrawBruiser, BruiserOf(3).primaryColor, BruiserOf(3).CostumeColor));
        Choose(GameModeEnum.Melee);
        Assert.Equal(own.CostumeColour, BruiserOf(3).CostumeColor);
    }

    [Fact]
    public void A_player_of_another_machine_is_mirrored()
    {
        AtLocal();
        var guest = KZ.Platform.Lobby.LobbyManager.Instance!.OnlineBruisers.KZGrupo(0)[1];
        guest.KZAplicarRed(PlayerState.Ready, 5, 0, Actor.Voice.WUB, new CostumeSaveEntry(), true);
        Stand.ResetPositions();
        var bruiser = BruiserOf(guest.PlayerID);
        Assert.Equal((ColorCacheHandler.GetAllColourAtIndex(5).PlayerColour, Actor.Voice.WUB), (bruiser.primaryColor, bruiser.voice));
        Assert.True(bruiser.DrawBruiser && bruiser.inputHandler!.GetDigitalInput("Lift"));
        Frames(2);
    }

    [Fact]
    public void A_held_stick_repeats_a_drifting_one_does_nothing_and_a_team_takes_one_push()
    {
        AtLocal();
        for (var i = 0; i < 9; i++) CostumePool.I!.AddUserCostumeSaveAt(0, new CostumeSaveEntry(), "Mine");
        Choose(GameModeEnum.CrewMelee);
        var player = Players.PlayerInfo[1];
        (int, int) After(float x, float y, int frames = 2)
        {
            Pad(1).Queue(new GamepadState { LeftStick = new Vector2(x, y) });
            // In frames that use the cooldown up exactly.
            Frames(frames, 0.0625);
            return (player.CostumeIndex, player.TeamIndex);
        }
        Assert.Equal((0, 1), After(0.2f, 0, 20));
        Assert.Equal((CostumePool.I!.CostumeCount - 1, 1), After(-1, 0, 4));
        Assert.Equal((2, 1), After(1, 0, 12));
        Assert.Equal([(2, 2), (2, 2), (2, 2), (2, 2), (2, 3)], [After(0, 0.6f, 20), After(0, 0.4f), After(0, 0.6f), After(0, 0.2f), After(0, 0.6f)]);
    }

    [Fact]
    public void Newcomers_get_the_first_colours_and_none_is_ever_held_twice()
    {
        AtLocal(8);
        Assert.Equal(Enumerable.Range(0, 8), Joined.Select(static player => player.ColourIndex));
        var dice = new Random(1);
        for (var press = 0; press < 300; press++)
        {
            var pad = dice.Next(2, 9);
            if (press % 10 == 0) Press(pad, B, A);
            else Press(pad, dice.Next(2) == 0 ? GamepadButton.LeftShoulder : GamepadButton.RightShoulder);
            Assert.Equal(8, Joined.DistinctBy(static player => player.ColourIndex).Count());
        }
    }

    [Fact]
    public void Choices_outlive_a_restart()
    {
        AtLocal();
        Choose(GameModeEnum.CrewMelee);
        Press(1, GamepadButton.RightShoulder, GamepadButton.RightShoulder, GamepadButton.DpadUp);
        Restart();
        AtLocal();
        Assert.Equal((3, 2), (Players.PlayerInfo[1].ColourIndex, Players.PlayerInfo[1].TeamIndex));
    }

    [Fact]
    public void Eight_still_stand_after_three_minutes_of_cheering()
    {
        AtLocal(8);
        var bruisers = Enumerable.Range(0, 8).Select(BruiserOf).ToArray();
        Assert.All(bruisers, static bruiser => Assert.True(bruiser.bodyHandeler.RightFoot.PartRigidbody!.Kinematic));
        Seconds(1);
        var heads = bruisers.Select(static bruiser => bruiser.bodyHandeler.Head.Position).ToArray();
        for (var turn = 0; turn < 90; turn++)
        {
            Players.ForceAllTo(turn % 2 == 0 ? PlayerState.Ready : PlayerState.Designing);
            Seconds(2);
            Assert.All(bruisers, bruiser => Assert.Equal(turn % 2 == 0, bruiser.bodyHandeler.LeftHand.Position.Y > bruiser.bodyHandeler.Chest.Position.Y));
        }
        Assert.All(bruisers, (bruiser, i) => Assert.InRange(Vector3.Distance(bruiser.bodyHandeler.Head.Position, heads[i]), 0, 0.1f));
    }
}
