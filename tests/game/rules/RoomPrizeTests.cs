using KZ.Content;
using KZ.Gamemodes;
using KZ.Show;
using Tests.game.session;
using Voriz;

namespace Tests.game.rules;

public sealed class RoomPrizeTests : SessionTest
{
    [Theory]
    [InlineData(GameModeEnum.KingOfTheHill, "hill")]
    [InlineData(GameModeEnum.CaptureTheFlag, "base")]
    public void A_second_machine_sees_hill_flags_and_bases_as_the_host_does(GameModeEnum mode, string thing)
    {
        HostRoomOn(Arena.Key, mode, seconds: 60);
        var guest = Join("-players", "2");
        Live(() => guest.Events.Contains("start"));

        if (Find.First<TheHill>() is { } hill)
        {
            hill.Get<Body>()!.Position = Actor.CachedActors[0].bodyHandeler.Hips.Position with { Y = 0.2f };
            Live(() => hill.currentOwner != null);
        }
        Live(() => guest.Lines.Any(static line => line.StartsWith(": prizes")));
        Assert.Contains(thing, JoinScene.Prizes());
        Assert.Contains($": prizes {JoinScene.Prizes()}", guest.Lines);
    }
}
