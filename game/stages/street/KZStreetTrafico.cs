/*
 * Times the traffic in OnFrame: once _siguiente has passed, it checks the limit and the exit,
 * calls SacarVehiculo and sets the next time. EscribirEstado packs the vehicles under way into a
 * record. On a remote client OnFrame returns at once, and LeerEstado creates, moves and removes
 * replicas from such records instead. Writer and reader must keep the same fields in the same
 * order.
 */
using KZ.Online;

namespace KZ.Stages.Street;

/// <summary>
/// Spawns traffic on a route, sometimes in convoys. A remote client keeps a replica of each truck that the server reports.
/// </summary>
public sealed class KZStreetTrafico : Relayed
{
    /// <summary>Seconds between two vehicles of a convoy, and between two attempts while the exit is blocked.</summary>
    const float ConvoyGap = 2.5f, Retry = 1;

    /// <summary>Distance that a vehicle must have covered before the next one starts.</summary>
    const float ExitRoom = 14;

    readonly record struct Sighting(int Id, Vector3 Position, float Yaw, float Speed);

    /// <summary>Whether vehicles start by themselves.</summary>
    public bool activo = true;

    /// <summary>
    /// Driven in list order. The first entry is also the exit that SalidaLibre watches. PuntosRuta
    /// skips missing points, and at least two must remain.
    /// </summary>
    public List<Transform?> ruta = [];

    /// <summary>Template of the vehicles, with an <see cref="IVehiculoTrafico"/>.</summary>
    public Template? prefabVehiculo;

    /// <summary>Ranges of the seconds between two vehicles, and of their cruise speeds.</summary>
    public FloatRange intervalo = (20, 40), velocidad = (8, 11);

    public float primerVehiculo = 12, probabilidadConvoy = 0.3f, distanciaFrenado = 6;
    /// <summary>
    /// Holds back only the timed starts. A vehicle started by key or by a direct call goes out even
    /// at the limit, but counts towards it.
    /// </summary>
    public int maximoVehiculos = 3;
    public bool teclasDepuracion = true;
    public Key teclaVehiculo = Key.F7;

    /// <summary>
    /// Can hold destroyed vehicles until the Vehiculos property prunes it.
    /// </summary>
    readonly List<GameObject> _vehiculos = [];
    readonly Dictionary<int, KZCamionTrafico> _replicas = [];
    readonly Dictionary<int, double> _vistoRed = [];
    readonly List<int> _borrar = [];
    double _siguiente;
    /// <summary>
    /// Vehicles still to follow in the current convoy, and the next truck id. Ids begin at 1, as
    /// EscribirEstado writes 0 for a vehicle without a truck component.
    /// </summary>
    int _convoyPendiente, _siguienteId = 1;

    /// <summary>Raised when a vehicle has started, and when a truck has reached the end of the route.</summary>
    public event Action<GameObject>? OnVehiculoSale, OnVehiculoLlega;

    public int VehiculosEnRuta => Vehiculos.Count;
    public Vector3[] PuntosRuta => [.. ruta.Where(static point => point != null).Select(static point => point!.Position)];

    List<GameObject> Vehiculos
    {
        get
        {
            _vehiculos.RemoveAll(static vehicle => vehicle == null);
            return _vehiculos;
        }
    }

    /// <summary>Starts a vehicle now, regardless of the limits. Null without a template or a route.</summary>
    public GameObject? SacarVehiculo()
    {
        var points = PuntosRuta;
        if (prefabVehiculo == null || points.Length < 2)
        {
            Log.Warning("[Street] Trafico sin prefab de vehiculo o sin ruta (2 puntos o mas).", this);
            return null;
        }
        // The height difference is dropped, so the vehicle starts level even where the route
        // climbs.
        var heading = Maths.LookRotation(Maths.Direction((points[1] - points[0]) with { Y = 0 }), Vector3.UnitY);
        if (prefabVehiculo.Instantiate(points[0], heading) is not { } thing) return null;
        if (thing.Get<IVehiculoTrafico>() is not { } vehicle)
        {
            Log.Warning("[Street] El prefab de trafico no tiene un componente IVehiculoTrafico.", prefabVehiculo);
            thing.Destroy();
            return null;
        }
        if (vehicle is KZCamionTrafico truck)
        {
            // Id, braking distance and handler are in place before Arrancar sets the truck going.
            truck.idRed = _siguienteId++;
            truck.distanciaFrenado = distanciaFrenado;
            truck.OnLlega += arrived => SafeCall.Raise(OnVehiculoLlega, arrived.GameObject);
        }
        vehicle.Arrancar(points, Draw(velocidad));
        _vehiculos.Add(thing);
        SafeCall.Raise(OnVehiculoSale, thing);
        return thing;
    }

