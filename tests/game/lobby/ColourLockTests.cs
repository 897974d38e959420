using KZ.Platform.Lobby.Messages;
using LV.CorePlatform;

namespace Tests.game.lobby;

public sealed class ColourLockTests : LobbyTest
{
    [Theory]
    [InlineData(3, 1, new[] { 4, 5 }, 6)]
    [InlineData(0, -1, new[] { 18 }, 17)]
    [InlineData(3, 3, new[] { 5 }, 7)]
    [InlineData(3, 18, new[] { 5 }, 3)]
    [InlineData(3, int.MinValue, new int[0], 3)]
    public void A_move_skips_the_others_colours_and_never_passes_its_start(int start, int steps, int[] others, int expected)
    {
        for (var i = 0; i < others.Length; i++) Locker.ForceColourRequest(i + 1, ColourChange.Request, others[i]);
        Locker.ForceColourRequest(0, ColourChange.Request, start);
        Locker.ForceColourRequest(0, ColourChange.Move, steps);
        Assert.Equal((expected, expected), (Locker.GetCurrentColour(Hal, 0), Local[0].ColourIndex));
    }

    [Fact]
    public void Whatever_three_members_ask_no_colour_is_held_twice_and_all_agree()
    {
        var dice = new Dice(3);
        for (var i = 0; i < 300; i++)
            Asks(dice.Pick([Hal, Ann, Bob]), dice.Range(0, 8),
                dice.Chance(0.1f) ? ColourChange.Clear : (ColourChange)dice.Range(1, 4), dice.Range(-3, 22));
        var table = Table();
        var held = table.FindAll(static colour => colour >= 0);
        Assert.InRange(held.Count, 15, 19);
        Assert.Distinct(held);

        var answers = Platform.Sent.ToList();
        Platform.Sent.Clear();
        AsksForSlot(Bob, 0);
        var greeting = Platform.Sent;
        foreach (var (member, posts) in new[] { (Ann, answers), (Bob, greeting) })
        {
            Become(member);
            posts.ForEach(Platform.Deliver);
            Assert.Equal(table, Table());
        }
    }

    [Fact]
    public void Only_its_holder_gives_a_colour_up()
    {
        Asks(Ann, 0, ColourChange.Request, 4);
        Asks(Bob, 0, ColourChange.Request, 5);
        Platform.Receive(Bob, new ColourChangeRequestMsg { UserInfo = Ann, ControllerID = 0, ColourEffect = ColourChange.Clear });
        Platform.Receive(Bob, new ColourUpdateMessage());
        Settle();
        Assert.Equal((4, 5), (Locker.GetCurrentColour(Ann, 0), Locker.GetCurrentColour(Bob, 0)));

        PlatformEvents.LobbyUserLeft(Ann);
        Asks(Bob, 1, ColourChange.Request, 4);
        Assert.Equal((4, 5), (Locker.GetCurrentColour(Bob, 1), Locker.GetCurrentColour(Bob, 0)));
    }

    [Fact]
    public void Who_joins_asks_for_the_colour_of_last_time()
    {
        Local[0].ColourIndex = 9;
        Players.RequestSlot(0, join: true);
        Settle();
        Assert.Equal(9, Locker.GetCurrentColour(Hal, 0));
    }

    static void Asks(BaseUserInfo member, int controller, ColourChange change, int value)
    {
        Platform.Receive(member,
            new ColourChangeRequestMsg { UserInfo = member, ControllerID = controller, ColourEffect = change, ColourID = value });
        Frames(1);
    }

    static List<int> Table() =>
        [.. new[] { Hal, Ann, Bob }.SelectMany(static user =>
            Enumerable.Range(0, 8).Select(controller => Locker.GetCurrentColour(user, controller)))];
}
