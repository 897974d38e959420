/*
 * Builds the graphics panel and connects its controls to a working copy of the options. Construir
 * makes two copies, lays out the window and adds the rows; a row's arrows or switch edit the copy
 * in _o and then call Cambio. Each row also puts an action in _refrescos that reads its value
 * again, so a row can show changes that were made elsewhere, such as by a preset. The graphics API
 * is not part of that copy: its row opens a confirmation window, and only Accept changes the
 * selection.
 */
using System.Globalization;
using KZ.Canal;
using KZ.UI;
using static KZ.Movil.KZIdioma;
using Api = KZ.Movil.KZApiGrafica.Api;

namespace KZ.Movil;

// The panel's contents. Positions are relative to the centre of a picture of 1920 by 1080.
partial class KZPanelGraficosMovil
{
    /// <summary>
    /// Returns a reference to a field, so that one lambda is enough for a switch both to read and
    /// to flip it. The lambda looks up _o on each call and so follows it if another object is
    /// assigned.
    /// </summary>
    delegate ref bool Opcion();

    const float LeftColumn = -440, RightColumn = 440, FirstRow = 185, RowHeight = 66;

    /// <summary>Makes the band wider than the safe area, so that it reaches both edges of the screen.</summary>
    const float Fuera = 2000;

    void Construir()
    {
        // Opciones must be loaded before the panel is built. The two copies are independent, so
        // edits to _o change neither _original nor the options in use.
        _original = KZCalidadMovil.Opciones!.Clonar();
        _o = _original.Clonar();
        TopWindows.Open(this);
        GameObject.Add<MenuCurtain>();
        // Has to be read before the next line clears the selection, or it would be lost.
        _seleccionPrevia = EventSystem.Current.Live()?.Selected;
        EventSystem.Current.Live()?.Select(null);
        Difuminar(true);

        GameObject.Add<CanvasScaler>(static scaler => scaler.Mode = ScaleMode.Expand);
        GameObject.Add<Canvas>(static canvas => canvas.SortingOrder = SortingOrders.GraphicsPanel);
        GameObject.Add<HitTester>();
        _grupo = GameObject.Add<ControlGroup>(static group => group.Opacity = 0);
        Estirar(Rect("Velo", Transform)).GameObject.Add<Image>().Colour = Colour.Black.WithAlpha(0.62f);
        var segura = Estirar(Rect("Zona", Transform));
        segura.GameObject.Add<KZZonaSeguraCanal>();
        // The anchors lie on the left and right edges of the safe area, so the width in SizeDelta
        // is added to the parent's: 2000 reaches 1000 beyond each side. Vertically both anchors
        // are at the middle, so 700 is the height itself.
        var band = Rect("Franja", segura);
        (band.AnchorMin, band.AnchorMax) = (new(0, 0.5f), new(1, 0.5f));
        (band.SizeDelta, band.AnchoredPosition) = (new(Fuera, 700), new(0, -20));
        band.GameObject.Add<Image>(static image => (image.Colour, image.TakesHits) = (Colour.Black.WithAlpha(0.28f), false));
        _contenido = Rect("Contenido", segura, size: new(1800, 1000));

        Texto(_contenido, T("GRÁFICOS", "GRAPHICS"), 92, new(0, 420), new(1600, 120), Amarillo);
        Texto(_contenido, DeviceInfo(), HouseStyle.SmallestText, new(0, 352), new(1600, 36), Colour.White.WithAlpha(0.55f));
        AddPresetButtons();
        AddLeftColumn();
        AddRightColumn();
        AddApiRow();
        BotonTexto(_contenido, T("Guardar", "Save"), 58, new(-460, -440), new(380, 90), Guardar);
        BotonTexto(_contenido, T("Restablecer", "Reset"), 58, new(0, -440), new(420, 90), () => PonerPreset(KZOpcionesGraficas.PresetAuto));
        BotonTexto(_contenido, T("Cancelar", "Cancel"), 58, new(460, -440), new(380, 90), Cancelar);
        // Comes last because the rows are created with empty values and only their actions in
        // _refrescos fill them in.
        Refrescar();
    }

