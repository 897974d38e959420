using KZ.Networking.Utils.Spawn;

namespace KZ.Stages.Dam;

/// <summary>Gives the dam's scene its check of the spawn points, each time that it is loaded.</summary>
public static class KZDamExtras
{
    public const string NombreEscena = "Dam";

    const string RootName = "KZ Dam Extras";

    /// <summary>Treats the scenes that are there, and all that come.</summary>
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

    /// <summary>The mean height and place of a scene's active spawn points; false when it has none.</summary>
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
