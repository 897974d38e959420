namespace KZ.DebugTools;

// Saves the pictures of the zombie's and the skeleton's test.
partial class KZPruebaZombi
{
    static string? chosenFolder;

    /// <summary>The folder for pictures. One that is set here must exist, the default one is created when needed.</summary>
    public static string CarpetaCapturas
    {
        get => chosenFolder ?? Path.Combine(Application.UserFolder, "Captures");
        set => chosenFolder = value;
    }

    /// <summary>Saves a picture of the scene without the developers' windows. Does nothing in headless mode.</summary>
    /// <remarks>Call this at the end of a frame, because elbows, ears and health bars are placed late.</remarks>
    public static void Captura(string nombre, Vector3 mirar, Vector3 desde)
    {
        if (!Application.CanDraw) return;
        var target = new CameraTexture(960, 540);
        var camera = new GameObject("KZ Camara captura").Add<Camera>();
        try
        {
            camera.FieldOfView = 55;
            camera.Near = 0.05f;
            camera.Target = target;
            camera.Mask = ~(1 << Core.Loading.LoadScreenSystem.Layer);
            camera.Transform.Position = desde;
            camera.Transform.LookAt(mirar);
            camera.Draw();

            if (chosenFolder is null) Directory.CreateDirectory(CarpetaCapturas);
            var path = Path.GetFullPath(Path.Combine(CarpetaCapturas, nombre));
            File.WriteAllBytes(path, target.Read()!.ToPng());
            Log.Info($"[Zombi] captura {path}");
        }
        catch (Exception failure)
        {
            Log.Warning($"[Zombi] captura fallida: {failure.Message}");
        }
        finally
        {
            camera.GameObject.Destroy();
            target.Destroy();
        }
    }

    internal static void ResetStatics() => chosenFolder = null;
}