    static string DeviceInfo()
    {
        string[] partes =
        [
            StandInDevice.Chip, $"{Window.Width}x{Window.Height}", KZApiGrafica.NombreActiva,
            KZApiGrafica.VulkanFallo ? T("Vulkan falló: se volvió a OpenGL", "Vulkan failed: back to OpenGL") : "",
        ];
        // Empty parts are dropped, so that no separator is left dangling when Vulkan has not
        // failed.
        return string.Join("  ·  ", partes.Where(static parte => parte != ""));
    }

    void AddPresetButtons()
    {
        // The left edge of the next button, while buttons are placed by their centre. The first
        // spans -750 to -390, the next starts at -370, and the last ends at 810. The custom preset
        // gets no button, as the loop stops at Ultra.
        var x = -750f;
        for (var preset = KZOpcionesGraficas.PresetAuto; preset <= KZOpcionesGraficas.PresetUltra; preset++)
        {
            // The lambda needs a copy of its own: all lambdas would share the loop variable, and
            // every button would then choose 5, its value after the loop.
            var own = preset;
            var auto = preset == KZOpcionesGraficas.PresetAuto;
            var (width, texto) = auto
                ? (360, $"Auto ({KZOpcionesGraficas.NombrePreset(KZCalidadMovil.PresetDispositivo)})")
                : (220, KZOpcionesGraficas.NombrePreset(preset));
            _botonesPreset.Add((preset, BotonTexto(_contenido, texto, 46, new(x + width / 2f, 300), new(width, 80), () => PonerPreset(own))));
            x += width + 20;
        }
    }

    void AddLeftColumn()
    {
        // Steps of 1/20 are 5%: from 0.7 an arrow to the right gives (14 + 1) / 20 = 0.75.
        // Rounding to whole steps keeps errors from adding up and brings an odd stored value back
        // onto the grid.
        Selector(T("Resolución", "Resolution"), LeftColumn, 0, () => $"{MathF.Round(_o.escala * 100)}%",
            way => _o.escala = Paso(_o.escala, 20, way, KZOpcionesGraficas.EscalaMin, KZOpcionesGraficas.EscalaMax));
        Selector(T("Límite FPS", "FPS limit"), LeftColumn, 1, () => _o.fps.ToString(CultureInfo.InvariantCulture), way =>
        {
            var fps = KZCalidadMovil.FpsDisponibles;
            // A stored limit that this device does not offer gives -1, and either arrow then picks
            // the first one on offer. Otherwise the choice stops at both ends of the list.
            var at = fps.IndexOf(_o.fps);
            _o.fps = fps[at < 0 ? 0 : Math.Clamp(at + way, 0, fps.Count - 1)];
        });
        Selector(T("Sombras", "Shadows"), LeftColumn, 2,
            () => _o.sombras switch { 0 => T("No", "Off"), 1 => T("Bajas", "Low"), 2 => T("Medias", "Medium"), _ => T("Altas", "High") },
            way => _o.sombras = Math.Clamp(_o.sombras + way, 0, 3));
        // The choices double instead of rising by one: 1, 2, 4. At either end the arrow that
        // points outwards changes nothing.
        Selector(T("Antialiasing", "Antialiasing"), LeftColumn, 3, () => _o.msaa < 2 ? T("No", "Off") : $"{_o.msaa}x", way => _o.msaa = (_o.msaa, way) switch
        {
            (1, > 0) or (4, < 0) => 2,
            (2 or 4, > 0) => 4,
            (1 or 2, < 0) => 1,
            _ => way > 0 ? 2 : 1,
        });
        // The step is subtracted because the field counts the mip levels left out: the right arrow
        // takes 1 to 0, which is shown as full.
        Selector(T("Texturas", "Textures"), LeftColumn, 4,
            () => _o.texturas switch { 0 => T("Completas", "Full"), 1 => T("Medias", "Medium"), _ => T("Bajas", "Low") },
            way => _o.texturas = Math.Clamp(_o.texturas - way, 0, 2));
        Selector(T("Detalle", "Detail"), LeftColumn, 5,
            () => _o.detalle switch { 0 => T("Bajo", "Low"), 1 => T("Normal", "Normal"), _ => T("Alto", "High") },
            way => _o.detalle = Math.Clamp(_o.detalle + way, 0, 2));
        Selector(T("Física", "Physics"), LeftColumn, 6,
            () => _o.fisica switch { 0 => T("Rendimiento", "Performance"), 1 => T("Normal", "Normal"), _ => T("Alta", "High") },
            way => _o.fisica = Math.Clamp(_o.fisica + way, 0, 2));
        // Presets leave the brightness alone, so changing it does not make the options custom. The
        // plus sign needs more than 0.001, so zero is shown without one.
        Selector(T("Brillo", "Brightness"), LeftColumn, 7,
            () => (_o.brillo > 0.001f ? "+" : "") + _o.brillo.ToString("0.0", CultureInfo.InvariantCulture),
            way => _o.brillo = Paso(_o.brillo, 10, way, KZOpcionesGraficas.BrilloMin, KZOpcionesGraficas.BrilloMax), customises: false);
    }

