/*
 * Builds the rows of values in the panel: one set for the game's own camera, and three sections
 * for an interior. Reconstruir empties _filas and then calls NormalRows or InteriorRows, and each
 * number goes through Row to a Selector. A Field delegate returns a reference into the settings
 * object, so an arrow writes straight into the settings, and a refresh reads them again.
 */
using static System.FormattableString;
using static KZ.Camara.KZCamarasInteriores;
using static KZ.Movil.KZPanelGraficosMovil;

namespace KZ.Camara;

// The rows of the panel, with the step and the text of each value.
partial class KZEditorCamara
{
    /// <summary>Returns the field that a row edits.</summary>
    delegate ref T Field<T>();

    /// <summary>Rounds to the nearest multiple of a step. Halves go to the even one.</summary>
    // Adding 0 turns -0 into 0, which would otherwise be shown with its sign.
    public static float Redondear(float value, float step) => MathF.Round(value / step) * step + 0f;

    public static string Metros(float metres) => (metres > 0.001f ? "+" : "") + Length(metres);

    public static string Grados(float degrees) => (degrees > 0.01f ? "+" : "") + Angle(degrees);

    static string Length(float metres) => Decimals(metres) + " m";

    static string Angle(float degrees) => Invariant($"{MathF.Round(degrees) + 0f:0}°");

    static string Decimals(float value) => Invariant($"{value:0.00}");

    void NormalRows(KZAjustesCamaraLibre camera)
    {
        RoundedRow(T("Distancia", "Distance"), 280, () => ref camera.distanciaMinima, 0.25f, (1, 40), Length);
        RoundedRow(T("Encuadre", "Framing"), 214, () => ref camera.encuadre, 0.05f, (0.3f, 3), Decimals);
        LimitedRow(T("Órbita: altura", "Orbit: height"), 148, () => ref camera.elevacion, 2, (-60, 60), Grados);
        WrappingRow(T("Órbita: giro", "Orbit: yaw"), 82, () => ref camera.giro, 5);
        FilasRotacion(16, () => ref camera.rotacion);
        FilaZoom(-182, () => ref camera.zoom);
        // A value of 1 or less reads as "Map". From there the right arrow jumps to 40, and the
        // left one returns to 0 whenever the step would fall below 20: 20 becomes 0, and the next
        // step up gives 40, not 22.
        Row(T("Campo de visión", "Field of view"), -248, () => ref camera.fovMaximo, fov => fov <= 1 ? T("Mapa", "Map") : Angle(fov),
            static (fov, sign) => fov <= 1 ? sign > 0 ? 40 : 0 : fov + 2 * sign < 20 ? 0 : Math.Min(fov + 2 * sign, 110));
        RoundedRow(T("Transición", "Transition"), -314, () => ref camera.transicion, 0.1f, (0, 4),
            seconds => seconds <= 0.01f ? T("Corte", "Cut") : Invariant($"{seconds:0.0} s"));
    }

    void InteriorRows(Interior interior)
    {
        string[] sections = [T("Posición", "Position"), T("Rotación", "Rotation"), T("Zona (caja)", "Zone (box)")];
        // This row lies in _filas, so its own press destroys and rebuilds it. Reconstruir ends
        // with Refrescar, so the selector need not refresh the others.
        Selector(_filas, T("Sección", "Section"), 280, () => sections[_seccion], refreshesAll: false, change: sign =>
        {
            _seccion = Step(_seccion, sign, sections.Length);
            Reconstruir();
        });
        if (_seccion == 0) PositionRows(interior.ajustes);
        else if (_seccion == 1) RotationRows(interior.ajustes);
        else ZoneRows(interior);
    }

    void PositionRows(KZAjustesInterior room)
    {
        // Detection passes over a room that is off, but its preview still works, because Activo
        // takes Previsualizar first.
        Interruptor(T("Activa", "Enabled"), 214, () => room.activa, on => room.activa = on);
        PreviewRow();
        RoundedRow(T("Lateral", "Sideways"), 82, () => ref room.desplazamiento.X, 0.25f, (-15, 15), Metros);
        RoundedRow(T("Altura", "Height"), 16, () => ref room.desplazamiento.Y, 0.25f, (-8, 8), Metros);
        RoundedRow(T("Fondo", "Depth"), -50, () => ref room.desplazamiento.Z, 0.25f, (-15, 15), Metros);
        LimitedRow(T("Campo de visión", "Field of view"), -116, () => ref room.fov, 2, (20, 110), Angle);
        FilaZoom(-182, () => ref room.zoom);
        RoundedRow(T("Suavizado", "Smoothing"), -248, () => ref room.suavizado, 0.05f, (0, 3), Decimals);
    }

    void RotationRows(KZAjustesInterior room)
    {
        Interruptor(T("Seguir al jugador", "Follow player"), 214, () => !room.fija, on => room.fija = !on);
        PreviewRow();
        FilasRotacion(82, () => ref room.rotacion);
        Texto(_filas, T("Siguiendo al jugador, la rotación se suma a su mirada; fija, a la mirada hacia el centro de la zona.",
            "When following, rotation is added to the aim at the player; when fixed, to the aim at the zone centre."),
            24, new(0, -116), new(640, 70), Gris).Wrap = true;
    }

