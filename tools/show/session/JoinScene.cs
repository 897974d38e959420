/*
 * Makes this process a guest in a remote match and logs on the console what arrives there. Build
 * adds one Joiner, which first attaches handlers for events outside the round and then joins. When
 * the client starts, Follow attaches the handlers for the round, and these print the stage either
 * at once or a few seconds after a phase begins. The public static methods turn live objects into
 * single lines of text; most of them sort by network id, so that the order does not hang on how
 * the search finds the objects.
 */
using KZ.Content;
using KZ.Core;
using KZ.Game;
using KZ.Gamemodes.CTF;
using KZ.Networking;
using KZ.Networking.Components.Client;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using Skein.Components;
using Skein.Components.Client;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;
using Voriz;
using static KZ.Show.Guest;

namespace KZ.Show;

/// <summary>Joins a match on another machine, and tells on the console what it sees of it.</summary>
public sealed class JoinScene : GameScene
{
    public override string Name => "join";

    public override string Shows =>
        "joins a match: -ip ADDRESS, -port N, -players N; -loss PERCENT and -latency MILLISECONDS make the line worse, " +
        "-again 1 leaves when a round starts and comes back";

    public override void Build() => new GameObject("Joiner").Add<Joiner>();

    sealed class Joiner : Component
    {
        /// <summary>
        /// Read from the command line at each use; a number above zero turns leaving and returning
        /// on.
        /// </summary>
        static bool Again => NetTrial.Number("-again") > 0;

        protected override void OnStarted()
        {
            // The Joiner has to outlive the change from this scene to the stages of the match,
            // because the delayed calls and the coroutines below run on it.
            GameObject.KeepAcrossScenes();
            GameObject.Add<CritterWatch>();
            Sampler.Register(static what => Tell($"stage {what}"));
            NetClientExit.OnClientDisconnected += static reason => Tell($"left {reason}");
            KZClientTextMessage.OnMessageReceived += static text => Tell($"text {text.message}");
            // The name bar is read a second after the setup, not within it. The delay runs on the
            // actor, and a bar that is gone or hides its name by then gives no line.
            Actor.OnNewActorSetup += static actor => actor.Later(() =>
            {
                if (actor.NameBar.Live() is { ShowName: true }) Note($"names {(actor.IsAI ? "a computer" : "a player")}");
            }, 1);
            Core.Loading.LoadScreenSystem.OnLoadingScreenHidden += static () => Tell($"sees {Scenes.Active.Name}");
            Join();
        }

        /// <summary>Lets a player of this guest who sits in a crane pull the stick back.</summary>
        protected override void OnLateFrame()
        {
            // Repeated in each late frame for as long as the player is in the Drive state; -1 is
            // the stick pulled fully back. Players in other states keep their own input.
            foreach (var own in Actor.LocalPlayers)
                if (own.actorState == Actor.ActorState.Drive) own.inputHandler!.SetAnalogueInput(NetworkedInput.InputState.INPUT_VERTICAL_MOVEMENT, -1);
        }

        /// <summary>
        /// Used for the first entry and again by LeaveAndReturn. The local players, one unless
        /// -players says otherwise, are entered and the line is worsened before the connection is
        /// opened, so both already hold for the first packets.
        /// </summary>
        void Join()
        {
            LocalGame.EnterMany((int)NetTrial.Number("-players", 1));
            WorsenLine(Global.Instance.WireManager!);
            // Attached before the call that joins, so that the start of the client cannot be
            // missed.
            Skein.NetworkManager.OnClientStarted += Follow;
            // Without -ip the guest looks for a host on its own machine, and without -port on the
            // port that NetTrial names.
            RemoteGame.Join(NetTrial.Text("-ip") ?? "127.0.0.1", (int)NetTrial.Number("-port", NetTrial.Port));
        }

