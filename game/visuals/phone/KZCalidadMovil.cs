using KZ.View.Effects;

namespace KZ.Movil;

/// <summary>
/// Applies a phone's graphics options to the picture and the physics, and lowers the quality while the phone is hot (thermal throttling).
/// </summary>
/// <remarks>On a phone these settings override those of the graphics manager. Elsewhere this class does nothing.</remarks>
public static partial class KZCalidadMovil
{
    const int MaxThrottling = 2;

    /// <summary>Cameras whose effects the options have switched off.</summary>
    static readonly HashSet<Camera> _sinPosprocesado = [];

    public static bool Activo { get; private set; }

    /// <summary>The preset that "automatic" stands for on this device.</summary>
    public static int PresetDispositivo { get; private set; } = KZOpcionesGraficas.PresetMedio;

    /// <summary>The options in use. This is a copy that no caller can change.</summary>
    public static KZOpcionesGraficas? Opciones { get; private set; }

    /// <summary>The level of thermal throttling, from 0 to 2.</summary>
    public static int BajadaTermica { get; private set; }

    /// <summary>The frame caps that the display supports.</summary>
    public static List<int> FpsDisponibles
    {
        get
        {
            var most = Math.Max(60, Window.Modes.Append(Window.Desktop).Max(static mode => (int)MathF.Round(mode.RefreshRate)));
            List<int> fps = [30, 45, 60];
            if (most >= 89) fps.Add(90);
            if (most >= 119) fps.Add(120);
            return fps;
        }
    }

    static int Throttling => Opciones is { termica: true } ? BajadaTermica : 0;

    /// <summary>Start-up hook.</summary>
    public static void Iniciar()
    {
        if (!KZPlataforma.EsMovil) return;
        Clock.LongestDelta = 0.1f;
        // Without a chip in the device file this is a desktop, whose own chip would be taken for a phone's weak one.
        PresetDispositivo = StandInDevice.Facts.Chip is null ? KZOpcionesGraficas.PresetUltra : Detectar();
        var opciones = KZOpcionesGraficas.Cargar() ?? new KZOpcionesGraficas();
        if (opciones.preset == KZOpcionesGraficas.PresetAuto) opciones.PonerPreset(KZOpcionesGraficas.PresetAuto, PresetDispositivo);
        Activo = true;
        Aplicar(opciones, guardar: false);
        Camera.BeforeDrawing -= AntesDeCamara;
        Camera.BeforeDrawing += AntesDeCamara;
        Scenes.ActiveChanged -= OnSceneChanged;
        Scenes.ActiveChanged += OnSceneChanged;
        KZTermicoMovil.Iniciar();
    }

    /// <summary>Applies a copy of the options, and stores it if asked to.</summary>
    public static void Aplicar(KZOpcionesGraficas? opciones, bool guardar)
    {
        if (opciones is null) return;
        var o = Opciones = opciones.Clonar();
        if (guardar) o.Guardar();
        if (!o.termica) BajadaTermica = 0;
        AplicarInterno();
        KZContadorFps.Mostrar(o.mostrarFps);
        Log.Info(FormattableString.Invariant($"[Calidad] Opciones: preset {o.preset}, escala {o.escala:F2}, {o.fps} fps, sombras {o.sombras}, ")
            + $"MSAA {o.msaa}, HDR {o.hdr}, post {o.posprocesado}, niebla {o.niebla}, SSAO {o.ssao}, texturas {o.texturas}, "
            + $"detalle {o.detalle}, fisica {o.fisica}, termica {o.termica}");
        if (guardar) GraphicsManager.Instance.Live()?.ReapplySettings();
    }

    /// <summary>Goes back to the device's automatic preset, and stores that.</summary>
    public static void Restablecer()
    {
        if (Opciones?.Clonar() is not { } opciones) return;
        opciones.PonerPreset(KZOpcionesGraficas.PresetAuto, PresetDispositivo);
        Aplicar(opciones, guardar: true);
    }

    /// <summary>Overrides the settings that the graphics manager has just applied.</summary>
    public static void Reaplicar()
    {
        if (Activo) AplicarInterno();
    }

    /// <summary>The graphics manager's profile that corresponds to the options.</summary>
    public static GraphicsSettings PerfilJuego()
    {
        var o = Opciones ?? new KZOpcionesGraficas();
        return new GraphicsSettings
        {
            PostAntialiasing = GraphicsSettings.URPAntialiasingSetting.Off,
            TextureQuality = o.texturas switch
            {
                0 => GraphicsSettings.TextureQualitySetting.High,
                1 => GraphicsSettings.TextureQualitySetting.Medium,
                _ => GraphicsSettings.TextureQualitySetting.Low,
            },
            FramerateCap = o.fps,
            Shadows = (GraphicsSettings.ShadowSetting)Math.Clamp(o.sombras, 0, 3),
            AmbientOcclusion = o.ssao,
            Bloom = o.posprocesado,
            Vignette = o.posprocesado,
        };
    }

