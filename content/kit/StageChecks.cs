using KZ.Gamemodes;
using static KZ.Networking.Utils.Spawn.KZSpawnPoint;

namespace KZ.Content;

/// <summary>Validates a stage once it has come to life, before anything moves. Each fault is logged as an error that names it.</summary>
static class StageChecks
{
    const float Elbowroom = 1.2f, BaseRoom = 2, SteepestWalk = 25.5f, BodyRadius = 0.35f, Graze = 0.02f;

    static int Solid => Physics.SeenLayers & ~Layers.Mask("Actor");

    public static void Run(Stage stage)
    {
        foreach (var fault in Starts(stage).Concat(Ramps(stage)).Concat(Overlaps(stage)).Concat(Points(stage)))
            Log.Error($"Stage {stage.Key}: {fault}.");
    }

    static IEnumerable<string> Starts(Stage stage)
    {
        var starts = stage.StartPoints.Where(static point => point != null && point.GameObject.Active)
            .Select(static point => point.Transform.Position).ToList();
        var apart = stage.Modes.HasFlag(GameModeEnum.CaptureTheFlag) && !stage.HasBases ? BaseRoom : Elbowroom;
        var found = new Collider[1];
        foreach (var (i, at) in starts.Index())
        {
            var start = FormattableString.Invariant($"the start at ({at.X:0.#}, {at.Y:0.#}, {at.Z:0.#})");
            if (!Physics.Ray(at + Vector3.UnitY * 0.1f, -Vector3.UnitY, out _, 0.5f, Solid)) yield return $"{start} has no floor";
            if (Physics.OverlapBox(at + Vector3.UnitY * 0.95f, new(BodyRadius, 0.55f, BodyRadius), Quaternion.Identity, found, Solid) > 0)
                yield return $"{start} has no head room, because of \"{found[0].Name}\"";
            if (!Physics.Ray(at + Vector3.UnitY, -Vector3.UnitY, out _, layers: Layers.Mask("Kill Volume"), triggers: true))
                yield return $"{start} has no kill volume below";
            if (starts.Take(i).Any(other => Vector3.Distance(other, at) < apart - Graze))
                yield return FormattableString.Invariant($"{start} is closer than {apart} m to another");
        }
    }

    static IEnumerable<string> Ramps(Stage stage) => stage.Bench.Pieces
        .Where(static piece => piece.IsRamp && piece.Collider != null && Maths.Angle(piece.Transform.Up, Vector3.UnitY) > SteepestWalk)
        .Select(static ramp => $"the ramp \"{ramp.Object.Name}\" is steeper than 25 degrees, and is no slide");

    /// <summary>Finds loose bodies that overlap a collider from the start: the physics would shoot them out.</summary>
    static IEnumerable<string> Overlaps(Stage stage)
    {
        var things = stage.Bench.Pieces.Select(static piece => piece.Object).Concat(stage.LaidToys)
            .Where(static thing => thing != null && thing.Active);
        var near = new Collider[32];
        var told = new HashSet<Body>();
        foreach (var body in things.Select(static thing => thing.Get<Body>()))
        {
            if (body == null || body.Kinematic || body.Get<Joint>() != null) continue;
            foreach (var own in body.GetAllInChildren<Collider>().Where(static collider => !collider.Trigger))
            {
                var count = Physics.OverlapBox(own.Bounds.Centre, own.Bounds.Extents, Quaternion.Identity, near, Solid);
                if (near.Take(count).FirstOrDefault(other => Jams(body, own, other)).Live() is { } other && told.Add(body))
                    yield return $"the loose \"{body.Name}\" overlaps \"{other.Name}\"";
            }
        }
    }

    static bool Jams(Body body, Collider own, Collider other) =>
        other.Body != body && Physics.Collide(own.GameObject.Layer, other.GameObject.Layer)
        && !other.GameObject.GetAllInParents<Joint>().Exists(joint => joint.Connected == body)
        && Physics.Overlap(own, other, out _, out var depth) && depth > Graze;

    static IEnumerable<string> Points(Stage stage)
    {
        if (!Has(SpawnPoints.Start)) yield return "it has no starts";
        if (stage.Modes.HasFlag(GameModeEnum.Waves) && !stage.HasEnemies) yield return "it offers waves, and has no points for enemies";
        if (stage.Modes.HasFlag(GameModeEnum.KingOfTheHill) && !Has(SpawnPointTypes.HillPoint))
            yield return "it offers koth, and has no hill";
        if (stage.Modes.HasFlag(GameModeEnum.Football) && !Has(SpawnPointTypes.FootballPoint))
            yield return "it offers football, and has no spot for the ball";

        bool Has(SpawnPointTypes type) => stage.Points.Exists(point => point.SpawnPointType.HasFlag(type));
    }
}
