using KZ.App;
using KZ.Content;
using KZ.Gamemodes;
using Tests.game.props;
using Voriz;

namespace Tests.content.sea;

public sealed class UnderwaterTests() : GameTest(GameStart.WithoutMenu() with { Offscreen = true, Width = 64, Height = 36 })
{
    [Fact]
    public void Who_dies_in_the_deep_shows_on_the_surface_in_their_own_colour()
    {
        Window.Paused = true;
        Play(Buoy.Key, GameModeEnum.Melee, players: 3);
        var victim = Actor.CachedActors[0];
        var (colour, scraps) = (victim.primaryColor, Find.ByName("Confetti")!.Get<ParticleSystem>()!);
        victim.Put(new(4, -9, -5));
        Until(() => victim == null);
        Steps(1);
        Assert.True(scraps.Count > 20);
        Assert.Equal(colour, scraps.Colour);
        Assert.InRange(scraps.Bounds.Centre.Y, -0.5f, 3);
    }
}
