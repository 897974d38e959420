/*
 * Runs the client's side of the network trial and prints its events for whoever reads the console.
 * Joiner registers the stage, hooks up the events and then launches the client, in that order.
 * From then on the host leads through one key of the network model: "record" starts a
 * PoseRecorder, and "end" saves the movement, prints the closing lines and quits. After a model
 * reset the component subscribes anew and, with -again, joins once more.
 */
using KZ.Core;
using Skein.Components.Client;
using Skein.Objects;
using static KZ.Show.Guest;

namespace KZ.Show;

/// <summary>Joins a host and tells on the console what happens, so that a person or a test can follow.</summary>
public sealed class NetJoin : GameScene
{
    public override string Name => "net-join";
    public override string Shows => "joins net-host; -port N, -loss PERCENT and -latency MILLISECONDS make the line worse, "
        + "-record FILE keeps the movement, -again 1 comes back after each end";

    public override void Build() => new GameObject("Guest").Add<Joiner>();

    sealed class Joiner : Component
    {
        protected override void OnStarted()
        {
            // Joining loads the host's scene, and this component has to outlive the change to go
            // on listening.
            GameObject.KeepAcrossScenes();
            Run(Join());
        }

        IEnumerator<Wait> Join()
        {
            NetTrial.Register();
            yield return Wait.NextFrame;
            // The handlers must be in place before the launch, or the first events would go
            // untold.
            Follow();
            Launch();
        }

        static void Launch()
        {
            var manager = Global.Instance.WireManager!;
            WorsenLine(manager);
            // The address is this same machine; host and client both fall back to NetTrial.Port,
            // so they meet without a -port option.
            manager.LaunchClient("127.0.0.1", (int)NetTrial.Number("-port", NetTrial.Port));
        }

        /// <summary>
        /// The events are static and nothing is unhooked here, so a second call would print each
        /// line twice.
        /// </summary>
        void Follow()
        {
            Skein.NetworkManager.OnClientPreLoad += static () => Tell("OnClientPreLoad");
            Skein.NetworkManager.OnClientStarted += static () => Tell("OnClientStarted");
            Skein.NetworkManager.OnClientConnected += static () => Tell("OnClientConnected");
            Skein.NetworkManager.OnClientStopped += static () => Tell("OnClientStopped");
            Skein.NetworkManager.OnNetCleanup += static () => Tell("OnNetCleanup");
            Skein.NetworkManager.OnConnectFailed += static () => Tell("OnConnectFailed");
            Wire.NetworkManager.OnNetworkSceneLoaded += static () => Tell($"OnNetworkSceneLoaded {Scenes.Active.Name}");
            NetClientCatchUp.OnModelCatchupComplete += static () => Tell("OnModelCatchupComplete");
            // Nobody would answer the dialog before the next join.
            Global.Instance.UIDirector!.OnDisconnectUIOverride += static _ => { };
            NetClientExit.OnClientDisconnected += static reason => Tell($"OnClientDisconnected {reason}");
            Skein.Bootstrap.SkeinBootstrapper.OnNetModelResetBegan += static () => Tell("OnNetModelResetBegan");
            Skein.Bootstrap.SkeinBootstrapper.OnNetModelResetComplete += () =>
            {
                Tell("OnNetModelResetComplete");
                // Subscribing comes before the new launch, so that the next session's first state
                // is not missed. Without -again the number is 0 and the client stays out.
                Listen();
                if (NetTrial.Number("-again") > 0) Launch();
            };
            Listen();
        }

        // The host says through the model what is to be done; each session has a new model.
        void Listen() => Global.Instance.Model!.Subscribe<NetString>(NetTrial.StateKey, state =>
        {
            // A key that is not set gives null, which matches no case.
            switch (state?.Value)
            {
                case NetTrial.Record:
                    GameObject.Add<PoseRecorder>();
                    break;
                case NetTrial.End:
                    // Without -record, or if "record" never came and there is no recorder, nothing
                    // is saved and the ending goes on.
                    if (NetTrial.Text("-record") is { } file && Get<PoseRecorder>() is { } recorder) recorder.Recording.Save(file);
                    Console.WriteLine(Global.Instance.Model);
                    Tell($"member {Skein.Utils.NetUtils.GetLocalNetMember()?.ConnectionId}");
                    if (Find.First<Skein.CubeTest>() is { NetworkCounter: > 0 }) Tell("the cube counts");
                    Tell("end");
                    // Quitting comes last, once the file is written and the lines are out.
                    Engine.Quit();
                    break;
            }
        });
    }
}
