namespace KZ.Camara;

// The zone of an interior, a box that all players must be in. It comes from the scene or the settings, or is estimated from the walls.
partial class KZCamarasInteriores
{
    static readonly Colour Inside = new(0.3f, 1, 0.3f), Outside = new(1, 0.75f, 0);

    /// <summary>
    /// A line along all twelve edges of a box, as a list of corners. The bits of a corner are its signs along x, y and z.
    /// </summary>
    static ReadOnlySpan<byte> Corners => [0, 1, 5, 4, 0, 2, 3, 1, 3, 7, 5, 7, 6, 4, 6, 2];

    public static (Vector3 Centre, Quaternion Rotation, Vector3 Size) Zona(Interior interior)
    {
        if (interior.zonaEscena.Live() is { } box)
            return (box.Transform.PointToWorld(box.Centre), box.Transform.Rotation, box.Size * Vector3.Abs(box.Transform.WorldScale));

        AsegurarZona(interior);
        var settings = interior.ajustes;
        return (interior.marcador.Position + settings.zonaCentro, Maths.FromEuler(0, settings.zonaGiro, 0), settings.zonaTamano);
    }

    public static bool PuntoEnZona(Interior interior, Vector3 point, out float volume)
    {
        var (centre, rotation, size) = Zona(interior);
        volume = size.X * size.Y * size.Z;
        return Vector3.LessThanOrEqualAll(Vector3.Abs(Vector3.Transform(point - centre, Quaternion.Inverse(rotation))), size / 2);
    }

    /// <summary>Estimates the zone of an interior that has none, from the walls around its camera. Saving the settings keeps it.</summary>
    public static void AsegurarZona(Interior interior)
    {
        var settings = interior.ajustes;
        if (interior.zonaEscena != null || interior.marcador == null || settings.zonaTamano.LengthSquared() > 0.01f) return;

        var camera = interior.PosicionCamara;
        var from = camera - new Vector3(0, 1.2f, 0);
        var floor = camera.Y - (WallAlong(camera, -Vector3.UnitY, 10) ?? 4);
        var least = new Vector3(from.X - Room(-Vector3.UnitX), floor, from.Z - Room(-Vector3.UnitZ));
        var most = new Vector3(from.X + Room(Vector3.UnitX), camera.Y + 0.5f, from.Z + Room(Vector3.UnitZ));
        settings.zonaCentro = (least + most) / 2 - interior.marcador.Position;
        (settings.zonaTamano, settings.zonaGiro) = (Vector3.Max(most - least, Vector3.One), 0);

        float Room(Vector3 direction) => WallAlong(from, direction, 25) ?? 8;
    }

    /// <summary>The distance to the next wall, past loose props and bruisers.</summary>
    static float? WallAlong(Vector3 from, Vector3 direction, float length)
    {
        var hits = new List<RayHit>();
        // The layer excludes bruisers, because their bodies are kinematic on a client.
        Physics.RayAll(from, direction, hits, length, Physics.SeenLayers & ~Layers.Mask("Actor"));
        foreach (var hit in hits)
            if (hit.Body == null || hit.Body.Kinematic) return hit.Distance;
        return null;
    }

    void DrawZones()
    {
        foreach (var interior in _interiores)
        {
            var shown = interior == MostrarZona && interior.marcador != null;
            if (shown && interior.linea == null)
            {
                interior.linea = new GameObject("KZ Zona " + interior.nombre, Transform).Add<LineRenderer>(static line =>
                {
                    line.Points = new Vector3[Corners.Length];
                    line.Width = 0.06f;
                    line.CastsShadows = false;
                    line.ReceivesShadows = false;
                });
            }
            interior.linea.Live()?.Enabled = shown;
            if (!shown) continue;

            var (centre, rotation, size) = Zona(interior);
            for (var i = 0; i < Corners.Length; i++)
            {
                var corner = new Vector3(Corners[i] & 1, Corners[i] >> 1 & 1, Corners[i] >> 2) - new Vector3(0.5f);
                interior.linea!.Points[i] = centre + Vector3.Transform(corner * size, rotation);
            }
            interior.linea!.Colour = interior == _activo ? Inside : Outside;
        }
    }
}
