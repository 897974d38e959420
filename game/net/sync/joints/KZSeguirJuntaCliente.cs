using Skein.StateSync.Syncs;
using Voriz;

namespace KZ.Online;

/// <summary>Moves unsynced pieces rigidly with the body on which they hang, on remote clients, where joints don't act.</summary>
public sealed class KZSeguirJuntaCliente : Component
{
    const int Deepest = 16;
    const float LeastWay = 0.001f, LeastTurn = 0.05f;

    static readonly List<Seguidor> _seguidores = [];
    static readonly Dictionary<Body, Seguidor> _porCuerpo = [];
    static KZSeguirJuntaCliente? _instancia;
    static bool _ordenado;

    /// <summary>The number of pieces that were moved in the last frame.</summary>
    public static int Siguiendo { get; private set; }

    public static int Registrados => _seguidores.Count;

    /// <summary>Registers a piece with its pose against the first body of the stage to which a joint connects it.</summary>
    public static void Registrar(RigidbodySync? sync)
    {
        if (sync == null || !KZRedEscena.EsClienteRemoto || sync.Get<Body>() is not { } body || _porCuerpo.ContainsKey(body)) return;
        if ((sync.BuiltHold ?? HoldOf(sync)) is not { } hold || hold.Target == null) return;
        var follower = new Seguidor(sync, body, hold.Target, hold.Position, hold.Rotation);
        _seguidores.Add(_porCuerpo[body] = follower);
        _ordenado = false;
        if (_instancia == null) _instancia = new GameObject("KZ Seguir Juntas (cliente)").Add<KZSeguirJuntaCliente>();
    }

    /// <summary>Sorts the pieces so that each is moved before those that hang on it.</summary>
    public static void Ordenar()
    {
        _ordenado = true;
        foreach (var follower in _seguidores)
        {
            follower.orden = 0;
            var at = follower;
            while (follower.orden < Deepest && at.objetivo != null && _porCuerpo.TryGetValue(at.objetivo, out at) && at != follower)
                follower.orden++;
        }
        _seguidores.Sort(static (a, b) => a.orden.CompareTo(b.orden));
    }

    /// <summary>Forgets all pieces.</summary>
    public static void Reiniciar()
    {
        _seguidores.Clear();
        _porCuerpo.Clear();
        _instancia = null;
        _ordenado = false;
        Siguiendo = 0;
    }

    protected override void OnLateFrame()
    {
        if (!KZRedEscena.EsClienteRemoto) return;
        if (!_ordenado) Ordenar();
        for (var i = _seguidores.Count - 1; i >= 0; i--)
        {
            var follower = _seguidores[i];
            if (follower.sync != null && follower.cuerpo != null && follower.objetivo != null) continue;
            _porCuerpo.Remove(follower.cuerpo!);
            _seguidores.RemoveAt(i);
        }
        Siguiendo = 0;
        foreach (var follower in _seguidores)
            if (follower.Follow()) Siguiendo++;
    }

    protected override void OnDestroyed()
    {
        if (ReferenceEquals(_instancia, this)) Reiniciar();
    }

    /// <summary>The pose of a piece against the body of the stage on which it hangs; null when it hangs on none.</summary>
    internal static Hold? HoldOf(Component piece)
    {
        if (!KZRedEscena.EsClienteRemoto || piece.Get<Joint>() == null) return null;
        foreach (var joint in piece.GetAll<Joint>())
        {
            if (joint.Connected.Live() is not { } target || target.GameObject == piece.GameObject) continue;
            if (target.GetInParents<Actor>(inactive: true) != null) continue;
            var (own, other) = (piece.Transform, target.Transform);
            return new Hold(target, other.PointToLocal(own.Position), Quaternion.Inverse(other.Rotation) * own.Rotation);
        }
        return null;
    }

    internal sealed record Hold(Body Target, Vector3 Position, Quaternion Rotation);

    /// <param name="posicion">The position in the space of the body on which the piece hangs.</param>
    sealed class Seguidor(RigidbodySync piece, Body body, Body target, Vector3 posicion, Quaternion rotacion)
    {
        public readonly RigidbodySync sync = piece;
        public readonly Body cuerpo = body, objetivo = target;

        /// <summary>The depth in the chain of followers; 0 for a piece that hangs on a body that follows none.</summary>
        public int orden;

        /// <summary>Moves the piece if it is off, and returns whether it was.</summary>
        public bool Follow()
        {
            if (sync.Syncing || !cuerpo.Kinematic || !sync.ActiveAndEnabled || !objetivo.Kinematic) return false;
            var transform = sync.Transform;
            var (position, rotation) = (objetivo.Transform.PointToWorld(posicion), objetivo.Transform.Rotation * rotacion);
            if (Vector3.Distance(transform.Position, position) <= LeastWay && Maths.Angle(transform.Rotation, rotation) <= LeastTurn)
                return false;
            transform.SetPose(position, rotation);
            return true;
        }
    }
}
