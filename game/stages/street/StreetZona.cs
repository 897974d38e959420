using Voriz;

namespace KZ.Stages.Street;

/// <summary>
/// A zone of the toy town for one wave: the box that players wake it by, the spawn points of its enemies, and their garage.
/// </summary>
public sealed class StreetZona : Component
{
    public string nombre = "Zona";

    /// <summary>The box in local space.</summary>
    public Vector3 centro, tamano = new(4, 4, 12);

    public List<Transform?> puntosAparicion = [];
    public Transform? puntoLuchadorGrande;
    public KZPuertaGaraje? garaje;
    public bool cerrarGarajeAlTerminar;

    /// <summary>Status text, for debugging only.</summary>
    public string estado = "";

    /// <summary>Whether the hips of a living player are inside the box.</summary>
    public bool HayJugadorDentro()
    {
        foreach (var actor in Actor.CachedActors)
        {
            if (actor == null || actor.IsAI || actor.actorState == Actor.ActorState.Dead) continue;
            if (actor.bodyHandeler.Live()?.Hips is not { Found: true } hips) continue;
            if (Vector3.LessThanOrEqualAll(Vector3.Abs(Transform.PointToLocal(hips.Position) - centro), tamano / 2)) return true;
        }
        return false;
    }

    /// <summary>
    /// Spawn pose of an enemy. More enemies than points stand in circles round the points. Returns false without a point.
    /// </summary>
    public bool Aparicion(int indice, bool grande, out Vector3 posicion, out Quaternion rotacion, out Transform? ancla)
    {
        posicion = Vector3.Zero;
        rotacion = Quaternion.Identity;
        ancla = null;
        var offset = Vector3.Zero;
        if (grande && puntoLuchadorGrande != null)
        {
            ancla = puntoLuchadorGrande;
        }
        else if (puntosAparicion.Count > 0)
        {
            var (lap, point) = Math.DivRem(indice, puntosAparicion.Count);
            var (sine, cosine) = MathF.SinCos(2.4f * lap + indice);
            ancla = puntosAparicion[point];
            offset = new Vector3(cosine, 0, sine) * Math.Min(0.7f * lap, 2);
        }
        if (ancla == null) return false;
        (posicion, rotacion) = (ancla.Position + offset, ancla.Rotation);
        return true;
    }
}