    /// <summary>Sets the level of thermal throttling, unless the player has switched it off.</summary>
    public static void PonerBajadaTermica(int level)
    {
        level = Math.Clamp(level, 0, MaxThrottling);
        if (level == BajadaTermica || !Activo || Opciones is not { termica: true }) return;
        BajadaTermica = level;
        AplicarInterno();
        Log.Info(FormattableString.Invariant($"[Calidad] Temperatura: bajada {level} -> escala {PictureSettings.RenderScale}, {Application.FrameCap} fps"));
    }

    internal static void ResetStatics()
    {
        _sinPosprocesado.Clear();
        Activo = false;
        PresetDispositivo = KZOpcionesGraficas.PresetMedio;
        Opciones = null;
        BajadaTermica = 0;
    }

    static void AplicarInterno()
    {
        if (Opciones is not { } o) return;
        var t = Throttling;
        // An option of the command line must not switch off the protection from heat.
        Application.FrameCap = t >= 1 ? Math.Min(o.fps, 30) : o.fps;
        Window.VerticalSync = false;
        Window.StaysAwake = true;
        PictureSettings.MipsSkipped = o.texturas;
        PictureSettings.DetailBias = (o.detalle switch { 0 => 0.5f, 1 => 1, _ => 1.5f }) * (t == 2 ? 0.7f : 1);
        PictureSettings.Anisotropic = false;
        ApplySolver();

        PictureSettings.RenderScale = Math.Clamp(o.escala - 0.1f * t, KZOpcionesGraficas.EscalaMin, KZOpcionesGraficas.EscalaMax);
        PonerEntero("m_UpscalingFilter", (int)(PictureSettings.RenderScale < 0.99f ? Upscaling.Sharpened : Upscaling.Smooth));
        PictureSettings.ShadowDistance = (o.sombras switch { 1 => 12, 2 => 20, _ => 30 }) * (t switch { 0 => 1, 1 => 0.75f, _ => 0.5f });
        PonerEntero("m_ShadowCascadeCount", 1);
        PictureSettings.Multisampling = t == 2 ? 1 : Math.Clamp(o.msaa, 1, 4);
        PonerCampo("m_SupportsHDR", o.hdr);
        PonerCampo("m_MainLightShadowsSupported", o.sombras > 0);
        if (o.sombras > 0) PonerResolucionSombras(o.sombras switch { 1 => 512, 2 => 1024, _ => 2048 });
        PonerEntero("m_AdditionalLightsRenderingMode", 1);
        var dynamicShadows = o.sombrasDinamicas && t < 2;
        PonerEntero("m_AdditionalLightsPerObjectLimit", dynamicShadows ? 4 : o.detalle != 0 ? 2 : 1);
        PonerCampo("m_AdditionalLightShadowsSupported", dynamicShadows);
        PonerCampo("m_SoftShadowsSupported", o.sombras > 0 && t < 2);
        if (dynamicShadows)
            PonerEntero("m_AdditionalLightsShadowmapResolution", o.calidadSombrasDinamicas switch { <= 0 => 512, 1 => 1024, _ => 2048 });

        var powerVR = GpuPowerVR;
        PonerEfectos(o.niebla && !powerVR, o.ssao && !powerVR);
        KawaseBlur.Desactivado = powerVR;
        KZBrilloMovil.Aplicar();
    }

    static void ApplySolver() => Physics.Iterations = Opciones?.fisica switch { 0 => (4, 1), 1 => (6, 2), _ => (8, 4) };

    // Each scene brings its own solver settings, which are overridden here, and new cameras in place of the old ones.
    static void OnSceneChanged(Scene from, Scene to)
    {
        ApplySolver();
        _sinPosprocesado.RemoveWhere(static camera => camera == null);
    }

    static void PonerCampo(string campo, bool valor)
    {
        if (PictureSettings.Find(campo) is { } field && field.Type == typeof(bool)) field.Set(valor);
    }

    static void PonerEntero(string campo, int valor)
    {
        if (PictureSettings.Find(campo) is { } field && (field.Type == typeof(int) || field.Type.IsEnum)) field.Set(valor);
    }

    static void PonerResolucionSombras(int valor) => PonerEntero("m_MainLightShadowmapResolution", valor);

    static void PonerEfectos(bool niebla, bool occlusion)
    {
        foreach (var feature in RenderFeature.All)
        {
            if (feature.Name.Contains("Fog")) feature.Active = niebla;
            else if (feature.Name.Contains(RenderFeature.Occlusion) || feature.GetType().Name.Contains("AmbientOcclusion")) feature.Active = occlusion;
        }
    }

    static void AntesDeCamara(Camera camera)
    {
        if (Opciones is not { } o) return;
        if (o.posprocesado)
        {
            if (_sinPosprocesado.Remove(camera)) camera.Effects = true;
        }
        else if (camera.Effects)
        {
            camera.Effects = false;
            _sinPosprocesado.Add(camera);
        }
    }
}