        /// <summary>
        /// Runs when the client has started, and relies on the round organiser and the network
        /// model existing by then. The handlers of one event run in the order in which they are
        /// attached: at a round's start "start" is printed before the lines of TellStage.
        /// </summary>
        void Follow()
        {
            var round = NetRoundOrganiser.Instance!;
            round.OnServerClientsLoaded += static () => Tell("loaded");
            round.OnGameSetup += static () => Tell("setup");
            round.OnGameStart += static () => Tell("start");
            // The signals are searched for four seconds into the round, so those that appear later
            // are not followed.
            round.OnGameStart += () => Later(static () =>
            {
                foreach (var signal in Find.All<Voriz.WindUpSignal>()) signal.Began += static () => Note("wind-up");
            }, 4);
            round.OnGameEnded += static () => Tell("ended");
            round.OnPostGameEnded += static () => Tell("scores");
            round.OnPreLevelLoad += static () => Tell("next");
            round.OnClientJoined += static () => Tell("joined");
            NetUtils.Model!.Subscribe<NetInt>(NetModelKeys.GAME_STATE, static state =>
            {
                // The subscription can deliver null, which is passed over. The number is cast to
                // the enum so that the line shows the state's name; a value without a name prints
                // as a number.
                if (state is not null) Note($"state {(GameManagerNew.GameState)state.Value}");
            });

            round.OnGameStart += TellStage;
            // Safe to attach on every stage in the sense that Begin adds a watch only where it
            // finds a screen manager, and does nothing elsewhere.
            round.OnGameStart += RingWatch.Begin;
            // The stage's objects are looked up when the round starts, not when the client does,
            // and each shark gets a coroutine of its own.
            round.OnGameStart += () => Find.All<SharkActor>().ForEach(shark => Run(TellBite(shark)));
            round.OnGameStart += () => Find.All<BulbBreakerStopOnJointBreak>().ForEach(fitting => Run(TellBreak(fitting)));
            // Attached to two events, as a guest may arrive before a round is set up or in the
            // middle of one. Begin adds no second watch where one exists.
            round.OnGameSetup += TrackWatch.Begin;
            round.OnClientJoined += TrackWatch.Begin;
            round.OnGameStart += () => Later(static () => Note($"prizes {Prizes()}"), 3);
            round.OnGameStart += () => Later(static () => Note($"enemies {Enemies()}"), 4);
            round.OnGameEnded += static () => Note($"looks {Looks()}");
            // A guest that comes in the middle of a round has no start to wait for, so joining
            // prints the stage too, a second later.
            round.OnClientJoined += () => Later(TellStage, 1);
            round.OnPostGameEnded += TellScores;
            // Attached last, so the other handlers of the round's start that are attached here run
            // before the guest leaves.
            if (Again) round.OnGameStart += () => Run(LeaveAndReturn());
        }

        IEnumerator<Wait> LeaveAndReturn()
        {
            // Puts the disconnect into the next frame, outside the event call that started this
            // coroutine.
            yield return Wait.NextFrame;
            KZNetUtils.DisconnectSelf();
            // A dedicated host that is left alone needs a moment to begin again.
            yield return 4;
            // Goes through the whole entry again, local players and line settings included, with
            // the same options.
            Join();
        }

        /// <summary>The owners of all bruisers, and the poses of all things.</summary>
        static void TellStage()
        {
            // Three counts: all bruisers in the scene, those played on this machine, and the
            // player records in the network model. A record without a bruiser shows as a
            // difference between the first and the last.
            Note($"bruisers {Actor.CachedActors.Count} own {Actor.LocalPlayers.Count} records {NetUtils.GetPlayers<NetBruiser>().Count}");
            // The invariant format keeps the decimal point a point whatever the language of the
            // machine.
            foreach (var place in Places()) Note(FormattableString.Invariant($"at {place.X} {place.Y} {place.Z}"));
            Note($"drones {Drones()}");
            Note($"chains {Chains()}");
            // The lift's speed is printed with its modifier applied and rounded to a whole number;
            // stages without a lift print no such line.
            if (Find.First<Elevators_Chunk>().Live() is { } shaft) Note($"shaft {shaft.state} {shaft.speed * shaft.speedMod:0}");
            if (Scenes.Active.Name == StreetsRemake.Key) Note($"street {StreetWatch.State()}");
            Note($"harbour {Harbour()}");
            // Sorted from left to right by X. A fan counts as heard when its controller holds a
            // loop, whatever the loudness.
            Note("fans " + string.Join(", ", Find.All<Fan>().OrderBy(static fan => fan.Transform.Position.X).Select(static fan =>
                $"{fan.Transform.Position.X} pitch {fan.Get<Stages.Vents.FanAnimator>()!.Pitch} "
                + (fan.Controller.Loop != null ? "heard" : "silent"))));
            Note(Boards());
        }

        /// <summary>
        /// Waits for the mouth to open and then to close, so the line marks the end of a bite. It
        /// ends after the first one; the next round's start runs it anew.
        /// </summary>
        static IEnumerator<Wait> TellBite(SharkActor shark)
        {
            yield return Wait.Until(() => shark.mouthOpen);
            yield return Wait.Until(() => !shark.mouthOpen);
            Note("bite");
        }

        /// <summary>
        /// Ends after one line, since a fitting is reported only for the first time it is seen
        /// broken.
        /// </summary>
        static IEnumerator<Wait> TellBreak(BulbBreakerStopOnJointBreak fitting)
        {
            yield return Wait.Until(() => fitting._broken);
            Note($"fitting {fitting._id}");
        }

