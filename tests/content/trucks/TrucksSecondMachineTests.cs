/*
 * Hosts a networked room whose rotation holds a single stage, lets a process with two players
 * start the match, and then empties the sign pool at low speed. A second process joins while signs
 * are under way and must report the same boards as the host.
 */
using KZ.Config;
using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Online;
using KZ.Show;
using Skein.Pooling;
using Tests.game.session;

namespace Tests.content.trucks;

public sealed class TrucksSecondMachineTests : SessionTest
{
    [Fact]
    public void A_process_that_joins_while_a_sign_is_on_its_way_sees_the_same_board()
    {
        Host(HostKind.Room);
        KZConexionDirecta.AnfitrionEnRed = true;
        GameManagerNew.Instance!.ChangeRotationConfig(
            KZConfigLoader.CreateRotationConfig([Trucks.Key], GameModeEnum.Melee, 1, random: false, 120, 9), 0);
        // An active scene is not enough: the load operation has to be done as well before a
        // process is let in.
        Until(static () => Scenes.Active.Name == Trucks.Key && Wire.NetworkManager.LoadSystem!.IsDone);
        Join("-players", "2");
        Live(static () => State == GameManagerNew.GameState.Active);

        // The pool is emptied, so that no further sign comes meanwhile.
        var spawner = Find.All<PoolSpawner>().Single(static spawner => spawner.Name == "Signs");
        foreach (var sign in spawner.GetAllInChildren<Sign>()) sign.Speed = spawner.ForceSpawn() ? 0.5f : 0;
        var late = Join();
        Live(() => late.Lines.Any(static line => line.StartsWith(": boards", StringComparison.Ordinal)));

        Assert.Contains(": " + JoinScene.Boards(), late.Lines);
    }
}
