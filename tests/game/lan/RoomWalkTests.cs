using KZ.Game;
using KZ.Online;
using KZ.Show;
using Tests.game.ui;
using static KZ.Online.KZSalaRed;

namespace Tests.game.lan;

/// <summary>Tries and reads the windows of rooms, over and beside the menu's pages, as if they were pages.</summary>
public sealed class RoomWalkTests : RoomTest
{
    const int Found = 4;

    static Transform Screens => KZMenuRed.Instancia.Transform.Find("Pantallas")!;

    // The small print of rooms is smaller than that of the pages.
    static void Passes(SortedSet<string> faults) => Assert.DoesNotContain(faults, static fault => !fault.EndsWith("too small"));

    /// <summary>From the title of a fresh game, where somebody keeps talking.</summary>
    PageWalk Walk(Action<Hands> arrive, Action talk) => new(() =>
    {
        Restart();
        AtTitle();
        arrive(Hands);
        Room.Repeat(talk, 0, 0.5f);
        return Hands;
    })
    {
        Beside = static () => KZMenuRed.PanelButton.Live()?.Transform.Parent,
    };

    [Fact]
    public void The_list_of_rooms_the_address_and_its_keys_can_be_used_and_read()
    {
        var walk = Walk(static _ => { }, static () =>
        {
            for (var i = 0; i < Found; i++)
                BarePeer.Announce(KZDescubrimientoLan.Announcement(1, i + 1, 1, i == 2 ? 8 : 1, i == 1 ? "Tablet" : "PC", $"Bartholomew {i}"));
            SpinWait.SpinUntil(static () => !KZDescubrimientoLan.Escuchando || KZDescubrimientoLan.Instancia.Salas.Count == Found, 2000);
        });
        Passes(walk.Overlays("Main",
            ("Rooms", static () => Open(KZMenuRed.Pantalla.Inicio)),
            ("Address", static () => Open(KZMenuRed.Pantalla.Manual)),
            ("Keys", () =>
            {
                Open(KZMenuRed.Pantalla.Manual).GetInChildren<InputField>()!.Select();
                Press(1, A);
                return Screens;
            }
        )));
        Assert.Equal(["Rooms", "Address", "Keys"], walk.Walked);

        static Transform Open(KZMenuRed.Pantalla screen)
        {
            Room.Salir(limpiarEstado: true);
            KZMenuRed.Abrir(Button("Online"));
            KZMenuRed.Instancia.Mostrar(screen);
            return Screens;
        }
    }

    [Fact]
    public void The_pages_of_a_host_can_be_steered_and_read_beside_the_panel_of_its_room()
    {
        BarePeer guest = null!;
        var walk = Walk(
            _ =>
            {
                Room.Hospedar(KZConexionDirecta.Puerto);
                guest = Stranger().Enter("Ana", Ready);
                Heard(static () => Room.Miembros.Count == 2);
            },
            () => guest.Read().Send(RoomProtocol.Bruisers([Ready])));
        // Each press may lead out of the room.
        walk.Prepare["Main"] = static _ => { };
        walk.Prepare["Local"] = _ => GetReady();
        Passes(walk.Pages(static page => page.Name is "Main" or "Local"));
    }

    [Fact]
    public void The_page_of_a_joiner_can_be_steered_and_read_beside_the_panel_of_the_room()
    {
        BarePeer host = null!;
        var walk = Walk(
            _ =>
            {
                host = Knock().Send(RoomProtocol.SetUp(new((int)KZ.Gamemodes.GameModeEnum.Football, "Pitch", 6)), RoomOf(Ready));
                Heard(static () => Room.MiGrupo == 1);
            },
            () => host.Read().Send(RoomOf(Ready)));
        walk.Prepare["Local"] = _ => GetReady();
        Passes(walk.Pages(static page => page.Name == "Local"));
    }

    [Theory]
    [MemberData(nameof(Monkey.Seeds), MemberType = typeof(Monkey))]
    public void Any_input_among_rooms_leaves_a_game_that_can_open_one(int seed)
    {
        AtTitle();
        Push("Online");
        var (monkey, inRoom) = (new Monkey(Hands, seed), 0);
        monkey.Mishaps.Add(static () => BarePeer.Announce(KZDescubrimientoLan.Announcement(1, 1, 1, 1, "PC", "Ana")));
        monkey.Mishaps.Add(() =>
        {
            if (EsAnfitrion) Stranger().Enter("Ana", Ready);
        });
        for (var second = 0; second < Monkey.Seconds; second++)
        {
            foreach (var quit in Find.All<Button>(inactive: true))
                if (quit.Name == "Quit") quit.Clicked.RemoveAll();
            if (Activa) inRoom++;
            if (Page == "Main" && KZMenuRed.Shown == KZMenuRed.Pantalla.Cerrada && Button("Online").Live() is { IsInteractable: true } online) online.Clicked.Raise();
            // Other monkeys try the match.
            if (GameManagerNew.Instance != null && LoadScreen.IsClear)
            {
                KZ.Core.Global.Instance.WireManager!.DisconnectSelf();
                SceneLoader.LoadMainMenuWithLoadingScreen();
            }
            monkey.Play(1);
        }
        Assert.True(inRoom > Monkey.Seconds / 10, $"It was in a room for {inRoom} s only.");
        Assert.True(monkey.FindsWayTo(static () => Monkey.GameRuns && (GameManagerNew.Instance != null || Page is "Main" or "Local")), Page);
        Room.Salir(limpiarEstado: true);
        Assert.True(Room.Hospedar(KZConexionDirecta.Puerto));
    }

    void GetReady()
    {
        for (var presses = 0; presses < 2 && Slots.ElementAtOrDefault(0) != 'R'; presses++) Hands.Type(Key.Space);
        for (var presses = 0; presses < 2 && Slots != "RR"; presses++) Press(1, A);
        Assert.Equal("RR", Slots);
        // The tags follow the camera, which is still on its way.
        Seconds(3);
    }
}
