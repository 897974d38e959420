/*
 * UpdateInteriorCameras is the entry point: it lifts the camera of Activo above the game's cameras
 * by priority, and lowers the others and switches them off after a delay. AddCamera builds a
 * camera with its composer and recomposer, and Place copies the interior's settings and target to
 * it on each update, so edits show without a rebuild.
 */
namespace KZ.Camara;

// The camera of each interior. It is created when it is first shown, and stays active while the picture blends away from it.
partial class KZCamarasInteriores
{
    const int IdlePriority = -1000;

    /// <summary>An interior of the scene.</summary>
    public sealed class Interior(Transform marker, KZAjustesInterior settings, BoxCollider? box)
    {
        public readonly string nombre = marker.Name;
        public readonly Transform marcador = marker;
        public readonly KZAjustesInterior ajustes = settings;

        /// <summary>A box in the scene that defines the zone. Without one the settings do.</summary>
        public readonly BoxCollider? zonaEscena = box;

        /// <summary>
        /// AddCamera fills the camera, composer and recomposer together, so Place can use the other
        /// two once vcam is set. The line belongs to DrawZones.
        /// </summary>
        public VirtualCamera? vcam;
        public Composer? compositor;
        public Recomposer? recompositor;
        public LineRenderer? linea;

        /// <summary>The unscaled time at which the idle camera is switched off, or -1.</summary>
        public double apagarEn = -1;

        public Vector3 PosicionCamara => marcador.PointToWorld(ajustes.desplazamiento);
    }

    void UpdateInteriorCameras()
    {
        var priority = 10;
        foreach (var targeter in _camarasJuego)
            if (targeter != null) priority = Math.Max(priority, targeter.KZCamaraVirtual.Priority);

        foreach (var interior in _interiores)
        {
            if (interior == Activo)
            {
                if (interior.vcam == null) AddCamera(interior);
                interior.vcam!.GameObject.SetActive(true);
                // Cancels a pending switch-off, in case the interior becomes active again during
                // the blend.
                interior.apagarEn = -1;
                interior.vcam.Priority = priority + ExtraPrioridad;
                Place(interior);
            }
            else if (interior.vcam != null && interior.vcam.GameObject.ActiveSelf)
            {
                interior.vcam.Priority = IdlePriority;
                Place(interior);
                // Set once per idle spell, or the time would move on with each update. With a
                // transition of 1 second the camera goes off 1.5 seconds later.
                if (interior.apagarEn < 0) interior.apagarEn = Clock.RealNow + Math.Max(Ajustes.transicion, 0) + 0.5;
                if (Clock.RealNow < interior.apagarEn) continue;
                interior.vcam.GameObject.SetActive(false);
                interior.apagarEn = -1;
            }
        }
    }

    void AddCamera(Interior interior)
    {
        var camera = new GameObject("KZ Camara interior " + interior.nombre, Transform);
        interior.vcam = camera.Add<VirtualCamera>();
        // Place later sets only the field of view, so the rest of the lens comes from a game
        // camera.
        if (_camarasJuego.Find(static targeter => targeter != null).Live() is { } first) interior.vcam.Lens = first.KZCamaraVirtual.Lens;
        interior.compositor = camera.Add<Composer>(static aim =>
        {
            aim.SoftZoneWidth = 0.7f;
            aim.SoftZoneHeight = 0.7f;
            aim.DeadZoneWidth = 0.08f;
            aim.DeadZoneHeight = 0.08f;
            (aim.ScreenX, aim.ScreenY) = (0.5f, 0.55f);
        });
        interior.recompositor = camera.Add<Recomposer>();
    }

    void Place(Interior interior)
    {
        if (interior.vcam.Live() is not { } camera || interior.marcador == null) return;
        var settings = interior.ajustes;
        camera.Transform.Position = interior.PosicionCamara;

        var target = settings.fija || _objetivos.Count == 0 ? null : _objetivos[0];
        // Without a target the camera is turned directly to the centre of the zone. This also
        // happens on the first update with a target, as LookAt is assigned further down, and gives
        // the aim a starting direction.
        if (target == null || camera.LookAt == null)
        {
            var centre = Zona(interior).Centre;
            // Too close to the centre there is no clear direction, so the rotation stays.
            if (Vector3.Distance(centre, camera.Transform.Position) > 0.1f) camera.Transform.LookAt(centre);
        }
        camera.LookAt = target;
        camera.Lens = camera.Lens with { FieldOfView = Math.Clamp(settings.fov, 20, 110) };
        interior.compositor!.HorizontalDamping = interior.compositor.VerticalDamping = Math.Clamp(settings.suavizado, 0, 3);
        Recompose(interior.recompositor!, settings.rotacion, settings.zoom);
    }
}
