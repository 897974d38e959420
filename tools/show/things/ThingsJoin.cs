using KZ.Content;
using KZ.Core;
using KZ.Environment.Breakable;
using KZ.Misc;
using KZ.Networking;
using Skein.Environment.Fracturing;
using Skein.Objects;
using Skein.StateSync.Routers;

namespace KZ.Show;

/// <summary>Joins a host that stands in the yard, and tells what it has seen and heard when the host asks through the model.</summary>
public sealed class ThingsJoin : GameScene
{
    public override string Name => "things-join";
    public override string Shows => "joins a host in the yard of things; -port N, -loss PERCENT, -latency MILLISECONDS";

    public override void Build() => new GameObject("Witness").Add<Joiner>();

    /// <summary>Lists things that are broken, cracked, cut, loose or removed.</summary>
    public static string Damage() => string.Join(", ", Find.All<Component>(inactive: true).Select(static part => part switch
    {
        ObjectHealth { IsBroken: false, Left: < 1 } worn => $"{part.Name} has {worn.Left:F2}",
        NetFractureSync { _hasFractured: true, GameObject.Active: false } => $"{part.Name} is gone",
        Cable { IsBroken: true } => $"{part.Name} is cut",
        Networking.Sync.JointBreakSyncTrigger nail when nail.Joint == null => $"{part.Name} is loose",
        _ => null,
    }).OfType<string>().Order(StringComparer.Ordinal));

    /// <summary>The synced bodies of the stage, in the order of their ids. The pot lid is none while somebody carries it.</summary>
    public static List<Transform> Pieces() =>
    [
        .. Find.All<RigidbodySyncRouter>().Where(static router => router.KZEsDelMapa() && router.GetInParents<Voriz.Actor>() == null)
            .OrderBy(static router => router.netId.Value).Select(static router => router.Transform),
    ];

    /// <summary>Counts the sounds of things that begin to play.</summary>
    public sealed class Ears : Component
    {
        static readonly string[] Kinds = ["wood", "metal", "plastic", "rubber", "snap", "burst", "shatter"];

        readonly List<string> heard = [];
        Dictionary<AudioSource, (AudioClip? Clip, float Time)> playing = [];

        public override string ToString() => string.Join(", ", Kinds.Select(kind => $"{kind} {heard.Count(clip => clip.StartsWith(kind))}"));

        protected override void OnLateFrame()
        {
            var now = Find.All<AudioSource>().Where(static source => source.Playing).ToDictionary(static source => source, static source => (source.Clip, source.Time));
            foreach (var (source, (clip, time)) in now)
            {
                // A pooled source may begin the same clip anew in the frame in which the last one ended.
                if (!playing.TryGetValue(source, out var before) || before.Clip != clip || before.Time > time) heard.Add(clip.Live()?.Name ?? "");
            }
            playing = now;
        }
    }

    sealed class Joiner : Component
    {
        protected override void OnStarted()
        {
            GameObject.KeepAcrossScenes();
            var ears = GameObject.Add<Ears>();
            BreakYard.Register();
            LocalGame.Enter(0);
            Guest.WorsenLine(Global.Instance.WireManager!);
            Core.Loading.LoadScreenSystem.OnLoadingScreenHidden += static () => Guest.Tell($"sees {Scenes.Active.Name}");
            RemoteGame.Join("127.0.0.1", (int)NetTrial.Number("-port", NetTrial.Port));
            Global.Instance.Model!.Subscribe<NetString>(NetTrial.StateKey, state =>
            {
                if (state?.Value != NetTrial.End) return;
                Console.WriteLine($": damage {Damage()}");
                Console.WriteLine($": heard {ears}");
                foreach (var piece in Pieces())
                    foreach (var point in (ReadOnlySpan<Vector3>)[piece.Position, piece.Up])
                        Console.WriteLine(FormattableString.Invariant($": at {point.X} {point.Y} {point.Z}"));
                Guest.Tell("end");
            });
        }
    }
}
