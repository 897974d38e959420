namespace KZ.DebugTools;

// The pictures that the zombie's and the skeleton's test leave behind.
partial class KZPruebaZombi
{
    static string? chosenFolder;

    /// <summary>Where captures go. A folder that is set here must exist; the usual one is made when it is needed.</summary>
    public static string CarpetaCapturas
    {
        get => chosenFolder ?? Path.Combine(Application.UserFolder, "Captures");
        set => chosenFolder = value;
    }

    /// <summary>Writes a picture of the scene without the developer windows; does nothing where nothing can draw.</summary>
    /// <remarks>Wait for the end of the frame first: elbows, ears and health bars take their places late.</remarks>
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
