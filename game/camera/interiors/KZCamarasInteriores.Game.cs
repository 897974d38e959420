/*
 * FindGameCameras collects the cameras and the brain, AdjustGameCameras writes the settings over
 * them, and RestoreGameCameras puts the stored values back. The first adjustment of a composer
 * saves its values in _originales before changing them, and later ones fall back on these where a
 * setting counts as not set. AjustarDesplazamiento works separately, as a hook that CMVcamTargeter
 * holds.
 */
namespace KZ.Camara;

// Applies the player's settings to the game's own cameras, and restores those at the end of free mode.
partial class KZCamarasInteriores
{
    readonly Dictionary<KerfuffleZooGroupComposer, Originales> _originales = [];
    readonly List<Recomposer> _recompositoresJuego = [];
    readonly List<CMVcamTargeter> _camarasJuego = [];
    CameraBrain? _cerebro;
    float _mezclaOriginal;
    bool _mezclaGuardada;

    readonly record struct Originales(float distancia, float encuadre, float fovMaximo, LensSettings lente);

    /// <summary>Moves the offset of a camera up and around its target, by the player's settings.</summary>
    public static Vector3 AjustarDesplazamiento(Vector3 offset)
    {
        var level = new Vector2(offset.X, offset.Z).Length();
        // An offset straight up or down has no direction to turn from, so it stays as it is.
        if (MathF.Abs(Ajustes.elevacion) < 0.01f && MathF.Abs(Ajustes.giro) < 0.01f || level < 0.001f) return offset;

        // Only the angles change, the length stays. For (0, 3, 4) and an elevation of 20, the
        // pitch goes from 36.9 to 56.9 degrees and the result is about (0, 4.2, 2.7). The limit of
        // 85 keeps the camera short of vertical.
        var pitch = Math.Clamp(MathF.Atan2(offset.Y, level) * Maths.ToDegrees + Ajustes.elevacion, -10, 85);
        var yaw = MathF.Atan2(offset.X, offset.Z) * Maths.ToDegrees + Ajustes.giro;
        return Vector3.Transform(Vector3.UnitZ * offset.Length(), Maths.FromEuler(-pitch, yaw, 0));
    }

    static void Recompose(Recomposer recomposer, Vector3 rotation, float zoom)
    {
        recomposer.Tilt = rotation.X;
        recomposer.Pan = rotation.Y;
        recomposer.Roll = rotation.Z;
        // A zoom of 2 halves the field of view; one of 10 counts as 4 and gives 0.25.
        recomposer.ZoomScale = KZAjustesCamaraLibre.EscalaFov(zoom);
    }

    void FindGameCameras()
    {
        _camarasJuego.Clear();
        Find.All(GameObject.Scene!, _camarasJuego);
        if (_cerebro == null) _cerebro = Find.First<CameraBrain>().Live() ?? Find.First<CameraBrain>(inactive: true);
        // Saved once only, because AdjustGameCameras overwrites the blend time and a second search
        // would take that for the original.
        if (_cerebro != null && !_mezclaGuardada) (_mezclaOriginal, _mezclaGuardada) = (_cerebro.BlendSeconds, true);
    }

    void AdjustGameCameras()
    {
        foreach (var targeter in _camarasJuego)
        {
            if (targeter == null || targeter.KZCompositor.Live() is not { } composer) continue;
            if (!_originales.TryGetValue(composer, out var own))
                _originales[composer] = own =
                    new(composer.m_MinimumDistance, composer.m_GroupFramingSize, composer.m_MaximumFOV, targeter.KZCamaraVirtual.Lens);

            composer.m_MinimumDistance = Ajustes.distanciaMinima < 0.5f ? 0.5f : Math.Min(Ajustes.distanciaMinima, composer.m_MaximumDistance);
            composer.m_GroupFramingSize = Ajustes.encuadre > 0.01f ? Ajustes.encuadre : own.encuadre;
            // Not below the minimum, so that the composer's limits stay in order.
            composer.m_MaximumFOV = Ajustes.fovMaximo > 1 ? Math.Max(Ajustes.fovMaximo, composer.m_MinimumFOV) : own.fovMaximo;
            // The game's cameras change their distance and never the field of view, so the limit alone would have no effect. A wider lens
            // brings them nearer.
            targeter.KZCamaraVirtual.Lens = Ajustes.fovMaximo > 1 ? own.lente with { FieldOfView = composer.m_MaximumFOV } : own.lente;

            var recomposer = targeter.Get<Recomposer>();
            // A recomposer is added only when there is something to apply. It then stays until the
            // restore, and neutral settings reset it through Recompose.
            var wanted = Ajustes.rotacion.LengthSquared() > 0.0001f || MathF.Abs(KZAjustesCamaraLibre.EscalaFov(Ajustes.zoom) - 1) > 0.001f;
            if (recomposer == null && wanted) _recompositoresJuego.Add(recomposer = targeter.GameObject.Add<Recomposer>());
            // A recomposer that the stage has placed itself is left alone.
            if (recomposer != null && _recompositoresJuego.Contains(recomposer)) Recompose(recomposer, Ajustes.rotacion, Ajustes.zoom);
        }
        _cerebro.Live()?.BlendSeconds = Ajustes.transicion > 0.01f ? Ajustes.transicion : 0;
    }

    void RestoreGameCameras()
    {
        // Takes the hook away only if it is still this method, and leaves another one in place.
        if (CMVcamTargeter.KZAjusteDesplazamiento == AjustarDesplazamiento) CMVcamTargeter.KZAjusteDesplazamiento = null;
        foreach (var (composer, own) in _originales)
        {
            if (composer == null) continue;
            composer.m_MinimumDistance = own.distancia;
            composer.m_GroupFramingSize = own.encuadre;
            composer.m_MaximumFOV = own.fovMaximo;
            composer.Get<VirtualCamera>()!.Lens = own.lente;
        }
        _originales.Clear();
        _recompositoresJuego.ForEach(static recomposer => recomposer.Destroy());
        _recompositoresJuego.Clear();
        if (_mezclaGuardada) _cerebro.Live()?.BlendSeconds = _mezclaOriginal;
    }
}
