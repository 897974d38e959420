namespace KZ.Tour;

/// <summary>Finds out by raycasts where a pilot can stand.</summary>
public static class Ground
{
    /// <summary>A fall that is deeper counts as no ground.</summary>
    const float SafeFall = 4;

    const float Stride = 0.4f, Sight = 14;
    const int Directions = 16;

    /// <summary>The layers of all that is no bruiser.</summary>
    public static int Stage => Physics.SeenLayers & ~Layers.Mask("Actor");

    /// <summary>Whether there is something to land on below a point, and nothing on the way that kills.</summary>
    public static bool IsBelow(Vector3 point) =>
        Physics.Ray(point, -Vector3.UnitY, out var ground, SafeFall, Stage) && KillVolumeBelow(point, ground.Distance) == null
        && ground.Body.Live()?.Get<InteractableObject>() is not
        { damageModifier: InteractableObject.Damage.Special_Road or InteractableObject.Damage.Special_Train };

    public static Collider? KillVolumeBelow(Vector3 point, float depth = 1000) =>
        Physics.Ray(point, -Vector3.UnitY, out var hit, depth, Layers.Mask("Kill Volume"), triggers: true) ? hit.Collider : null;

    /// <summary>The nearest place without ground, at the height of a point from which one can walk there in a straight line.</summary>
    public static Vector3? NearestDrop(Vector3 from)
    {
        Vector3? nearest = null;
        var least = Sight;
        for (var i = 0; i < Directions; i++)
        {
            var (sine, cosine) = MathF.SinCos(MathF.Tau * i / Directions);
            var way = new Vector3(sine, 0, cosine);
            var free = Physics.Ray(from, way, out var wall, least, Stage) && wall.Body == null ? wall.Distance : least;
            for (var distance = Stride; distance < free; distance += Stride)
            {
                if (IsBelow(from + way * distance)) continue;
                (nearest, least) = (from + way * distance, distance);
                break;
            }
        }
        return nearest;
    }

    /// <summary>The distance as seen from above.</summary>
    public static float Between(Vector3 one, Vector3 other) => ((one - other) with { Y = 0 }).Length();
}
