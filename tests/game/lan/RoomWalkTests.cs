using KZ.Online;
using KZ.Show;
using KZ.UI;
using Tests.game.ui;
using static KZ.Online.KZSalaRed;

namespace Tests.game.lan;

/// <summary>What lies over or beside the menu's pages for rooms is tried and read like a page.</summary>
public sealed class RoomWalkTests : RoomTest
{
    const int Found = 4;

    static Transform Screens => KZMenuRed.Instancia.Transform.Find("Pantallas")!;

    // The small print of rooms is smaller than that of the pages.
    static void Passes(SortedSet<string> faults) => Assert.Empty(faults.Where(static fault => !fault.EndsWith("too small")));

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
            })));
        Assert.Equal(["Rooms", "Address", "Keys"], walk.Walked);

        static Transform Open(KZMenuRed.Pantalla screen)
        {
            Room.Salir(limpiarEstado: true);
            KZMenuRed.Abrir(Button("Online"));
            KZMenuRed.Instancia.Mostrar(screen);
            return Screens;
        }
    }
}
