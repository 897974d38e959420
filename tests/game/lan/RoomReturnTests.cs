using System.Net;
using System.Net.Sockets;
using KZ.Core;
using KZ.Core.UI;
using KZ.Online;
using KZ.Show;
using static KZ.Online.KZSalaRed;

namespace Tests.game.lan;

/// <summary>A joiner back at its menu after a complete match; the port of its room is a bare socket.</summary>
public sealed class RoomReturnTests : RoomTest
{
    readonly TcpListener door = new(IPAddress.Loopback, RawPeer.FreePort());

    void ComeBack()
    {
        AtTitle();
        _ = KZMenuRed.Instancia;
        door.Start();
        Room.Conectar("127.0.0.1", ((IPEndPoint)door.LocalEndpoint).Port);
        using (var host = new BarePeer(door.AcceptSocket()))
        {
            host.Send(RoomOf(Ready));
            Heard(static () => Room.MiGrupo == 1);
            host.Send(RoomProtocol.Start(Room.Puerto, 2));
            Until(static () => Wire.NetworkClient.active);
            // The host is silent while it builds the stage, for longer on a slow machine than a mistyped address deserves.
            Assert.True(Global.Instance.WireManager!.client!.Timing.ConnectTimeout >= 40_000);
            // What this machine hosts later doesn't wait as long for silent strangers.
            Assert.Equal(new Wire.ConnectionConfig(), Global.Instance.WireManager.connectionConfig);
        }
        door.Stop();
        UIDirector.Current!.DisplayDisconnectModal("DISCONNECT_GAME_COMPLETE");
        UntilPage("Main");
        Until(static () => Room.IsReturning);
        // The page Local gives its first slot to whoever has steered last.
        Press(1, GamepadButton.DpadDown);
    }

    /// <summary>The host opens its room again. The joiner tries by the game's clock, and gets through by the wall's.</summary>
    void OpenDoor()
    {
        door.Start();
        while (!door.Pending())
        {
            Until(static () => EsCliente);
            Heard(() => door.Pending() || !EsCliente);
        }
    }

    [Theory]
    [InlineData("Main", "Main", "Local")]
    [InlineData("Costumes", "Costume list", "Costume list")]
    [InlineData("Settings", "Settings", "Settings")]
    public void A_joiner_is_let_in_on_every_page_and_is_taken_away_from_no_costume_or_setting(string button, string page, string then)
    {
        ComeBack();
        if (button != page || button == "Settings") Push(button);
        UntilPage(page);
        OpenDoor();
        var host = Kept(new BarePeer(door.AcceptSocket()));
        Heard(() => host.Last(MsgHola) is not null);
        host.Send(RoomOf(Ready));
        Heard(static () => Room.MiGrupo == 1);
        Seconds(1);
        Assert.Equal(then, Page);
        Assert.Contains("Connected to the room.", Says);
        host.Dispose();
        Heard(static () => Says.Contains("Lost connection"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_match_of_ones_own_ends_the_knocking_whether_or_not_somebody_answers(bool answered)
    {
        ComeBack();
        if (answered)
        {
            OpenDoor();
            Heard(static () => !Room.IsReturning);
        }
        else
        {
            Push("Local");
        }
        UntilPage("Local");
        // While nobody answers, a try to connect may be under way or not.
        Assert.Equal(!answered, Room.IsReturning);
        Assert.True(EsCliente || !answered);
        Press(1, A, A);
        Assert.True(Counting && !Activa && !Room.IsReturning);
        if (answered) door.AcceptSocket().Dispose();
        else door.Start();
        Seconds(3.5);
        Assert.False(door.Pending());
    }

    public override void Dispose()
    {
        door.Dispose();
        base.Dispose();
    }
}
