using KZ.Config;
using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Networking.Utils;
using KZ.Online;
using KZ.Show;
using Tests.game.session;
using Wire;

namespace Tests.game.ai;

public sealed class RoomFootballTests : SessionTest
{
    [Fact]
    public void A_rooms_fifth_player_changes_sides_bots_fill_up_and_the_guest_hears_the_pop()
    {
        Host(HostKind.Room);
        KZConexionDirecta.AnfitrionEnRed = true;
        GameManagerNew.Instance!.ChangeRotationConfig(KZConfigLoader.CreateRotationConfig([Pitch.Key], GameModeEnum.Football, 1, false, 60, 0), 0);
        Until(static () => Scenes.Active.Name == Pitch.Key && Wire.NetworkManager.LoadSystem!.IsDone);
        var guest = new ScriptedClient().Enter(4);
        foreach (var player in Bruisers) player.CrewId = 0;
        KZFutbolBots.PreasignarEquiposLan(GameManagerNew.Instance.ActiveGameMode, Bruisers);
        guest.Load();
        UntilRound();

        Assert.Equal([0, 0, 0, 0, 1, 1, 1, 1], Bruisers.Select(static player => player.CrewId));
        Assert.Equal("Portero Atacante Apoyo", string.Join(' ', KZFutbolBots.Bots.Select(static bot => bot.Rol)));

        guest.Forget();
        Football.Current!.PopBall();
        Assert.Contains(MsgType.Rpc, guest.Codes);
        Assert.True(Football.Current.ballParticleSystem!.Playing);

        GameManagerNew.Instance.OnRestart();
        Assert.Equal((5, 2), (Bruisers.Count, KZNetUtils.GetActiveCrewIDs().Count));
    }
}
