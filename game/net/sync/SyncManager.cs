using KZ.Online;
using Skein.StateSync.Routers;

namespace Skein.StateSync.Syncs;

/// <summary>
/// Updates state synchronisation in each frame: on the host it samples moving things through their routers, on clients it plays the
/// received states back through their syncs. A session adds its own.
/// </summary>
public sealed class SyncManager : Component
{
    static readonly List<BaseSync> m_BaseSyncsOnUpdate = [], m_BaseSyncsOnFixedUpdate = [];
    static readonly List<BaseSyncRouter> m_BaseSyncRouters = [];
    static readonly HashSet<BaseSyncRouter> m_RoutersConError = [];
    static SyncManager? m_Instance;

    /// <summary>The one manager, or null.</summary>
    public static SyncManager? Instance => m_Instance != null ? m_Instance : null;

    // The lists are static, because a scene's objects may register before the manager exists.
    public static void AddBaseSync(BaseSync sync) => (sync._UpdateOnFixed ? m_BaseSyncsOnFixedUpdate : m_BaseSyncsOnUpdate).Add(sync);

    public static void RemoveBaseSync(BaseSync sync)
    {
        if (!m_BaseSyncsOnUpdate.Remove(sync)) m_BaseSyncsOnFixedUpdate.Remove(sync);
    }

    public static void AddBaseSyncRouter(BaseSyncRouter router) => m_BaseSyncRouters.Add(router);

    public static void RemoveBaseSyncRouter(BaseSyncRouter router)
    {
        m_BaseSyncRouters.Remove(router);
        m_RoutersConError.Remove(router);
    }

    protected override void OnAttached()
    {
        if (Instance != null) GameObject.Destroy();
        else m_Instance = this;
    }

    protected override void OnFrame()
    {
        PlayBack(m_BaseSyncsOnUpdate);
        KZSincronizarJuntasLan.Revisar(m_BaseSyncRouters);
        for (var i = 0; i < m_BaseSyncRouters.Count; i++)
        {
            var router = m_BaseSyncRouters[i];
            try
            {
                router.UpdateImpl();
            }
            catch (Exception error)
            {
                if (m_RoutersConError.Add(router))
                    Log.Warning($"[SyncManager] Router {router.GetType().Name} en '{router.GameObject.Name}' "
                        + $"fallo y se sigue con el resto: {error.Message}", router);
            }
        }
    }

    protected override void OnStep() => PlayBack(m_BaseSyncsOnFixedUpdate);

    static void PlayBack(List<BaseSync> syncs)
    {
        if (Wire.NetworkServer.active) return;
        for (var i = 0; i < syncs.Count; i++) syncs[i].TryUpdate();
    }

    internal static void ResetStatics()
    {
        m_BaseSyncsOnUpdate.Clear();
        m_BaseSyncsOnFixedUpdate.Clear();
        m_BaseSyncRouters.Clear();
        m_RoutersConError.Clear();
        m_Instance = null;
    }
}
