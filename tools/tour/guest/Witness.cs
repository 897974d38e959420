using Costumes;
using KZ.Environment.Breakable;
using KZ.Networking.Components.Client;
using KZ.Networking.Messaging.Messages;
using KZ.Networking.Utils;
using Skein.Components;
using Skein.Pooling;
using Skein.StateSync.Routers;
using Voriz;
using Wire;

namespace KZ.Tour;

/// <summary>Writes down what one machine has of a match: every solid collider, synced or not, who lives, the scores, rounds and banners.</summary>
sealed class Witness
{
    const int FramesPerSearch = 5;

    readonly Dictionary<Collider, (int Place, ObjectHealth? Health, LooseHat? Hat)> things = [];
    readonly Dictionary<string, int> places = [];
    readonly List<Task> saves = [];
    PoseRecording? recording;

    /// <summary>The rounds and banners, in order.</summary>
    public List<string> Diary { get; } = [];

    public bool Records => recording is not null;

    /// <summary>Begins the diary, once this machine's client has started.</summary>
    public void Listen()
    {
        Diary.Clear();
        NetRoundOrganiser.Instance!.OnGameStart += () => Diary.Add("a round begins");
        NetRoundOrganiser.Instance.OnGameEnded += () => Diary.Add("the round ends");
        // These events outlive a match, so an older subscription goes first.
        KZClientTextMessage.OnMessageReceived -= Note;
        KZClientTextMessage.OnMessageReceived += Note;
    }

    public void Begin() => recording = new PoseRecording();

    /// <summary>Ends a stretch of recording, which is written into a file while the match goes on.</summary>
    public void End(string file)
    {
        (var stretch, recording) = (recording!, null);
        things.Clear();
        places.Clear();
        saves.Add(Task.Run(() => stretch.Of(stretch.Names).Save(file)));
    }

    /// <summary>Waits until all files are written.</summary>
    public void Finish() => Task.WaitAll(saves);

    public void Look(double time)
    {
        if (recording is null) return;
        if (recording.Times.Count % FramesPerSearch == 0) Search();
        // A fact is a thing that is there for as long as it holds.
        var facts = Facts().Select(PlaceOf).ToList();

        var poses = new (Vector3, Quaternion)[recording.Names.Count];
        Array.Fill(poses, PoseRecording.Absent);
        foreach (var fact in facts) poses[fact] = (Vector3.Zero, Quaternion.Identity);
        // A worn hat is drawn where the head is, and touches nothing.
        foreach (var (collider, (place, health, hat)) in things)
            if (collider != null && IsInPlay(collider) && health.Live() is not { IsBroken: true } && hat.Live() is not { HasFallen: false })
                poses[place] = (collider.Transform.Position, collider.Transform.Rotation);
        recording.Times.Add(time);
        recording.Frames.Add(poses);
    }

    static IEnumerable<string> Facts() =>
    [
        .. Actor.CachedActors.Where(static actor => actor.actorState != Actor.ActorState.Dead).Select(static actor => $"the life of {actor.netId}"),
        .. KZNetUtils.GetActiveCrewIDs().Select(static crew =>
            $"the score {KZNetUtils.GetCrewMapScore(crew)}, {KZNetUtils.GetCrewPlaylistScore(crew)} of crew {crew}"),
        Game.Tool.KZNightMode.CurrentIsNight ? "the night" : "the day",
    ];

    /// <summary>Whether a collider is local to each machine, such as shards, or the hidden ball on which a bruiser rolls.</summary>
    static bool IsOwn(Collider collider) =>
        Shard.Is(collider) || collider.GetInParents<PooledLocalItem>() != null || collider.Name == "actor_ball_collider"
        || collider.Body.Live() is { Kinematic: false } && collider.GetInParents<Stages.Summit.TelefericoController>() != null;

    // Pools park their things far above, and toys fall and roll for ever, further than a position can be told.
    static bool IsInPlay(Collider collider) =>
        collider.GameObject.Active && Vector3.LessThanAll(Vector3.Abs(collider.Transform.Position), new Vector3(0.9f * PoseSyncRouter.DefaultSyncRange));

    static string PathOf(Transform at)
    {
        // The server alone renames its gulls.
        var name = at.Get<Game.Critters.BirdActor>() != null ? "Gull" : at.GameObject.Template.Live()?.Name ?? at.Name;
        if (at.Get<NetworkIdentity>() is { netId.Value: > 0 } identity) return $"{name} {identity.netId}";
        if (at.Get<Stages.Street.KZCamionTrafico>() is { } truck) return $"Truck {truck.idRed}";
        // A hat may lie about or sit on another's head, and only the host hangs it below that head.
        if (at.Get<LooseHat>() != null
            && Find.All<RigidbodySyncRouter>().Find(router => router.SyncTarget.Live()?.Transform == at).Live() is { } owner)
            return $"{at.Name} of {owner.Get<NetworkIdentity>()!.netId}";
        if (at.Parent == null) return at.Name;
        var namesakes = Enumerable.Range(0, at.Index).Count(sibling => at.Parent.GetChild(sibling).Name == at.Name);
        return $"{PathOf(at.Parent)}/{at.Name}{(namesakes > 0 ? $"[{namesakes}]" : "")}";
    }

    void Note(NetServerMessage banner) => Diary.Add($"banner {banner.message.ReplaceLineEndings(" ")}");

    int PlaceOf(string name)
    {
        if (places.TryAdd(name, recording!.Names.Count)) recording.Names.Add(name);
        return places[name];
    }

    void Search()
    {
        foreach (var gone in things.Keys.Where(static collider => collider == null || IsOwn(collider)).ToList()) things.Remove(gone);
        foreach (var collider in Find.All<Collider>())
        {
            if (things.ContainsKey(collider) || collider.Trigger || IsOwn(collider)) continue;
            var path = PathOf(collider.Transform);
            var place = PlaceOf(path);
            for (var copy = 2; things.Values.Any(thing => thing.Place == place); copy++) place = PlaceOf($"{path} ({copy})");
            things[collider] = (place, collider.GetInParents<ObjectHealth>(), collider.Get<LooseHat>());
        }
    }
}