    public override void EscribirEstado(BinaryWriter escritor)
    {
        // VehiculosEnRuta prunes the list, so the loop can index _vehiculos directly. The count
        // must fit one byte, so vehicles beyond the 255th are left out.
        var count = Math.Min(VehiculosEnRuta, byte.MaxValue);
        escritor.Write((byte)count);
        for (var i = 0; i < count; i++)
        {
            var place = _vehiculos[i].Transform;
            var truck = _vehiculos[i].Get<KZCamionTrafico>();
            escritor.Write(truck.Live()?.idRed ?? 0);
            KZRedEscena.Escribir(escritor, place.Position);
            // Brings a negative angle into range: -90 becomes 270.
            escritor.Write((place.EulerAngles.Y + 360) % 360);
            escritor.Write(truck.Live()?.Velocidad ?? 0);
        }
    }

    public override void LeerEstado(BinaryReader lector)
    {
        Span<Sighting> seen = stackalloc Sighting[lector.ReadByte()];
        // The whole record is read before any of it is applied, so skipping a vehicle below cannot
        // leave the reader halfway.
        foreach (ref var one in seen) one = new(lector.ReadInt32(), KZRedEscena.LeerVector(lector), lector.ReadSingle(), lector.ReadSingle());
        foreach (var (id, position, yaw, speed) in seen)
        {
            var rotation = Maths.FromEuler(0, yaw, 0);
            if ((_replicas.GetValueOrDefault(id).Live() ?? CreateReplica(id, position, rotation)).Live() is not { } copy) continue;
            copy.AplicarRed(position, rotation, speed);
            _vistoRed[id] = Clock.Now;
        }

        // Replicas in this record have just been stamped with the current time. An absent one
        // keeps its older stamp and goes once that is more than 0.01 s old, so an empty record
        // clears them too.
        _borrar.Clear();
        foreach (var (id, copy) in _replicas)
            if (copy == null || !_vistoRed.TryGetValue(id, out var last) || Clock.Now - last > 0.01) _borrar.Add(id);
        foreach (var id in _borrar)
        {
            _replicas.Remove(id, out var copy);
            _vistoRed.Remove(id);
            copy.Live()?.GameObject.Destroy();
        }
    }

    protected override void OnStarted() => _siguiente = Clock.Now + primerVehiculo;

    protected override void OnFrame()
    {
        if (KZRedEscena.EsClienteRemoto) return;
        if (teclasDepuracion && DebugKey.Pressed(teclaVehiculo))
        {
            Log.Info("[Street] Depuracion: vehiculo a mano.");
            SacarVehiculo();
        }
        if (!activo || Clock.Now < _siguiente) return;
        if (VehiculosEnRuta >= maximoVehiculos || !SalidaLibre())
        {
            // _convoyPendiente stays as it is, so a convoy that was held up continues later.
            _siguiente = Clock.Now + Retry;
            return;
        }
        if (SacarVehiculo() != null)
        {
            // A draw of 2 makes a convoy of three: the next two starts follow after ConvoyGap each
            // and count down to 0. The last one draws no new convoy, so a normal interval follows.
            if (_convoyPendiente >= 1) _convoyPendiente--;
            else if (Dice.Shared.Chance(probabilidadConvoy)) _convoyPendiente = Dice.Shared.RangeIncluded(1, 2);
        }
        // Also set after a failed start, or the attempt would be repeated every frame.
        _siguiente = Clock.Now + (_convoyPendiente >= 1 ? ConvoyGap : Draw(intervalo));
    }

    /// <summary>
    /// A reversed range yields its first value: (20, 5) is drawn as 20 to 20.
    /// </summary>
    static float Draw(FloatRange range) => Dice.Shared.Range(range.From, Math.Max(range.From, range.To));

    bool SalidaLibre()
    {
        if (ruta.Count == 0 || ruta[0].Live() is not { } exit) return false;
        foreach (var vehicle in Vehiculos)
            if (Vector3.Distance(vehicle.Transform.Position, exit.Position) < ExitRoom) return false;
        return true;
    }

    /// <summary>
    /// Registers the truck under the server's id, replacing a destroyed entry. Arrancar is not
    /// called, since AplicarRed supplies the poses.
    /// </summary>
    KZCamionTrafico? CreateReplica(int id, Vector3 position, Quaternion rotation)
    {
        if (prefabVehiculo.Live()?.Instantiate(position, rotation) is not { } thing) return null;
        if (thing.Get<KZCamionTrafico>() is not { } truck)
        {
            thing.Destroy();
            return null;
        }
        truck.idRed = id;
        return _replicas[id] = truck;
    }
}
