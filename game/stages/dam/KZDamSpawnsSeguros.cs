namespace KZ.Stages.Dam;

/// <summary>Moves each spawn point without ground below next to one that has ground, or else deactivates it.</summary>
public sealed class KZDamSpawnsSeguros : Component
{
    const float Above = 1.5f, RingsApart = 1.2f, MostStep = 1;
    const int Rings = 3, Spokes = 8;

    /// <summary>Greatest distance of the ground below a spawn point.</summary>
    public float sueloMaximo = 4;

    protected override void OnStarted()
    {
        var points = KZDamExtras.PointsOf(GameObject.Scene).ToLookup(point => TieneSuelo(point.Position, out _));
        if (!points[false].Any()) return;
        if (!points[true].Any())
        {
            Log.Warning("[Dam] Ningun punto de aparicion tiene suelo debajo: no se recoloca nada.");
            return;
        }
        foreach (var (desfase, point) in points[false].Index())
        {
            var was = point.Position;
            var nearest = points[true].MinBy(other => Vector3.DistanceSquared(other.Position, was))!;
            var moved = Recolocar(point, nearest, desfase);
            if (!moved) point.GameObject.SetActive(false);
            var outcome = moved ? $"movido junto a '{nearest.Name}' ({point.Position})" : "desactivado";
            Log.Warning($"[Dam] Punto de aparicion '{point.Name}' sin suelo en {was}: {outcome}.");
        }
    }

    bool TieneSuelo(Vector3 punto, out Vector3 suelo)
    {
        var found = Physics.Ray(punto + Vector3.UnitY * Above, -Vector3.UnitY, out var hit, sueloMaximo + Above);
        suelo = found ? hit.Point : default;
        return found;
    }

    /// <param name="desfase">Index of the point. The search begins three spokes further for each, so that the points spread out.</param>
    bool Recolocar(Transform point, Transform chosen, int desfase)
    {
        if (!TieneSuelo(chosen.Position, out var ground)) return false;
        for (var i = 0; i < Rings * Spokes; i++)
        {
            var (sine, cosine) = MathF.SinCos((3 * desfase + i) * MathF.Tau / Spokes);
            var candidate = chosen.Position + new Vector3(cosine, 0, sine) * ((i / Spokes + 1) * RingsApart);
            if (!TieneSuelo(candidate, out var below) || Math.Abs(below.Y - ground.Y) >= MostStep) continue;
            point.SetPose(candidate + Vector3.UnitY * (below.Y - ground.Y), chosen.Rotation);
            return true;
        }
        return false;
    }
}
