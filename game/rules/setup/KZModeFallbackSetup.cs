using KZ.Core;
using KZ.Game.Data;
using KZ.Gamemodes.CTF;
using KZ.Networking.Utils.Spawn;
using Wire;
using static KZ.Networking.Utils.Spawn.KZSpawnPoint;

namespace KZ.Gamemodes;

/// <summary>Makes hill points, flag points and bases from the players' points, on a stage that has none of its own.</summary>
public static class KZModeFallbackSetup
{
    public const int HillPointCount = 3;

    /// <summary>The tag of the places where a stage wants its bases. Crews are assigned to them when the round begins.</summary>
    public const string BasePlace = "Base Place";

    /// <summary>
    /// The tag of the places where a stage wants its flags. With more crews than such places, each flag stands on its base.
    /// </summary>
    public const string FlagPlace = "Flag Place";

    const SpawnPointTypes AnyTime = SpawnPointTypes.StartPoint | SpawnPointTypes.RespawnPoint;

    static readonly List<GameObject> _generated = [];

    // A hill point on unsafe ground. It is destroyed with its stage, which also ends the anchoring.
    static GameObject? unsafePoint;

    /// <summary>Whether the hill must not move, because no safe ground was found on this stage.</summary>
    public static bool AnchorHill => unsafePoint != null;

    static int KillLayer => Layers.Find("Kill Volume");
    static CaptureTheFlagData? FlagData => Global.Instance.SceneLoader.Live()?.CaptureTheFlagData;

    public static void EnsureHillPoints()
    {
        if (HasPoints(SpawnPointTypes.HillPoint) || PlayerSpawnPositions() is not { Count: > 0 } places) return;
        var centre = Centre(places);
        var grounded = places.OrderBy(place => Vector3.DistanceSquared(place, centre)).Select(Ground).ToList();
        var safe = grounded.FindAll(static place => IsSafe(place, 2.5f));
        foreach (var place in (safe.Count > 0 ? safe : grounded).Take(HillPointCount))
        {
            var point = CreatePoint("KZ Hill Point", place, SpawnPointTypes.HillPoint | AnyTime, PARMVALUES.KZ_SPAWNTEAM_OPEN);
            if (safe.Count == 0) unsafePoint = point;
        }
    }

    public static void EnsureFlagBases(List<int> crewIds)
    {
        var (hasFlagPoints, hasBases) = (HasPoints(SpawnPointTypes.CTFFlag), Find.First<FlagCapturePoint>() != null);
        if (hasFlagPoints && hasBases) return;
        var places = PlayerSpawnPositions();
        var safe = places.FindAll(static place => IsSafe(Ground(place), 1.5f));
        List<Vector3> marked = Marked(BasePlace), stands = Marked(FlagPlace);
        if (stands.Count < crewIds.Count) stands.Clear();
        var spread = SpreadPositions(marked.Count >= crewIds.Count ? marked : safe.Count < crewIds.Count ? places : safe, crewIds.Count);
        for (var i = 0; i < crewIds.Count && spread.Count > 0; i++)
        {
            var crew = crewIds[i];
            var ground = Ground(spread[i % spread.Count]);
            var stand = stands.Count == 0 ? ground : stands.MinBy(place => Vector3.DistanceSquared(place, ground));
            stands.Remove(stand);
            if (!hasFlagPoints)
                CreatePoint($"KZ Flag Point {crew}", Ground(stand) + Vector3.UnitY / 2, SpawnPointTypes.CTFFlag | AnyTime, crew);
            if (!hasBases) CreateCapturePoint(crew, ground, FlagLayer());
        }

        static List<Vector3> Marked(string tag) => Find.AllByTag(tag).ConvertAll(static place => place.Transform.Position);
    }

    /// <summary>Destroys everything that has been created here.</summary>
    public static void Clear()
    {
        _generated.ForEach(static made => made.Destroy());
        _generated.Clear();
    }

    public static bool HasPoints(SpawnPointTypes type) => Find.All<KZSpawnPoint>().Exists(point => point.SpawnPointType.HasFlag(type));

    public static List<Vector3> PlayerSpawnPositions() =>
    [
        .. Find.All<KZSpawnPoint>().Where(static point => point.SpawnPointType.HasFlag(SpawnPointTypes.Player))
            .Select(static point => point.Transform.Position),
    ];

    public static Vector3 Centre(List<Vector3> places) => places.Aggregate(Vector3.Add) / places.Count;

    /// <summary>The ground below a place, or the place itself.</summary>
    public static Vector3 Ground(Vector3 place) => GroundBelow(place, 20, -1)?.Point ?? place;

