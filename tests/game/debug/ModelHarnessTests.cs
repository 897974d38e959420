/*
 * Hosts a room, lets a guest join it, and reads from the guest's events whether builds, key
 * presses and numbers arrive.
 */
using KZ.DebugTools;
using KZ.Show;
using Skein.TDD;
using Tests.game.session;

namespace Tests.game.debug;

public sealed class ModelHarnessTests : SessionTest
{
    [Fact]
    public void A_second_machine_sees_the_numbers_the_keys_and_the_hosts_build()
    {
        Reboot("-dev");
        Host(HostKind.Room);
        var hands = new Hands();
        using var guest = new Guest("model-join", Port);
        Sees("[] same build");

        var test = KZ.Core.Global.Instance.Model!.GameObject.Add<NetModelTest>();
        test.StartServerTest();
        foreach (var key in (Key[])[Key.R, Key.U, Key.A, Key.A, Key.A, Key.U, Key.R])
        {
            // Each key is down for one frame and then released, so that the repeated A counts as
            // separate presses.
            hands.Keyboard.Queue(key);
            Frames(1);
            test.RunServerCollectionTest();
            hands.Keyboard.Queue();
            Frames(1);
        }
        Sees("0 0 [100 1]");

        Find.First<DeveloperOverlay>()!.StartModelTest(server: true);
        Sees("1 3 [100 1 2 3 4]");

        void Sees(string text) =>
            Assert.True(Guest.Live(() => guest.Events is [.., var last] && last.Contains(text), 30, guest), string.Join('\n', guest.Lines));
    }
}