    void AddRightColumn()
    {
        Interruptor(T("HDR", "HDR"), 0, () => ref _o.hdr);
        Interruptor(T("Posprocesado", "Post-processing"), 1, () => ref _o.posprocesado);
        Interruptor(T("Niebla", "Fog"), 2, () => ref _o.niebla);
        Interruptor(T("Oclusión ambiental", "Ambient occlusion"), 3, () => ref _o.ssao);
        Interruptor(T("Sombras dinámicas", "Dynamic shadows"), 4, () => ref _o.sombrasDinamicas);
        // Shows a dash while dynamic shadows are off. The level is kept meanwhile and appears
        // again when they are switched on.
        Selector(T("Calidad de sombras dinámicas", "Dynamic shadow quality"), RightColumn, 5,
            () => !_o.sombrasDinamicas ? "-"
                : _o.calidadSombrasDinamicas switch { 0 => T("Baja", "Low"), 1 => T("Media", "Medium"), _ => T("Alta", "High") },
            way => _o.calidadSombrasDinamicas = Math.Clamp(_o.calidadSombrasDinamicas + way, 0, 2));
        // This row and the next do not make the options custom, since no preset sets their fields.
        Interruptor(T("Protección térmica", "Thermal protection"), 6, () => ref _o.termica, customises: false);
        Interruptor(T("Mostrar FPS", "Show FPS"), 7, () => ref _o.mostrarFps, customises: false);
    }

    void AddApiRow()
    {
        // Adding 3 before the remainder keeps it from going negative, so the choice wraps round:
        // from 0 the left arrow gives (0 - 1 + 3) % 3 = 2. The row goes on showing the old
        // selection until the change is accepted.
        Selector(T("API gráfica", "Graphics API"), new Vector2(-130, -345), static () => NombreApi(KZApiGrafica.Seleccion),
            way => PedirApi((Api)(((int)KZApiGrafica.Seleccion + way + 3) % 3)), customises: false);
        BotonTexto(_contenido, KZVentanaMandos.TextoBoton, 46, new(700, -345), new(340, 70), KZVentanaMandos.AbrirManual);
    }

    /// <summary>Asks for confirmation before another graphics API is chosen, since that takes a restart.</summary>
    void PedirApi(Api api)
    {
        // Only one confirmation can be open; CerrarVentana clears the field so that the next one
        // can be.
        if (_ventana != null) return;
        _ventana = Estirar(Rect("Ventana API", Transform));
        _ventana.GameObject.Add<Image>().Colour = Colour.Black.WithAlpha(0.72f);
        var caja = Rect("Caja", _ventana, size: new(1240, 660));
        caja.GameObject.Add<Image>().Colour = new Colour(0.1f, 0.1f, 0.1f, 0.98f);
        Texto(caja, T("REINICIO NECESARIO", "RESTART REQUIRED"), 60, new(0, 245), new(1160, 90), Amarillo, smallest: 40);

        var texto = TextFormat.Fill(T("Para iniciar con {0} hay que reiniciar el juego. El cambio se aplicará la próxima vez que lo abras.",
            "The game must be restarted to start with {0}. The change will apply the next time you open it."), NombreApi(api));
        // Automatic gets this advice too, as only OpenGL is left out. The sentence after it is
        // added just on devices without Vulkan.
        if (api != Api.OpenGL)
            texto += "\n\n" + T("No es recomendable en dispositivos que no tengan Vulkan.", "Not recommended on devices without Vulkan.");
        if (api != Api.OpenGL && !KZApiGrafica.TieneVulkan)
            texto += "\n" + T("Este dispositivo no es compatible con Vulkan: seguirá usando OpenGL.", "This device does not support Vulkan: it will keep using OpenGL.");
        Texto(caja, texto, 38, new(0, 20), new(1120, 340), Etiqueta, smallest: HouseStyle.SmallestText).Wrap = true;

        BotonTexto(caja, T("Aceptar", "Accept"), 56, new(-260, -240), new(420, 90), () =>
        {
            // The selection has to change before the refresh, or the row would still show the old
            // API.
            KZApiGrafica.Seleccion = api;
            CerrarVentana();
            Refrescar();
        });
        BotonTexto(caja, T("Cancelar", "Cancel"), 56, new(260, -240), new(420, 90), CerrarVentana);
    }

