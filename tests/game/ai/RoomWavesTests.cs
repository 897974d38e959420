/*
 * Hosts a wave match with two chosen enemies and checks that a guest who only watches reports the
 * same sizes and colours as the host, and also the wind-up before a blow.
 */
using KZ.Content;
using KZ.Game;
using KZ.Game.Data;
using KZ.Gamemodes;
using KZ.Show;
using Tests.game.session;

namespace Tests.game.ai;

public sealed class RoomWavesTests : SessionTest
{
    [Fact]
    public void A_guest_sees_enemies_in_their_size_and_colour_also_when_it_only_watches_and_is_warned_of_their_blows()
    {
        // Set before the room opens, so that the first wave already uses it.
        KZWavesHooks.OverrideWave = static (_, _) => new Wave { bruisers = [new() { type = 1 }, new() { type = 2, colour = 3 }] };
        HostRoomOn(Arena.Key, GameModeEnum.Waves, seconds: 60, wins: 0);
        var guest = Join();
        Live(() => guest.Lines.Any(static line => line.StartsWith(": enemies")));
        Assert.Matches("^125 % .* framed, 85 % .* framed$", JoinScene.Enemies());
        Assert.Contains($": enemies {JoinScene.Enemies()}", guest.Lines);
        Live(() => guest.Lines.Contains(": wind-up"));
    }
}