    void ZoneRows(Interior interior)
    {
        AsegurarZona(interior);
        Interruptor(T("Ver caja", "Show box"), interior.zonaEscena != null ? 82 : 214, () => _verZona, on =>
        {
            _verZona = on;
            ShowSelection();
        });
        if (interior.zonaEscena.Live() is { } box)
        {
            Texto(_filas, T($"La zona es la caja «{box.Name}» de la escena, y se cambia en el editor de escenas.",
                $"The zone is the scene's box \"{box.Name}\", and is changed in the scene editor."),
                30, new(0, 214), new(640, 120), Etiqueta).Wrap = true;
            return;
        }

        // The centre is not limited, but a side stops at 0.5: a step of 0.25 down from there is
        // clamped back.
        var room = interior.ajustes;
        (float, float) anywhere = (float.MinValue, float.MaxValue), sized = (0.5f, float.MaxValue);
        RoundedRow(T("Centro X", "Centre X"), 148, () => ref room.zonaCentro.X, 0.25f, anywhere, Metros);
        RoundedRow(T("Centro Y", "Centre Y"), 82, () => ref room.zonaCentro.Y, 0.25f, anywhere, Metros);
        RoundedRow(T("Centro Z", "Centre Z"), 16, () => ref room.zonaCentro.Z, 0.25f, anywhere, Metros);
        RoundedRow(T("Ancho (X)", "Width (X)"), -50, () => ref room.zonaTamano.X, 0.25f, sized, Length);
        RoundedRow(T("Alto (Y)", "Height (Y)"), -116, () => ref room.zonaTamano.Y, 0.25f, sized, Length);
        RoundedRow(T("Largo (Z)", "Length (Z)"), -182, () => ref room.zonaTamano.Z, 0.25f, sized, Length);
        WrappingRow(T("Giro de la caja", "Box yaw"), -248, () => ref room.zonaGiro, 5);
    }

    /// <summary>
    /// The flag outlasts a change of section, but is cleared when another camera is chosen or the
    /// panel closes.
    /// </summary>
    void PreviewRow() => Interruptor(T("Vista previa", "Preview"), 148, () => _vistaPrevia, on =>
    {
        _vistaPrevia = on;
        ShowSelection();
    });

    /// <summary>
    /// The nested reference leads to one component of the vector in the settings. A Vector3 passed
    /// by value would take the change in a copy.
    /// </summary>
    void FilasRotacion(float y, Field<Vector3> rotation)
    {
        const float apart = 66;
        LimitedRow(T("Inclinar cámara", "Camera tilt"), y, () => ref rotation().X, 1, (-80, 80), Grados);
        WrappingRow(T("Girar cámara", "Camera pan"), y - apart, () => ref rotation().Y, 1);
        WrappingRow(T("Alabeo (rodar)", "Roll (dutch)"), y - 2 * apart, () => ref rotation().Z, 1);
    }

    void FilaZoom(float y, Field<float> zoom)
    {
        Row("Zoom", y, zoom, static value => Decimals(OrOne(value)) + "x",
            static (value, sign) => Math.Clamp(Redondear(OrOne(value) + sign * 0.05f, 0.05f), 0.25f, 4));

        // Zero, or nearly zero, counts as 1: a stored 0 shows as 1.00x, and the right arrow makes
        // it 1.05.
        static float OrOne(float value) => value <= 0.01f ? 1 : value;
    }

    /// <summary>
    /// Snaps to the grid after stepping: with a step of 0.25, 3.1 goes up to 3.25 (3.35 rounded)
    /// and down to 2.75 (2.85 rounded).
    /// </summary>
    void RoundedRow(string label, float y, Field<float> field, float step, (float Least, float Most) limits, Func<float, string> show) =>
        Row(label, y, field, show, (value, sign) => Math.Clamp(Redondear(value + sign * step, step), limits.Least, limits.Most));

    /// <summary>
    /// Steps without snapping, so a value off the grid keeps its offset: 75 with a step of 2 gives
    /// 77.
    /// </summary>
    void LimitedRow(string label, float y, Field<float> field, float step, (float Least, float Most) limits, Func<float, string> show) =>
        Row(label, y, field, show, (value, sign) => Math.Clamp(value + sign * step, limits.Least, limits.Most));

    /// <summary>
    /// Keeps the angle from -180 up to, but not including, 180: 175 + 5 gives -180, and -180 - 5
    /// gives 175. The second 360 is needed because % keeps the sign of a negative number.
    /// </summary>
    void WrappingRow(string label, float y, Field<float> field, float step) =>
        Row(label, y, field, Grados, (value, sign) => ((value + sign * step + 180) % 360 + 360) % 360 - 180);

    /// <summary>
    /// The row holds on to the settings object it was built with. A reset has to change that object
    /// in place, since Refrescar only reads the same fields again; another object needs
    /// Reconstruir.
    /// </summary>
    void Row(string label, float y, Field<float> field, Func<float, string> show, Func<float, int, float> stepped) =>
        Selector(_filas, label, y, () => show(field()), sign => field() = stepped(field(), sign));
}