    void CerrarVentana()
    {
        _ventana.Live()?.GameObject.Destroy();
        _ventana = null;
    }

    static string NombreApi(Api api) => api switch { Api.OpenGL => "OpenGL", Api.Vulkan => "Vulkan", _ => T("Automático", "Automatic") };

    /// <summary>Moves a value by one step of 1/<paramref name="steps"/>, within limits.</summary>
    static float Paso(float valor, int steps, int way, float least, float most) => Math.Clamp(MathF.Round(valor * steps + way) / steps, least, most);

    /// <summary>
    /// Turns a row number into a position, counting downwards: row 0 is at 185 and row 7 at 185 - 7
    /// * 66 = -277.
    /// </summary>
    void Selector(string title, float x, int row, Func<string> valor, Action<int> cambio, bool customises = true) =>
        Selector(title, new Vector2(x, FirstRow - RowHeight * row), valor, cambio, customises);

    /// <summary>A row with a value between two arrows. The arrows call <paramref name="cambio"/> with -1 and 1.</summary>
    /// <param name="customises">Whether a change makes the options a custom preset.</param>
    void Selector(string title, Vector2 at, Func<string> valor, Action<int> cambio, bool customises)
    {
        // The title's box ends 60 to the right of the row's position, and the arrows are centred
        // at 110 and 410 with the value between them. A row thus reaches from -360 to 450, which
        // in the right column ends at 890, inside the content's half width of 900.
        Texto(_contenido, title, 44, at - new Vector2(150, 0), new(420, 70), Etiqueta, Align.Right, smallest: HouseStyle.SmallestText);
        var texto = Texto(_contenido, "", 46, at + new Vector2(260, 0), new(230, 70), Amarillo, smallest: HouseStyle.SmallestText);
        BotonTexto(_contenido, "<", 54, at + new Vector2(110, 0), new(80, 70), () => Pulsar(-1));
        BotonTexto(_contenido, ">", 54, at + new Vector2(410, 0), new(80, 70), () => Pulsar(1));
        _refrescos.Add(() => texto.Text = valor());

        void Pulsar(int way)
        {
            // The value changes first, so that Cambio already finds the new one in _o.
            cambio(way);
            Cambio(customises);
        }
    }

    void Interruptor(string title, int row, Opcion opcion, bool customises = true)
    {
        var at = new Vector2(RightColumn, FirstRow - RowHeight * row);
        Texto(_contenido, title, 44, at - new Vector2(90, 0), new(520, 70), Etiqueta, Align.Right, smallest: HouseStyle.SmallestText);
        var boton = BotonTexto(_contenido, "", 46, at + new Vector2(280, 0), new(200, 70), () =>
        {
            opcion() = !opcion();
            Cambio(customises);
        });
        // Sets text and colour together from the current field, so a switch turned by a preset
        // looks the same as one that was pressed.
        _refrescos.Add(() => (boton.Texto!.Text, boton.Normal) = opcion() ? (T("Sí", "On"), Amarillo) : (T("No", "Off"), Amarillo.WithAlpha(0.45f)));
    }
}
