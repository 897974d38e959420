/*
 * Runs the host's side of the trial from start to saved recording. Play is one long sequence: it
 * launches the host, changes to the trial's scene, spawns the bruisers, waits for a remote client,
 * records while Steer drives them, and lets them come to rest. Tell puts the trial's state into
 * the network model, where the Joiner of net-join reacts to it. Recording stays null until the
 * end, so a caller can use it to see that the trial is over.
 */
using KZ.Content;
using KZ.Core;
using KZ.NetworkedInput;
using KZ.Platform.Lobby;
using KZ.Tour;
using Skein.Components.Server;
using Skein.Objects;
using Voriz;
using Wire;

namespace KZ.Show;

/// <summary>Hosts the trial: waits for a remote player, lets everybody run into each other, then lets all come to rest.</summary>
public sealed class NetTrialHost : Component
{
    const float RunSeconds = 10, RestSeconds = 6;

    readonly List<Actor> bruisers = [];
    readonly Dice dice = new(5);

    public int Port = NetTrial.Port;

    /// <summary>The movement as it was here, once the trial is over.</summary>
    public PoseRecording? Recording { get; private set; }

    protected override void OnStarted()
    {
        GameObject.KeepAcrossScenes();
        Run(Play());
    }

    IEnumerator<Wait> Play()
    {
        NetTrial.Register();
        var player = Assets.Request<Template>("Player");
        yield return Wait.For(player);
        var global = Global.Instance;
        LobbyManager.Instance!.LobbyStates.SelfState = LobbyState.Game.Wireless;
        LobbyManager.Instance.LobbyStates.CurrentState = LobbyState.SetStates.Playing;
        // Port is read when the server loads, not here, so a value set after this component was
        // added still counts.
        Skein.NetworkManager.OnServerPreLoad += () => Skein.NetworkManager.NetServerConfig!.ServerPort = Port;
        LocalGame.NoMatch();
        global.WireManager!.LaunchHost();
        // The host's own client must be ready before the scene changes, and ready again afterwards
        // before anything is spawned.
        yield return Wait.Until(static () => ClientScene.ready);

        global.WireManager.Get<NetServerSceneManager>()!.ChangeScene(NetTrial.Scene);
        yield return Wait.Until(static () => Scenes.Active.Name == NetTrial.Scene && ClientScene.ready);
        for (var i = 0; i < NetTrial.Bruisers; i++)
        {
            // Two rows of four: bruiser 0 stands at x -2.1, z -1.4 and bruiser 7 at x 2.1, z 1.4.
            var made = player.Result!.Instantiate(new Vector3(i % 4 * 1.4f - 2.1f, 0.05f, i / 4 * 2.8f - 1.4f))!;
            NetworkServer.Spawn(made);
            bruisers.Add(made.Get<Actor>()!);
        }
        // A ready connection with id 0 is not enough to begin; the pattern also passes over empty
        // places in the list.
        yield return Wait.Until(static () => NetworkServer.connections.Any(static connection => connection is { connectionId: > 0, isReady: true }));
        // A client may report ready before its scene has loaded, and reports again then.
        yield return 2;

        // The recorder starts just before the clients are told, so both recordings cover the same
        // stretch.
        var recorder = GameObject.Add<PoseRecorder>();
        Tell(NetTrial.Record);
        // Ten seconds in steps of a half make 20 rounds, and in each the bruisers get a new
        // direction.
        for (var left = RunSeconds; left > 0; left -= 0.5f)
        {
            foreach (var bruiser in bruisers) Steer(bruiser);
            yield return 0.5f;
        }
        // Dead bruisers are steered no more; the recorder runs on through the rest, so the
        // settling is kept too.
        foreach (var bruiser in bruisers) bruiser.actorState = Actor.ActorState.Dead;
        yield return RestSeconds;
        Tell(NetTrial.End);
        Recording = recorder.Recording;
        if (NetTrial.Text("-record") is { } file) Recording.Save(file);
    }

    /// <summary>
    /// The random part reaches 3 each way. At x 4 the sum lies between -7 and -1, so the bruiser
    /// heads inwards; near the middle chance decides. Height is dropped before the direction is
    /// taken, and about one round in five holds jump.
    /// </summary>
    void Steer(Actor bruiser)
    {
        var input = bruiser.inputHandler!;
        // Mostly towards the middle, where the others are.
        var way = -bruiser.bodyHandeler.Ball.Position + new Vector3(dice.Range(-3f, 3f), 0, dice.Range(-3f, 3f));
        way = Maths.Direction(way with { Y = 0 });
        input.SetAnalogueInput(InputState.INPUT_HORIZONTAL_MOVEMENT, way.X);
        input.SetAnalogueInput(InputState.INPUT_VERTICAL_MOVEMENT, way.Z);
        input.SetDigitalInput(InputState.INPUT_JUMP, dice.Range(0f, 1f) < 0.2f);
    }

    /// <summary>
    /// The clients compare this text with NetTrial.Record and NetTrial.End, so both sides must use
    /// those constants.
    /// </summary>
    static void Tell(string state) => Global.Instance.Model!.SetItem(NetTrial.StateKey, new NetString(state));
}

/// <summary>The trial as its host sees it; start <c>net-join</c> beside it.</summary>
public sealed class NetHost : GameScene
{
    public override string Name => "net-host";
    public override string Shows => "hosts eight bruisers among crates and waits for net-join; -record FILE keeps the movement";

    public override void Build() => new GameObject("Host").Add<NetTrialHost>();
}
