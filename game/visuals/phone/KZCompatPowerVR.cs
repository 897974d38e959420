namespace KZ.Movil;

/// <summary>
/// A workaround for a family of chips on which stacked cameras cannot draw over each other. Each camera of a stack draws into a texture of
/// its own, and the main camera shows those textures on a canvas above everything else that it draws, but below its fade.
/// </summary>
public sealed class KZCompatPowerVR : Component
{
    public enum ModoUi { Apagado, Textura, PilaRenderer0, BaseDirecto, BaseDirectoRenderer0, TexturaDespues, Cadena }

    const int ProfundidadUiPrimero = -100, OrdenCanvas = 10_000;

    /// <summary>Cameras whose names contain this stay in their stacks.</summary>
    const string Exempt = "UIAdditional";

    static KZCompatPowerVR? _instancia;

    readonly List<Capa> _capas = [];
    readonly HashSet<Camera> _convertidas = [];
    ModoUi _modo;
    float _escalaGuardada = -1;
    bool _renderersListos;
    Canvas? _canvas;
    Material? _materialComposicion;

    /// <summary>The workaround in use. The others are not implemented.</summary>
    public static int Modo => (int)ModoUi.Textura;

    public static bool Activo => _instancia != null;
    public static int Convertidas => _instancia.Live()?._convertidas.Count ?? 0;
    public static string ModoEnUso => _instancia.Live() is { } instance ? NombreModo(instance._modo) : "ninguno";
    public static bool EsTextura => Modo is (int)ModoUi.Textura or (int)ModoUi.TexturaDespues;

    /// <summary>Start-up hook.</summary>
    public static void Crear()
    {
        if (_instancia != null || !KZPlataforma.EsMovil || !KZCalidadMovil.GpuPowerVR) return;
        var made = new GameObject("KZ Compat PowerVR");
        made.KeepAcrossScenes();
        _instancia = made.Add<KZCompatPowerVR>(static instance => instance._modo = ModoUi.Textura);
        Log.Info("[PowerVR] Modo de UI: " + ModoEnUso);
    }

    public static string NombreModo(ModoUi modo) => modo switch
    {
        ModoUi.Apagado => "Apagado",
        ModoUi.Textura => "1 Textura",
        ModoUi.PilaRenderer0 => "2 Pila + renderer 0",
        ModoUi.BaseDirecto => "3 Base directo",
        ModoUi.TexturaDespues => "5 Textura, UI despues",
        ModoUi.Cadena => "6 Cadena",
        _ => "4 Base + renderer 0",
    };

    protected override void OnEnabled()
    {
        Camera.BeforeDrawing += AntesDeCamara;
        Camera.AfterDrawing += DespuesDeCamara;
    }

    // Runs late, after other components have enabled cameras, or a new one would draw into the stack for a frame.
    protected override void OnLateFrame()
    {
        if (!_renderersListos)
        {
            _renderersListos = true;
            KZDiagnostico.CampoIntermedia?.Set(0);
        }
        for (var i = 0; i < Camera.Active.Count; i++)
            if (Camera.Active[i].Live() is { Stacked: true } camera && camera.Target == null && !camera.Name.Contains(Exempt)) Unstack(camera);
        for (var i = _capas.Count - 1; i >= 0; i--) Refrescar(_capas[i]);
    }

    protected override void OnDisabled()
    {
        Camera.BeforeDrawing -= AntesDeCamara;
        Camera.AfterDrawing -= DespuesDeCamara;
    }

    internal static void ResetStatics() => _instancia = null;

    void Unstack(Camera camera)
    {
        camera.Stacked = false;
        camera.Effects = false;
        camera.DepthTexture = false;
        camera.Backdrop = Backdrop.Colour;
        camera.Background = Colour.Clear;
        if (!_convertidas.Add(camera)) return;
        _capas.Add(new Capa(camera, CreateImage("Capa " + camera.Name)));
        camera.Depth = _capas.Count + ProfundidadUiPrimero;
        Log.Info($"[PowerVR] Camara {camera.Name} fuera de la pila ({NombreModo(_modo)}), profundidad {camera.Depth}");
    }

    Image CreateImage(string name)
    {
        if (_canvas == null)
        {
            _canvas = RectArea.Create("KZ Compat PowerVR UI", Transform).GameObject.Add<Canvas>(static canvas =>
            {
                canvas.Mode = CanvasMode.Camera;
                canvas.SortingOrder = OrdenCanvas;
                canvas.OnTop = true;
            });
            _materialComposicion = Material.Make("KZComposicionUI");
            if (_materialComposicion == null) Log.Warning("[PowerVR] Sin shader de composicion: los bordes de la UI se veran algo oscuros.");
        }
        var image = RectArea.Create(name, _canvas.Transform).Stretch().GameObject.Add<Image>();
        image.Material = _materialComposicion;
        image.TakesHits = false;
        return image;
    }

    void Refrescar(Capa layer)
    {
        if (layer.Camara == null)
        {
            layer.Textura.Live()?.Destroy();
            layer.Imagen.GameObject.Destroy();
            _capas.Remove(layer);
            _convertidas.RemoveWhere(static camera => camera == null);
            return;
        }
        layer.Imagen.Enabled = layer.Camara.ActiveAndEnabled;
        if (!layer.Camara.ActiveAndEnabled) return;
        if (layer.Textura == null || (layer.Textura.Width, layer.Textura.Height) != (Window.Width, Window.Height))
        {
            layer.Textura.Live()?.Destroy();
            layer.Imagen.Texture = layer.Textura = new CameraTexture(Window.Width, Window.Height) { Name = "KZ UI " + layer.Camara.Name };
        }
        layer.Camara.Target = layer.Textura;
        if (Camera.Main.Live() is not { } main) return;
        _canvas!.Camera = main;
        // The canvas follows the main camera's mask, which does not always include the same layers.
        _canvas.GameObject.SetLayerBelow(BitOperations.TrailingZeroCount(main.Mask) & 31);
    }

    /// <summary>Draws the interface at full resolution, whatever the render scale.</summary>
    void AntesDeCamara(Camera camera)
    {
        if (_escalaGuardada >= 0 || !_convertidas.Contains(camera)) return;
        _escalaGuardada = PictureSettings.RenderScale;
        PictureSettings.RenderScale = 1;
    }

    void DespuesDeCamara(Camera camera)
    {
        if (_escalaGuardada < 0) return;
        PictureSettings.RenderScale = _escalaGuardada;
        _escalaGuardada = -1;
    }

    /// <summary>A camera that has been taken out of its stack, and the image that shows its texture.</summary>
    sealed class Capa(Camera camara, Image imagen)
    {
        public readonly Camera Camara = camara;
        public readonly Image Imagen = imagen;
        public CameraTexture? Textura;
    }
}