        /// <summary>
        /// Pairs of crew id and playlist score, such as "crews 0:2 1:1" for two crews with two
        /// points and one.
        /// </summary>
        static void TellScores() => Note(
            "crews " + string.Join(' ', KZNetUtils.GetActiveCrewIDs().Select(static id => $"{id}:{KZNetUtils.GetCrewPlaylistScore(id)}")));

        /// <summary>
        /// Starts the line with a colon and a space, which sets these details apart from text
        /// printed without that prefix.
        /// </summary>
        static void Note(string what) => Console.WriteLine($": {what}");
    }

    /// <summary>The boards that the travelling signs show.</summary>
    public static string Boards() => "boards " + string.Join(' ', Find.All<Sign>().OrderBy(static sign => sign.netId.Value)
        .Select(static sign => Array.FindIndex(sign.Boards, static board => board.ActiveSelf)));

    /// <summary>Everybody's costume, dyes and voice, and where fallen hats lie, to a metre.</summary>
    public static string Looks() => string.Join("; ", Actor.CachedActors.OrderBy(static actor => actor.netId.Value).Select(static actor =>
        $"{string.Join(' ', actor.Costume!.CostumeSaveItemList)} {actor.voice}"
        + (actor.CostumeCompRef!.Hat.Live() is { HasFallen: true } hat ? $" hat at {Vector3.Round(hat.Transform.Position)}" : "")));

    /// <summary>The colours of the boxes, and where the tip of the driven crane is, to a metre.</summary>
    public static string Harbour() => string.Join(' ', Find.All<ContainerTinter>().OrderBy(static box => box.netId.Value)
        .Select(static box => box.materialA!.Colour.ToHex())
        .Concat(Find.All<CraneController>().Select(static crane => $"{Vector3.Round(crane.HeadJibRB!.Position) + Vector3.Zero}")));

    /// <summary>The size and the colour of each computer bruiser, and whether the camera frames it for those who only watch.</summary>
    public static string Enemies() => string.Join(", ", Actor.CachedActors.Where(static actor => actor.IsAI)
        .OrderBy(static actor => actor.netId.Value).Select(static actor =>
            $"{actor.Transform.LocalScale.X * 100:0} % {actor.primaryColor}{(IsFramed(actor) ? " framed" : "")}"));

    /// <summary>
    /// True when one of the camera group's members is the very transform that this actor offers as
    /// camera target. Without a living group nobody is framed.
    /// </summary>
    static bool IsFramed(Actor actor) => CMTargetGroupPool.Instance!.AllLiving is { } living
        && Array.Exists(living.group.Members, member => member.Transform == actor.bodyHandeler.CameraTarget.PartTransform);

    /// <summary>The state of hills, flags and bases, and where the bases lie.</summary>
    public static string Prizes() => string.Join(", ", Find.All<Wire.NetworkIdentity>().OrderBy(static thing => thing.netId.Value)
        .Select(static thing =>
            thing.Get<TheHill>() is { } hill ? $"hill {hill.targetColor}" :
            thing.Get<Flag>() is { } flag ? $"flag {flag.CrewID} {KZNetUtils.GetCrewColour(flag.CrewID)}" :
            thing.Get<FlagCapturePoint>() is { } home ? $"base {home.CrewID} {home.Transform.Position:F1}" : null)
        .OfType<string>());

    /// <summary>For each chain, how worn its links are and where it has parted.</summary>
    public static string Chains() => string.Join(", ", Find.All<Content.Chain>().OrderBy(static chain => chain.netId.Value).Select(static chain =>
        string.Concat(chain.Links.Select((_, i) => chain.HasParted(i) ? "/" : $"{chain.HealthOf(i) * 9:0}"))));

    /// <summary>Where the networked things of the stage are, in the order of their ids; for a bruiser its hips.</summary>
    public static IEnumerable<Vector3> Places() => Find.All<Wire.NetworkIdentity>().OrderBy(static thing => thing.netId.Value)
        .Select(static thing => thing.Get<Actor>() is { } actor ? actor.bodyHandeler.Hips.Position : thing.Transform.Position)
        .Concat(Find.All<BuoyStageMechanics>().Select(static floe => floe.Transform.LocalScale).OrderBy(static size => size.X))
        .Concat(Find.All<Stages.Summit.TelefericoController>().OrderBy(static car => car.Name)
            .Select(static car => car.Transform.Find("Tub")!.Position))
        .Concat(Find.All<Stages.Dam.KZPuertaBatiente>().OrderBy(static door => door.Name)
            .Select(static door => door.Transform.PointToWorld(Vector3.UnitX)));

    /// <summary>The pitches of the stage's loops, which tell how its machines run.</summary>
    static string Drones() => string.Join(' ', Find.All<Audio.SceneAudioClip>().Select(static loop => loop.pitch).Order());
}
