using KZ.App;
using KZ.Movil;
using KZ.Networking.Components.Server;
using Voriz;

namespace Tests.game.touch;

/// <summary>The bar from which a player at the touch screen calls things in.</summary>
public sealed class SummonTests() : GameTest(GameStart.WithoutMenu("-headless", "-mobile"))
{
    readonly Touchscreen screen = new();

    static KZInvocadorMovil Bar => Find.First<KZInvocadorMovil>()!;

    static List<RectArea> Cells => [.. Bar.GetAllInChildren<RectArea>().Where(static area => area.Name.StartsWith("Celda "))];

    void Tap(Component thing)
    {
        screen.Queue(new Finger(1, Hands.OnScreen(thing).Centre));
        Frames(2);
        screen.Queue();
        Frames(2);
    }

    [Fact]
    public void Each_of_the_nine_things_comes_when_its_cell_is_tapped()
    {
        Pair(screen);
        Play();
        Seconds(1);
        Bar.Abrir();
        Seconds(1);
        var (cells, player) = (Cells, Actor.CachedActors.Single());
        Assert.Equal(9, cells.Count);
        Assert.Equal(9, cells.Select(static cell => cell.Find("Icono")!.Get<Image>()!.Sprite).Distinct().Count());
        Assert.Equal(9, cells.Select(static cell => cell.Find("Nombre")!.Get<Label>()!.Text).Distinct().Count());
        for (var i = 0; i < cells.Count; i++)
        {
            var before = Find.All<Wire.NetworkIdentity>();
            Tap(cells[i]);
            // A second tap comes too soon.
            Tap(cells[i]);
            Frames(5);
            var come = Assert.Single(Find.All<Wire.NetworkIdentity>().Except(before), identity => identity.GameObject.Template == KZServerItemSpawner.Invocables![i].Item);
            Assert.InRange(Vector3.Distance(come.Transform.Position, player.bodyHandeler.Hips.Position), 1.5f, 4);
            Seconds(1);
            come.GameObject.Destroy();
            Seconds(0.2);
        }
    }
}
