/*
 * Hands out spawn points from one static list, which points join when they are enabled and leave
 * when they are disabled. A scene change stores the new stage's patterns, and PrepSpawnLayout then
 * picks one and disables the points it leaves out, so it has to run before points are requested. A
 * request is filtered by GetMatchingPoints; start points then go through ClaimStartPoint, while
 * other kinds are picked at random. The chosen point is locked through Use, which keeps it out of
 * later requests that skip locked points.
 */
using KZ.Core;
using KZ.Networking.Objects;
using KZ.Networking.Utils.Spawn;
using Skein.Components.Server;
using Skein.Utils;
using static KZ.Networking.Utils.Spawn.KZSpawnPoint;
using static KZ.Networking.Utils.Spawn.PARAMKEYS;
using static KZ.Networking.Utils.Spawn.PARMVALUES;

namespace KZ.Networking.Components.Server;

/// <summary>Chooses spawn points for bruisers and objects, among the enabled points of the stage.</summary>
public sealed class KZServerSpawnManager : NetServerSpawnManager
{
    static readonly List<KZSpawnPoint> _spawnPoints = [];

    SpawnPatternCarrier? _spawnInfo;
    SpawnPatternCarrier.Pattern? _activePattern;

    public static void Register(KZSpawnPoint point) => _spawnPoints.Add(point);
    public static void Unregister(KZSpawnPoint point) => _spawnPoints.Remove(point);

    /// <summary>The points that match a request, evaluated lazily; with <paramref name="overrideFree"/> locked ones too.</summary>
    public static IEnumerable<KZSpawnPoint> GetMatchingPoints(SpawnParams? parameters, bool overrideFree, out SpawnPointTypes type)
    {
        // Without a type this is 0, and HasFlag(0) is true for every point, so any kind matches.
        type = Read<SpawnPointTypes>(parameters, KZ_SPAWNPARAM_TYPE, 0);
        // The caller gets the requested type, not the substitute, so a respawn that falls back to
        // start points is still picked at random and claims nothing.
        var wanted = Available(type);
        var team = Read(parameters, KZ_SPAWNPARAM_TEAM, KZ_SPAWNTEAM_OPEN);
        var group = Read(parameters, KZ_SPAWNPARAM_GROUP, KZ_SPAWNGROUP_DONTCARE);
        var mustBeFree = !overrideFree && Read(parameters, KZ_SPAWNPARAM_FREE, true);
        var skipLocked = !overrideFree && Read(parameters, KZ_SPAWNPARAM_OVERRIDE, true);
        // The parameters are already read here, but the list is filtered only on enumeration;
        // enabling or disabling a point during that would break the loop.
        return _spawnPoints.Where(point =>
            point.SpawnPointType.HasFlag(wanted)
            && !(skipLocked && point.Locked)
            && (!mustBeFree || point.Free)
            && (group == KZ_SPAWNGROUP_DONTCARE || point.GroupIndex == group || point.GroupIndex == KZ_SPAWNGROUP_OPEN)
            && (team == KZ_SPAWNTEAM_DONTCARE || point.TeamIndex == team || point.TeamIndex == KZ_SPAWNTEAM_OPEN));
    }

    /// <summary>Applies the stage's spawn pattern, and sorts the bruisers for spawning: crew by crew, the largest first.</summary>
    public void PrepSpawnLayout(List<NetBruiser> bruisers)
    {
        if (_spawnInfo != null) _activePattern = _spawnInfo.FindActivePattern();
        if (_activePattern is not null) Apply(_activePattern);

        var sizes = bruisers.CountBy(static bruiser => bruiser.CrewId).ToDictionary();
        // The sort below is stable, so this shuffle decides the order within a crew.
        UtilityFunctions.Shuffle(bruisers);
        // The crew id keeps crews of equal size apart: sizes 2, 3 and 2 for crews 1, 2 and 3 give
        // 2 2 2 1 1 3 3. The array must be filled before the list is cleared, as the query reads
        // that list.
        NetBruiser[] ordered = [.. bruisers.OrderByDescending(bruiser => sizes[bruiser.CrewId]).ThenBy(static bruiser => bruiser.CrewId)];
        bruisers.Clear();
        bruisers.AddRange(ordered);
    }

