using KZ.Networking.Sync;
using Skein.StateSync.Routers;
using Skein.StateSync.Syncs;
using Skein.StateSync.Triggers;
using Voriz;
using Wire;

namespace KZ.Online;

/// <summary>
/// Keeps clients up to date with things at rest, once a frame on the server. Every server resends states that may have been lost
/// (<see cref="StateResender"/>). The host of a room also syncs pieces that hang on joints before these break, and repeats their states.
/// </summary>
/// <remarks>
/// An unsynced piece swings on the host, but clients only move it rigidly with what it hangs on (<see cref="KZSeguirJuntaCliente"/>).
/// </remarks>
public static class KZSincronizarJuntasLan
{
    /// <summary>The limit of resends and newly synced pieces in one frame, all together.</summary>
    public const int PorFotograma = 6;

    /// <summary>Seconds without movement after which a thing rests.</summary>
    public const double EsperaAsentar = 0.6;

    /// <summary>The number of resends for each forced router.</summary>
    public const int Repeticiones = 4;

    const double SearchInterval = 0.5;

    /// <summary>If false, nothing is forced or sent again.</summary>
    public static bool Activo = true;

    static readonly HashSet<BaseSyncRouter> _descartados = [], _enCola = [];
    static readonly Queue<BaseSyncRouter> _porForzar = [];
    static readonly List<Forzado> _repitiendo = [];
    static bool _enRed;
    static double _proximaBusqueda;
    static int _indiceRepeticion;

    /// <summary>Counters for inspection: general resends, forced routers, and resends of those.</summary>
    public static int Asentados { get; private set; }
    public static int Forzados { get; private set; }
    public static int Reenvios { get; private set; }

    /// <summary>The seconds before each resend of a forced router.</summary>
    static ReadOnlySpan<double> EsperaRepeticion => [1.5, 3, 6, 12];

    /// <summary>Does a frame's resends, and every half second looks for pieces to sync.</summary>
    public static void Revisar(List<BaseSyncRouter> routers)
    {
        if (!Activo || !NetworkServer.active) return;
        var now = Clock.RealNow;
        if (now >= _proximaBusqueda)
        {
            _proximaBusqueda = now + SearchInterval;
            _enRed = KZConexionDirecta.AnfitrionEnRed;
            if (_enRed) Buscar(routers);
        }
        var resent = StateResender.Resend(routers, PorFotograma);
        Asentados += resent;
        if (!_enRed) return;
        var left = PorFotograma - resent;
        ForceQueued(now, ref left);
        ResendForced(now, ref left);
    }

    /// <summary>Queues the routers of unsynced pieces of the stage that hang on joints, to be forced.</summary>
    public static void Buscar(List<BaseSyncRouter> routers)
    {
        _descartados.RemoveWhere(static router => router == null);
        foreach (var router in routers)
        {
            if (router == null || router.Syncing || router.Lazy || _descartados.Contains(router) || _enCola.Contains(router)) continue;
            if (router.SyncTarget.Live() is not { } sync) continue;
            var ofStage = sync is RigidbodySync && sync.Get<Body>() != null && sync.GetInParents<Actor>(inactive: true) == null;
            if (!ofStage || !TieneDisparadorDeJunta(sync)) _descartados.Add(router);
            else if (_enCola.Add(router)) _porForzar.Enqueue(router);
        }
    }

    /// <summary>Whether the object of a sync has a trigger that waits for a joint to break.</summary>
    public static bool TieneDisparadorDeJunta(BaseSync sync) =>
        sync.Get<JointBreakSyncTrigger>() != null || sync.Get<BreakableJointSyncTrigger>() != null;

    /// <summary>Forgets which routers were forced or ruled out.</summary>
    public static void Reiniciar()
    {
        _descartados.Clear();
        _enCola.Clear();
        _porForzar.Clear();
        _repitiendo.Clear();
        _proximaBusqueda = 0;
        _indiceRepeticion = 0;
        Forzados = 0;
        Reenvios = 0;
    }

    internal static void ResetStatics()
    {
        Reiniciar();
        Activo = true;
        _enRed = false;
        Asentados = 0;
    }

    static void ForceQueued(double now, ref int left)
    {
        while (left > 0 && _porForzar.TryDequeue(out var router))
        {
            _enCola.Remove(router);
            if (router == null || !router.KZForzarSyncServidor()) continue;
            Forzados++;
            left--;
            if (router is not TransformSyncRouter pose) continue;
            pose.Resends.SkipMajorChange();
            _repitiendo.Add(new Forzado(pose) { proxima = now + EsperaRepeticion[0] });
        }
    }

    static void ResendForced(double now, ref int left)
    {
        for (var seen = 0; left > 0 && seen < _repitiendo.Count; seen++)
        {
            if (_indiceRepeticion >= _repitiendo.Count) _indiceRepeticion = 0;
            var forced = _repitiendo[_indiceRepeticion];
            if (forced.router == null || forced.hechas >= Repeticiones)
            {
                _repitiendo.RemoveAt(_indiceRepeticion);
                continue;
            }
            _indiceRepeticion++;
            if (now < forced.proxima || !forced.router.Syncing) continue;
            forced.proxima = now + EsperaRepeticion[Math.Min(++forced.hechas, Repeticiones - 1)];
            // A general resend a moment ago counts too.
            if (forced.router.Resends.SinceWhole < EsperaAsentar) continue;
            forced.router.KZReenviarEstado();
            Reenvios++;
            left--;
        }
    }

    sealed class Forzado(TransformSyncRouter forced)
    {
        public readonly TransformSyncRouter router = forced;
        public int hechas;
        public double proxima;
    }
}
