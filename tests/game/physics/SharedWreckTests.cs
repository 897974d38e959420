/*
 * Wrecks a yard of things on a host and checks that two guests, one joined before the wrecking and
 * one after it, report the same result. The guests are known here only by their events and their
 * lines of text, from which Told picks a topic, while the host's side comes from ThingsJoin. Waits
 * during the match go through Live, which works on the shared list of guests, so Join adds a guest
 * to that list before it waits for it.
 */
using System.Globalization;
using KZ.Config;
using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Online;
using KZ.Platform.Lobby;
using KZ.Show;
using Skein.Config;
using Skein.Objects;
using Tests.game.net;
using Wire;

namespace Tests.game.physics;

/// <summary>The yard of things on a host and two other machines, over links that lose a tenth of their packets.</summary>
public sealed class SharedWreckTests : NetTest
{
    readonly int port = RawPeer.FreePort();
    readonly List<Guest> guests = [];

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_guest_and_a_latecomer_see_the_same_wreck_and_each_sound_is_heard_once(bool forcesPieces)
    {
        BreakYard.Register();
        OpenRoom();
        LobbyManager.Instance!.LobbyStates.CurrentState = LobbyState.SetStates.Playing;
        LocalGame.Enter(0);
        // Both hooks must be in place before LaunchHost: one gives the server this test's port,
        // the other sets the rotation as soon as the manager exists.
        Skein.NetworkManager.OnServerPreLoad += () => Skein.NetworkManager.NetServerConfig = new ServerConfig { ServerPort = port };
        GameManagerNew.WhenCreated(static manager =>
            manager.ChangeRotationConfig(KZConfigLoader.CreateRotationConfig([BreakYard.Key], GameModeEnum.Libre, 3, false, 300, 0), 0));
        Manager.LaunchHost();
        Until(static () => Scenes.Active.Name == BreakYard.Key);
        var early = Join();
        Live(static () => GameManagerNew.Instance!.CurrentState == GameManagerNew.GameState.Active);
        // Static, so it is assigned in both cases and the false one can't inherit the true one's
        // value.
        KZConexionDirecta.AnfitrionEnRed = forcesPieces;
        LiveFor(2);

        var ears = new GameObject("Ears").Add<ThingsJoin.Ears>();
        NetworkServer.Destroy(Find.ByName("Crate 3")!);
        ears.Run(ThingsScene.Wreck());
        LiveFor(6);
        // The sign would swing for minutes.
        foreach (var piece in ThingsJoin.Pieces()) piece.Get<Body>()!.Kinematic = true;
        // Joins after the sounds have been made and the pieces stilled, so it can learn of the
        // wreck only from the state it is given.
        var late = Join();
        LiveFor(3);
        Model.SetItem(NetTrial.StateKey, new NetString(NetTrial.End));
        Live(() => guests.TrueForAll(static guest => guest.Events.Contains("end")));

        var damage = ThingsJoin.Damage();
        foreach (var part in new[] { "Pane is gone", "Crate 2 is gone", "Crate 1 has", "Plank 2 is loose", "Left yarn is cut" })
            Assert.Contains(part, damage);
        Assert.True(Find.ByName("Post")!.Transform.Up.Y < 0.99f, "The post is not bent.");
        // Position and up direction alternate, piece by piece, and are compared by index, so a
        // guest must list its pieces in the host's order. A turn about a piece's own up axis goes
        // unnoticed.
        Vector3[] poses = [.. ThingsJoin.Pieces().SelectMany(static piece => new[] { piece.Position, piece.Up })];
        foreach (var guest in guests)
        {
            Assert.True(damage == Told(guest, "damage").Single(), $"Here: {damage}\nThere: {Told(guest, "damage").Single()}");
            Vector3[] theirs = [.. Told(guest, "at").Select(static line => new Vector3([.. line.Split(' ').Select(Number)]))];
            Assert.Equal(poses, theirs, static (here, there) => Vector3.Distance(here, there) < 0.05f);
        }
        Assert.True(ears.ToString() == Told(early, "heard").Single(), $"Here: {ears} There: {Told(early, "heard").Single()}");
        // No digit but zero may appear: the latecomer has the damage, but none of the sounds that
        // went with it.
        Assert.DoesNotMatch("[1-9]", Told(late, "heard").Single());

        static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
    }

    public override void Dispose()
    {
        guests.ForEach(static guest => guest.Dispose());
        base.Dispose();
    }

    /// <summary>
    /// For the topic "at" the prefix ": at " is five characters, the topic's length and three more,
    /// so ": at 1 2 3" gives "1 2 3".
    /// </summary>
    static IEnumerable<string> Told(Guest guest, string topic) =>
        guest.Lines.Where(line => line.StartsWith($": {topic} ")).Select(line => line[(topic.Length + 3)..]);

    Guest Join()
    {
        var guest = new Guest("things-join", port, "-loss", "10", "-latency", "10");
        guests.Add(guest);
        Live(() => guest.Events.Contains($"sees {BreakYard.Key}"));
        return guest;
    }

    void Live(Func<bool> until) => Assert.True(Guest.Live(until, 60, guests), string.Join('\n', guests.SelectMany(static guest => guest.Lines)));

    void LiveFor(double seconds)
    {
        var end = Clock.RealNow + seconds;
        Live(() => Clock.RealNow > end);
    }
}