    public override SkeinSpawnPosition? RetrieveSpawnPointForPlayer<T>(T player, SpawnParams? parameters) => GetSpawnPoint(parameters);

    public override SkeinSpawnPosition[] RetrieveAllSpawnPoints(SpawnParams? parameters) =>
        [.. GetMatchingPoints(parameters, overrideFree: true, out _)];

    protected override void OnAttached()
    {
        base.OnAttached();
        Scenes.ActiveChanged += OnSceneChanged;
    }

    protected override void OnDestroyed() => Scenes.ActiveChanged -= OnSceneChanged;

    void OnSceneChanged(Scene previous, Scene next)
    {
        if (!Global.HasInstance || Global.Instance.SceneLoader == null) return;
        _spawnInfo = Global.Instance.SceneLoader.SpawnPattern;
        // Otherwise a stage without patterns would get the previous stage's pattern applied.
        _activePattern = null;
    }

    static void Apply(SpawnPatternCarrier.Pattern pattern)
    {
        // A point that is switched off leaves the list at once, so a copy is iterated.
        foreach (var point in _spawnPoints.ToArray())
            if (point.ID != AlwaysActive && !pattern.SpawnOptions.Contains(point.ID)) point.Enabled = false;
    }

    static KZSpawnPoint? GetSpawnPoint(SpawnParams? parameters)
    {
        var matches = GetMatchingPoints(parameters, overrideFree: false, out var type).ToList();
        // Null parameters give type 0, which lacks the StartPoint flag, so ClaimStartPoint never
        // receives null.
        var point = type.HasFlag(SpawnPointTypes.StartPoint) ? ClaimStartPoint(matches, parameters!) : Any(matches);
        if (point != null) point.Use(parameters);
        return point;
    }

    /// <summary>The crew's own start point, or another that becomes its own: an open one, or at worst another crew's.</summary>
    static KZSpawnPoint? ClaimStartPoint(List<KZSpawnPoint> matches, SpawnParams parameters)
    {
        var team = Read(parameters, KZ_SPAWNPARAM_TEAM, KZ_SPAWNTEAM_OPEN);
        if (matches.Count == 0)
        {
            // The copy keeps the caller's own request unchanged.
            var anybodys = parameters.Copy();
            anybodys.ChangeParam(KZ_SPAWNPARAM_TEAM, KZ_SPAWNTEAM_DONTCARE);
            matches.AddRange(GetMatchingPoints(anybodys, overrideFree: false, out _));
        }
        // Open requests skip the search, which would return the first open point instead of a
        // random one.
        var point = team == KZ_SPAWNTEAM_OPEN ? null : matches.Find(match => match.TeamIndex == team);
        if (point == null) point = Any(matches);
        // Crew 2 taking an open point (-1) turns it into 2, so its later requests prefer this
        // point while it matches.
        if (point != null) point.TeamIndex = team;
        return point;
    }

    /// <summary>On a stage without respawn points, bruisers respawn at its start points.</summary>
    static SpawnPointTypes Available(SpawnPointTypes type)
    {
        var respawn = type.HasFlag(SpawnPointTypes.RespawnPoint) && (type & (SpawnPointTypes.Player | SpawnPointTypes.AI)) != 0;
        if (!respawn || _spawnPoints.Exists(point => point.SpawnPointType.HasFlag(type))) return type;
        // Player and RespawnPoint, 1 + 8 = 9, become Player and StartPoint, 1 + 4 = 5.
        return type & ~SpawnPointTypes.RespawnPoint | SpawnPointTypes.StartPoint;
    }

    static KZSpawnPoint? Any(List<KZSpawnPoint> points) => points.Count == 0 ? null : Dice.Shared.Pick(points);

    /// <summary>
    /// The fallback also applies when the stored value has another type: a spawn type stored as a
    /// plain int is not found.
    /// </summary>
    static T Read<T>(SpawnParams? parameters, string key, T otherwise) where T : struct =>
        parameters is not null && parameters.GetParam(key, out T value) ? value : otherwise;

    internal static void ResetStatics() => _spawnPoints.Clear();
}
