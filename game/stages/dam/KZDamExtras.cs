using KZ.Networking.Utils.Spawn;

namespace KZ.Stages.Dam;

/// <summary>Adds the check of the spawn points to the dam's scene whenever the scene loads.</summary>
public static class KZDamExtras
{
    public const string NombreEscena = "Dam";

    const string RootName = "KZ Dam Extras";

    /// <summary>Prepares the scene if it is loaded, and whenever it loads later.</summary>
    public static void Iniciar()
    {
        Scenes.Loaded -= AlCargar;
        Scenes.Loaded += AlCargar;
        foreach (var scene in Scenes.All) AlCargar(scene, LoadMode.Single);
    }

    public static void AlCargar(Scene escena, LoadMode modo)
    {
        if (!escena.Loaded || !escena.Name.Equals(NombreEscena, StringComparison.OrdinalIgnoreCase)) return;
        if (escena.Roots.Any(static root => root.Name == RootName)) return;
        var extras = new GameObject(RootName);
        if (extras.Scene != escena) Scenes.Move(extras, escena);
        extras.Add<KZDamSpawnsSeguros>();
    }

    /// <summary>Mean height and position of a scene's active spawn points. Returns false when there are none.</summary>
    public static bool AlturaCoronacion(Scene escena, out float altura, out Vector3 centro)
    {
        var points = PointsOf(escena);
        centro = points.Aggregate(Vector3.Zero, static (sum, point) => sum + point.Position) / Math.Max(points.Count, 1);
        altura = centro.Y;
        return points.Count > 0;
    }

    internal static List<Transform> PointsOf(Scene? scene) =>
        [.. Find.All<KZSpawnPoint>().Where(point => point.GameObject.Scene == scene).Select(static point => point.Transform)];
}
