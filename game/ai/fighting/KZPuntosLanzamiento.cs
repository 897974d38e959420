using KZ.Networking.Utils.Spawn;

namespace KZ.Game;

/// <summary>Places throw points along those borders of the navigation mesh beyond which a thrown bruiser falls to its death.</summary>
public static class KZPuntosLanzamiento
{
    public const string Etiqueta = "Throw Point", NombreRaiz = "AIThrowPoints (KZ)";

    /// <summary>
    /// The least distance between two points, the step along a border, and the distance beyond it at which the drop is measured.
    /// </summary>
    const float Separacion = 2.5f, PasoBorde = 1, Fuera = 1.2f;

    /// <summary>The least drop that kills, and the greatest that is measured.</summary>
    const float CaidaMinima = 6, AlcanceRayo = 60;

    /// <summary>An edge of the mesh: its vertices, the third vertex of its first triangle, and the number of its triangles.</summary>
    record struct Arista(int a, int b, int opuesto, int veces);

    /// <summary>Creates the points, unless the stage has one of its own.</summary>
    public static void Asegurar()
    {
        if (Find.ByTag(Etiqueta) != null) return;
        var (vertices, indices, _) = NavMesh.Triangulate();
        if (indices.Length < 3)
        {
            Log.Info("[KZ] Throw Points automaticos: el mapa no tiene NavMesh; la IA no podra lanzar al vacio.");
            return;
        }
        var candidates = Borders(vertices, indices).SelectMany(border => Candidates(vertices, border)).ToList();
        var points = new List<Vector3>();
        foreach (var candidate in candidates)
            if (points.TrueForAll(point => Vector3.Distance(point, candidate) >= Separacion)) points.Add(candidate);
        if (points.Count == 0)
        {
            Log.Info("[KZ] Throw Points automaticos: no se encontraron bordes con vacio en la NavMesh.");
            return;
        }

        var root = new GameObject(NombreRaiz);
        if (EscenaDelMapa() is var scene && scene != root.Scene) Scenes.Move(root, scene);
        foreach (var point in points)
        {
            // On a moving deck the points move along.
            var parent = NavMesh.NearestPoint(point, 1, out var floor) && floor.Deck != null ? floor.Deck : root.Transform;
            new GameObject(Etiqueta, parent) { Tag = Etiqueta }.Transform.Position = point + Vector3.UnitY;
        }
        Log.Info($"[KZ] Throw Points automaticos: {points.Count} en los bordes con vacio ({candidates.Count} muestras de borde) en '{scene.Name}'.");
    }

    /// <summary>Whether a bruiser that is thrown in a horizontal direction from a point of the mesh falls into the void.</summary>
    public static bool DaAlVacio(Vector3 p, Vector3 fuera)
    {
        var start = p + Vector3.UnitY;
        var end = start + fuera * Fuera;
        if (Physics.Line(start, end, out var wall, layers: ~0) && !Dinamico(wall.Collider)) return false;

        var hits = new List<RayHit>();
        Physics.RayAll(end, -Vector3.UnitY, hits, AlcanceRayo, layers: ~0, triggers: true);
        foreach (var hit in hits.OrderBy(static hit => hit.Distance))
        {
            if (hit.Collider is { Trigger: true, GameObject.Tag: "Helper (Kill Volume)" or "Helper (Falling Kill Volume)" }) return true;
            if (!hit.Collider.Trigger && !Dinamico(hit.Collider)) return p.Y - hit.Point.Y > CaidaMinima;
        }
        return true;
    }

    static bool Dinamico(Collider collider) => collider.Body != null && !collider.Body.Kinematic;

    internal static Scene EscenaDelMapa() => Find.First<KZSpawnPoint>(inactive: true).Live()?.GameObject.Scene ?? Scenes.Active;

    /// <summary>The edges that belong to only one triangle. Vertices within a grid of 5 cm count as one.</summary>
    static IEnumerable<Arista> Borders(Vector3[] vertices, int[] indices)
    {
        var firstAt = new Dictionary<Vector3, int>();
        var welded = vertices.Select(static vertex => Vector3.Round(vertex * 20) + Vector3.Zero)
            .Select((cell, index) => firstAt.TryAdd(cell, index) ? index : firstAt[cell]).ToArray();
        var sides = new OrderedDictionary<(int, int), Arista>();
        for (var i = 0; i + 2 < indices.Length; i += 3)
            for (var corner = 0; corner < 3; corner++)
                Sumar(sides, welded[indices[i + corner]], welded[indices[i + (corner + 1) % 3]], welded[indices[i + (corner + 2) % 3]]);
        return sides.Values.Where(static side => side.veces == 1);
    }

    static void Sumar(OrderedDictionary<(int, int), Arista> aristas, int a, int b, int opuesto)
    {
        var key = (Math.Min(a, b), Math.Max(a, b));
        aristas[key] = aristas.TryGetValue(key, out var known) ? known with { veces = known.veces + 1 } : new Arista(a, b, opuesto, 1);
    }

    static IEnumerable<Vector3> Candidates(Vector3[] vertices, Arista border)
    {
        var from = vertices[border.a];
        var along = vertices[border.b] - vertices[border.a];
        var length = (along with { Y = 0 }).Length();
        if (length < 0.05f) yield break;
        var outward = new Vector3(along.Z, 0, -along.X) / length;
        if (Vector3.Dot(outward, vertices[border.opuesto] - from) > 0) outward = -outward;

        var samples = Math.Max((int)(length / PasoBorde), 1);
        for (var i = 0; i < samples; i++)
            if (from + along * ((i + 0.5f) / samples) is var point && DaAlVacio(point, outward)) yield return point - outward * 0.3f;
    }
}
