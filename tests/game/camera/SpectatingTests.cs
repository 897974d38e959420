using KZ.Config;
using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Online;
using KZ.Show;
using Tests.game.session;
using Voriz;

namespace Tests.game.camera;

/// <summary>What a player is told who can only watch.</summary>
public sealed class SpectatingTests : SessionTest
{
    [Fact]
    public void A_room_host_is_told_that_others_still_load_and_when_out_whom_the_camera_follows()
    {
        Host(HostKind.Room);
        KZConexionDirecta.AnfitrionEnRed = true;
        var guest = new ScriptedClient().Enter(players: 2);
        GameManagerNew.Instance!.ChangeRotationConfig(KZConfigLoader.CreateRotationConfig([Arena.Key], GameModeEnum.Melee, 1, random: false, 60, 9), 0);
        Until(static () => Scenes.Active.Name == Arena.Key && Wire.NetworkManager.LoadSystem!.IsDone);
        Seconds(1);
        var handler = Find.First<CameraTrackingHandler>()!;
        var label = handler.spectatingUI!.Get<Label>()!;
        Assert.Equal(("Waiting for the others...", true, 1f), (label.Text, label.ActiveAndEnabled, label.Tint.A));

        guest.Load();
        UntilRound();
        Assert.Equal("", label.Text);
        foreach (var own in Actor.LocalPlayers.ToList()) own.statusHandeler.TryKill(true);
        Until(() => handler.SpectatingTarget != null);
        Seconds(1);
        var named = Assert.Single(Actor.RemoteActors, static one => one.NameBar!.ShowName);
        Assert.True(handler.SpectatingTarget!.IsBelow(named.Transform));
        Seconds(3);
        Assert.False(named.NameBar!.ShowName);
    }
}
