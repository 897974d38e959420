/*
 * Joins a host on this machine without a pilot of its own, starts the client side of the model's
 * test and reports ten times a second. The coroutine ends once the test has no model any more.
 */
using KZ.Content;
using KZ.Core;
using KZ.Networking;
using Skein.Model;
using Skein.TDD;

namespace KZ.Show;

/// <summary>Joins a host as the client of the model's test, and keeps telling what has arrived.</summary>
public sealed class ModelGuest : GameScene
{
    public override string Name => "model-join";
    public override string Shows => "joins a host that tests its model, and tells its numbers and build: -port N";

    public override void Build() => Global.Instance.Run(Report());

    static IEnumerator<Wait> Report()
    {
        yield return Wait.NextFrame;
        LocalGame.Enter(0);
        RemoteGame.Join("127.0.0.1", (int)NetTrial.Number("-port", NetTrial.Port));
        var test = Global.Instance.Model!.GameObject.Add<NetModelTest>();
        test.StartClientTest();
        while (test._Model != null)
        {
            var build = test._Model.GetItem<PostCompileInfo>(NetModelKeys.DEBUG_SERVER_INFO);
            // Until the host's build has arrived it is null, which counts as different; dates are
            // compared too.
            Guest.Tell($"{test.Describe()} {(build?.Equals(PostCompileInfo.Instance, ignoreDate: false) is true ? "same build" : "")}");
            yield return 0.1f;
        }
    }
}
