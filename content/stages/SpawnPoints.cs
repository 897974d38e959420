using KZ.Networking.Utils.Spawn;
using static KZ.Networking.Utils.Spawn.KZSpawnPoint;

namespace KZ.Content;

/// <summary>Lays spawn points in a stage's recipe, at places on the ground. Give one an <c>ID</c> to let patterns disable it.</summary>
/// <remarks>Start points are claimed by crews and stay locked, so a stage should have respawn points of their own.</remarks>
public static class SpawnPoints
{
    public const SpawnPointTypes Start = SpawnPointTypes.Player | SpawnPointTypes.StartPoint;
    public const SpawnPointTypes Respawn = SpawnPointTypes.Player | SpawnPointTypes.RespawnPoint;
    public const SpawnPointTypes Enemy = SpawnPointTypes.AI | SpawnPointTypes.RespawnPoint;

    /// <summary>Where a round's hill begins, and where one that has fallen is replaced.</summary>
    public const SpawnPointTypes FirstHill = SpawnPointTypes.HillPoint | SpawnPointTypes.StartPoint,
        NextHill = SpawnPointTypes.HillPoint | SpawnPointTypes.RespawnPoint;

    /// <summary>How far apart the members of a crew stand: close, but with room to swing an arm.</summary>
    const float Elbowroom = 1.25f;

    /// <summary>Feet begin just above the ground, not in it.</summary>
    const float Clearance = 0.02f;

    /// <summary>One point, turned towards a place.</summary>
    public static KZSpawnPoint One(SpawnPointTypes type, Vector3 at, Vector3 facing, int team = PARMVALUES.KZ_SPAWNTEAM_OPEN) =>
        Lay<KZSpawnPoint>(type, at, facing, team);

    /// <summary>Points in a line, with one at each end, all turned towards a place.</summary>
    public static KZSpawnPoint[] Row(
        SpawnPointTypes type, int count, Vector3 from, Vector3 to, Vector3 facing, int team = PARMVALUES.KZ_SPAWNTEAM_OPEN) =>
        [.. Enumerable.Range(0, count).Select(i => One(type, Vector3.Lerp(from, to, count == 1 ? 0.5f : i / (count - 1f)), facing, team))];

    /// <summary>Points on an ellipse with radii along x and z, facing its centre; the first is turned so many degrees from +z.</summary>
    public static KZSpawnPoint[] Ring(SpawnPointTypes type, int count, Vector3 centre, Vector2 radii, float turn = 0) =>
    [
        .. Enumerable.Range(0, count).Select(i => MathF.SinCos((turn + 360f * i / count) * Maths.ToRadians))
            .Select(way => One(type, centre + new Vector3(way.Sin * radii.X, 0, way.Cos * radii.Y), centre)),
    ];

    /// <summary>A circle that spreads as many as take part evenly; with a share below 1 an arc that begins towards a place.</summary>
    /// <remarks>The first crew that starts here claims it; the others come to it when they find no open point.</remarks>
    public static KZSpawnCircle Circle(SpawnPointTypes type, Vector3 centre, float radius, float share = 1, Vector3? beginning = null)
    {
        var circle = Lay<KZSpawnCircle>(type, centre, beginning ?? centre + Vector3.UnitZ, PARMVALUES.KZ_SPAWNTEAM_OPEN);
        (circle._raduis, circle._segment) = (radius, share);
        // Filled from one end, so that crews stay together.
        if (share < 1) circle._startPointType = KZSpawnCircle.StartPoint.Round;
        return circle;
    }

    /// <summary>Start slots for one crew, two abreast and row behind row, facing a place.</summary>
    public static KZCrewSpawnPoint Crew(Vector3 at, Vector3 facing, int slots = 4, int team = PARMVALUES.KZ_SPAWNTEAM_OPEN)
    {
        var point = Lay<KZCrewSpawnPoint>(Start, at, facing, team);
        point._options =
            [.. Enumerable.Range(0, slots).Select(static i => new KZCrewSpawnPoint.Options(new Vector3(i % 2 - 0.5f, 0, -(i / 2)) * Elbowroom))];
        return point;
    }

    static T Lay<T>(SpawnPointTypes type, Vector3 at, Vector3 facing, int team) where T : KZSpawnPoint, new()
    {
        var place = new GameObject(type.HasFlag(SpawnPointTypes.RespawnPoint) ? "Respawn point" : "Spawn point");
        place.Transform.Position = at + Vector3.UnitY * Clearance;
        if ((facing - at) with { Y = 0 } is var ahead && ahead != Vector3.Zero) place.Transform.Forward = Maths.Direction(ahead);
        return place.Add<T>(point =>
        {
            point.SpawnPointType = type;
            point.TeamIndex = team;
            point.ID = AlwaysActive;
        });
    }
}