    /// <summary>The lift, basket or lorry that a place on the ground travels with, or null.</summary>
    public static Body? DeckBelow(Vector3 place) => GroundBelow(place, 1.5f, -1)?.Body.Live() is { } body && IsDeck(body) ? body : null;

    /// <summary>All lifts, baskets and lorries of the stage.</summary>
    public static List<Body> Decks() => Find.All<Body>().FindAll(IsDeck);

    /// <summary>Whether no kill volume is near, and the ground is level for a metre all round.</summary>
    public static bool IsSafe(Vector3 place, float radius)
    {
        Span<Collider> found = [null!];
        if (KillLayer >= 0 && Physics.OverlapBox(place + Vector3.UnitY * 1.5f, new Vector3(radius, 2.5f, radius), Quaternion.Identity, found,
            1 << KillLayer, triggers: true) > 0) return false;

        var solid = Enumerable.Range(0, 32).Where(static layer => layer != KillLayer && Physics.Collide(layer, 0))
            .Aggregate(0, static (mask, layer) => mask | 1 << layer);
        Vector3[] offsets = [Vector3.Zero, Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ];
        return Array.TrueForAll(offsets, offset => GroundBelow(place + offset, 1.5f, solid) is { } ground && Math.Abs(ground.Point.Y - place.Y) <= 0.5f);
    }

    public static GameObject CreatePoint(string name, Vector3 place, SpawnPointTypes type, int team)
    {
        var point = new GameObject(name) { Transform = { Position = place } };
        if (DeckBelow(place).Live() is { } deck) point.Transform.SetParent(deck.Transform);
        point.Add<KZSpawnPoint>(made => made.Configure(type, team));
        return Keep(point);
    }

    /// <summary>Chooses a number of the candidates, each as far as possible from those chosen before.</summary>
    public static List<Vector3> SpreadPositions(List<Vector3> candidates, int count)
    {
        if (candidates.Count == 0) return [];
        var centre = Centre(candidates);
        List<Vector3> chosen = [candidates.MaxBy(place => Vector3.DistanceSquared(place, centre))];
        while (chosen.Count < Math.Min(count, candidates.Count))
            chosen.Add(candidates.MaxBy(place => chosen.Min(other => Vector3.DistanceSquared(place, other))));
        return chosen;
    }

    /// <summary>The layer of the stage's flag; -1 without one.</summary>
    public static int FlagLayer() => FlagData.Live()?.Flag.Live()?.Specimen.Live()?.Layer ?? -1;

    /// <summary>
    /// Creates a crew's base from the template in the flag data, so that other machines can create it too; null without a template.
    /// </summary>
    public static GameObject? CreateCapturePoint(int crewId, Vector3 place, int flagLayer)
    {
        if (FlagData.Live()?.CapturePoint.Live()?.Instantiate(place, active: false) is not { } made) return null;
        (made.Name, made.Layer) = ($"KZ Flag Capture Point {crewId}", LayerCollidingWith(flagLayer));
        made.Get<FlagCapturePoint>()!.CrewID = crewId;
        made.SetActive(true);
        if (NetworkServer.active) NetworkServer.Spawn(made);
        return Keep(made);
    }

    public static int LayerCollidingWith(int layer) => layer < 0 ? 0 : Enumerable.Range(0, 32)
        .FirstOrDefault(other => other != KillLayer && Layers.NameOf(other) != "" && Physics.Collide(other, layer), Math.Max(KillLayer, 0));

    static bool IsDeck(Body body) => body.Get<InteractableObject>() is { movingPlatform: true };

    // Skips bruisers, who stand on their points by now, and toys that lie about.
    static RayHit? GroundBelow(Vector3 place, float depth, int layers)
    {
        const float skin = 0.01f;
        var from = place + Vector3.UnitY / 2;
        for (; Physics.Ray(from, -Vector3.UnitY, out var hit, depth, layers); from.Y -= hit.Distance + skin, depth -= hit.Distance + skin)
        {
            var loose = hit.Collider.GetInParents<Voriz.Actor>() != null
                || hit.Collider.Body is { Kinematic: false } && hit.Collider.Get<InteractableObject>() is { damageModifier: InteractableObject.Damage.Object };
            if (!loose) return hit;
        }
        return null;
    }

    static GameObject Keep(GameObject made)
    {
        _generated.RemoveAll(static old => old == null);
        _generated.Add(made);
        return made;
    }

    internal static void ResetStatics()
    {
        _generated.Clear();
        unsafePoint = null;
    }
}
