/*
 * Runs matches on the touch layout and drives the summoning bar, partly by finger taps and partly
 * by direct calls to Invocar and Abrir. The cells must stand in the order of
 * KZServerItemSpawner.Invocables, because a cell's index is used to look up which item should have
 * come. The static properties search anew at each read, so they follow what has since been opened,
 * spawned or killed. Disponible tells whether the bar may be used in a given mode, pause or room.
 */
using KZ.App;
using KZ.Config;
using KZ.Content;
using KZ.Gamemodes;
using KZ.MobileControls;
using KZ.Movil;
using KZ.Networking.Components.Server;
using KZ.Show;
using KZ.UI.Menu;
using Voriz;

namespace Tests.game.touch;

/// <summary>The bar from which a player at the touch screen calls things in.</summary>
public sealed class SummonTests() : GameTest(GameStart.WithoutMenu("-headless", "-mobile"))
{
    readonly Fingers fingers = new();

    static KZInvocadorMovil Bar => Find.First<KZInvocadorMovil>()!;

    /// <summary>
    /// Cells are known by the prefix of their names, and inactive ones count too, so they can be
    /// listed while the bar is shut.
    /// </summary>
    static List<RectArea> Cells => [.. Bar.GetAllInChildren<RectArea>(inactive: true).Where(static area => area.Name.StartsWith("Celda "))];

    /// <summary>
    /// Null while the human player lies dead. The test of the fall waits for that, and then for a
    /// living actor again.
    /// </summary>
    static Actor? Player => Actor.CachedActors.Find(static actor =>
        actor.ControlledBy == Actor.ControlledTypes.Human && actor.actorState != Actor.ActorState.Dead);

    [Fact]
    public void Each_thing_comes_when_its_cell_is_tapped()
    {
        Play();
        Assert.Equal(11, Cells.Count);
        Seconds(1);
        fingers.Tap(MobileTouchControls.Instance!.summonButton!);
        Seconds(1);
        var (cells, player) = (Cells, Actor.CachedActors.Single());
        var home = player.bodyHandeler.Hips.Position with { Y = 0 };
        Assert.Equal(11, cells.Count);
        Assert.Equal(11, cells.Select(static cell => cell.Find("Icono")!.Get<Image>()!.Sprite).Distinct().Count());
        Assert.Equal(11, cells.Select(static cell => cell.Find("Nombre")!.Get<Label>()!.Text).Distinct().Count());
        for (var i = 0; i < cells.Count; i++)
        {
            // Taken before both taps, so that Except leaves only newcomers and Single fails if the
            // second tap brought the same item again.
            var before = Find.All<Wire.NetworkIdentity>();
            var ground = KZInvocadorMovil.PosicionDelante().Y;
            fingers.Tap(cells[i]);
            // A second tap comes too soon.
            fingers.Tap(cells[i]);
            Frames(5);
            var come = Assert.Single(Find.All<Wire.NetworkIdentity>().Except(before), identity => identity.GameObject.Template == KZServerItemSpawner.Invocables![i].Item);
            Assert.InRange(Vector3.Distance(come.Transform.Position, player.bodyHandeler.Hips.Position), 1.5f, 4);
            // The lowest point of its colliders, measured from the ground: less than 5 cm sunk in,
            // less than 60 cm up.
            var height = come.GetAllInChildren<Collider>().Min(static collider => collider.Bounds.Min.Y) - ground;
            Assert.True(height is > -0.05f and < 0.6f, $"{come.Name} comes {height} m above the ground");
            Seconds(1);
            come.GameObject.Destroy();
            // The rivals fight.
            player.Put(home);
            Seconds(0.2);
        }
    }

    [Fact]
    public void Who_has_fallen_and_come_back_calls_things_to_itself_and_not_to_a_rival()
    {
        Play();
        Bar.Invocar(8);
        // Entry 8 adds a second actor. The kill below takes index 0 for the player; if it hit the
        // rival, Player would not turn null.
        Until(static () => Actor.CachedActors.Count == 2, 1);
        Actor.CachedActors[0].statusHandeler.TryKill(true);
        Until(static () => Player == null, 1);
        Until(static () => Player != null, 20);
        // 2.5 m across the ground from the player's new body; height is left out because the spot
        // lies lower than the hips.
        Assert.Equal(2.5f, ((KZInvocadorMovil.PosicionDelante() - Player!.bodyHandeler.Hips.Position) with { Y = 0 }).Length(), 0.01f);
    }

    [Theory]
    [InlineData(GameModeEnum.Libre, true)]
    [InlineData(GameModeEnum.Melee, true)]
    [InlineData(GameModeEnum.BigFight, false)]
    public void The_bar_is_there_only_where_the_server_grants_wishes(GameModeEnum mode, bool there)
    {
        Play(mode: mode, players: 2);
        Seconds(0.5);
        var button = MobileTouchControls.Instance!.summonButton!.GameObject;
        Assert.Equal((there, there), (KZInvocadorMovil.Disponible, button.Active));
        if (!there) return;
        Bar.Abrir();
        PauseManager.Instance!.SetPaused(true);
        Seconds(0.5);
        Assert.False(KZInvocadorMovil.Disponible);
        // The bar was open before, so it is the pause that must have put its cells away.
        Assert.DoesNotContain(Cells, static cell => cell.GameObject.Active);
    }

    [Fact]
    public void The_host_of_a_room_has_no_bar()
    {
        LocalGame.Enter(0);
        LocalGame.StartForRoom(KZConfigLoader.CreateRotationConfig([Arena.Key], GameModeEnum.Libre, 1, random: false, 300, 0), machines: 1, players: 1);
        UntilRound();
        Seconds(0.5);
        Assert.False(KZInvocadorMovil.Disponible);
    }
}
