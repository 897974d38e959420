using KZ.Networking.Utils.Spawn;
using static KZ.Networking.Utils.Spawn.KZSpawnPoint;

namespace KZ.Content;

/// <summary>Adds spawn points in a stage's recipe, at places on the ground. Give a point an <c>ID</c> to let patterns disable it.</summary>
/// <remarks>Crews claim start points, which then stay locked, so a stage needs respawn points of its own.</remarks>
public static class SpawnPoints
{
    public const SpawnPointTypes Start = SpawnPointTypes.Player | SpawnPointTypes.StartPoint;
    public const SpawnPointTypes Respawn = SpawnPointTypes.Player | SpawnPointTypes.RespawnPoint;
    public const SpawnPointTypes Enemy = SpawnPointTypes.AI | SpawnPointTypes.RespawnPoint;

    /// <summary>The kinds of point where a round's hill begins, and where one that has fallen is replaced.</summary>
    public const SpawnPointTypes FirstHill = SpawnPointTypes.HillPoint | SpawnPointTypes.StartPoint,
        NextHill = SpawnPointTypes.HillPoint | SpawnPointTypes.RespawnPoint;

    /// <summary>The distance between the members of a crew: close, but with room to swing an arm.</summary>
    const float Elbowroom = 1.25f;

    /// <summary>The height at which feet begin above the ground, so that they are not in it.</summary>
    const float Clearance = 0.02f;

    /// <summary>Adds one point that faces a place.</summary>
    public static KZSpawnPoint One(SpawnPointTypes type, Vector3 at, Vector3 facing, int team = PARMVALUES.KZ_SPAWNTEAM_OPEN) =>
        Add<KZSpawnPoint>(type, at, facing, team);

    /// <summary>Adds points in a line, both ends included, which face a place.</summary>
    public static KZSpawnPoint[] Row(
        SpawnPointTypes type, int count, Vector3 from, Vector3 to, Vector3 facing, int team = PARMVALUES.KZ_SPAWNTEAM_OPEN) =>
        [.. Enumerable.Range(0, count).Select(i => One(type, Vector3.Lerp(from, to, count == 1 ? 0.5f : i / (count - 1f)), facing, team))];

    /// <summary>
    /// Adds points on an ellipse with radii along x and z, facing its centre; the turn is in degrees from +z to the first.
    /// </summary>
    public static KZSpawnPoint[] Ring(SpawnPointTypes type, int count, Vector3 centre, Vector2 radii, float turn = 0) =>
    [
        .. Enumerable.Range(0, count).Select(i => MathF.SinCos((turn + 360f * i / count) * Maths.ToRadians))
            .Select(way => One(type, centre + new Vector3(way.Sin * radii.X, 0, way.Cos * radii.Y), centre)),
    ];

    /// <summary>
    /// Adds a circle on which all who take part are spread evenly. With a share below 1 it is an arc that begins towards a place.
    /// </summary>
    /// <remarks>The first crew that starts here claims the circle. Others come to it when they find no open point.</remarks>
    public static KZSpawnCircle Circle(SpawnPointTypes type, Vector3 centre, float radius, float share = 1, Vector3? beginning = null)
    {
        var circle = Add<KZSpawnCircle>(type, centre, beginning ?? centre + Vector3.UnitZ, PARMVALUES.KZ_SPAWNTEAM_OPEN);
        circle._raduis = radius;
        circle._segment = share;
        // An arc is filled from one end, so that crews stay together.
        if (share < 1) circle._startPointType = KZSpawnCircle.StartPoint.Round;
        return circle;
    }

    /// <summary>Adds start slots for one crew, two abreast and row behind row, which face a place.</summary>
    public static KZCrewSpawnPoint Crew(Vector3 at, Vector3 facing, int slots = 4, int team = PARMVALUES.KZ_SPAWNTEAM_OPEN)
    {
        var point = Add<KZCrewSpawnPoint>(Start, at, facing, team);
        point._options =
            [.. Enumerable.Range(0, slots).Select(static i => new KZCrewSpawnPoint.Options(new Vector3(i % 2 - 0.5f, 0, -(i / 2)) * Elbowroom))];
        return point;
    }

    static T Add<T>(SpawnPointTypes type, Vector3 at, Vector3 facing, int team) where T : KZSpawnPoint, new()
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
