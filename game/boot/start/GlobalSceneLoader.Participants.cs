/*
 * Runs the start's participants in three groups: deferred activators one after another, resource
 * loaders all at once, and post-loading activators one after another. Registration either queues a
 * component or begins it directly, depending on whether an instance exists and on the flag of its
 * group. The loaders' progress is polled through IsWaitingOnAsyncResourceLoading, whereas the two
 * coroutines wait for each activator themselves.
 */
namespace KZ.Setup;

// Components that take part in the start. One that registers after its phase, or after the whole start, begins at once.
partial class GlobalSceneLoader
{
    readonly List<IDeferredActivator> m_DefferedActivators = [];
    readonly List<IAsyncResourceLoader> m_AsyncResourceLoaders = [];
    readonly List<IPostAsyncLoadingActivator> m_PostAsyncLoadingActivators = [];
    /// <summary>
    /// The activator flags are set after their loops, so a component registered meanwhile is queued
    /// and still reached. The loader flag is set before its loop.
    /// </summary>
    bool deferredActivated, loadersBegun, postActivated;

    public bool IsWaitingOnAsyncResourceLoading => m_AsyncResourceLoaders.Exists(static loader => !loader.HasFinishedAsyncLoading());

    public static void RegisterDeferredActivator(IDeferredActivator activator)
    {
        if (Instance != null && !Instance.deferredActivated) Instance.m_DefferedActivators.Add(activator);
        else activator.BeginDeferredActivation();
    }

    public static void RegisterAsyncResourceLoader(IAsyncResourceLoader loader)
    {
        // Even a late loader is listed, so that IsWaitingOnAsyncResourceLoading takes it into
        // account.
        if (Instance != null) Instance.m_AsyncResourceLoaders.Add(loader);
        if (Instance == null || Instance.loadersBegun) loader.BeginAsyncLoading();
    }

    public static void RegisterPostAsyncLoadingActivator(IPostAsyncLoadingActivator activator)
    {
        if (Instance != null && !Instance.postActivated) Instance.m_PostAsyncLoadingActivators.Add(activator);
        else activator.BeginPostAsyncLoadingActivation();
    }

    public static void UnregisterDeferredActivator(IDeferredActivator activator) => Instance.Live()?.m_DefferedActivators.Remove(activator);

    public static void UnregisterAsyncResourceLoader(IAsyncResourceLoader loader) => Instance.Live()?.m_AsyncResourceLoaders.Remove(loader);

    public static void UnregisterPostAsyncLoadingActivator(IPostAsyncLoadingActivator activator) =>
        Instance.Live()?.m_PostAsyncLoadingActivators.Remove(activator);

    // By index, because an activator may register another one. A retry doesn't activate anything twice.
    IEnumerator<Wait> RunDeferredActivators()
    {
        for (var i = 0; !deferredActivated && i < m_DefferedActivators.Count; i++)
        {
            var activator = m_DefferedActivators[i];
            SafeCall.Run(activator as EngineObject, activator.BeginDeferredActivation);
            while (!activator.HasFinishedDeferredActivation()) yield return Wait.NextFrame;
            // Costs a frame even if the activator finished at once, so three instant activators
            // take three frames.
            yield return Wait.NextFrame;
            if (_loadBar != null) _loadBar.IncreaseSubStep();
        }
        deferredActivated = true;
    }

    void BeginLoaders()
    {
        // A loader that registers during the loop below sees the flag and begins itself. The array
        // copy doesn't contain it, so it begins once, and the list can grow safely.
        loadersBegun = true;
        foreach (var loader in m_AsyncResourceLoaders.ToArray()) SafeCall.Run(loader as EngineObject, loader.BeginAsyncLoading);
    }

    IEnumerator<Wait> RunPostLoadingActivators()
    {
        // Count is read again on each pass, which includes activators added by earlier ones.
        for (var i = 0; i < m_PostAsyncLoadingActivators.Count; i++)
        {
            var activator = m_PostAsyncLoadingActivators[i];
            SafeCall.Run(activator as EngineObject, activator.BeginPostAsyncLoadingActivation);
            while (!activator.HasFinishedPostAsyncLoadingActivation()) yield return Wait.NextFrame;
            yield return Wait.NextFrame;
        }
        postActivated = true;
    }
}
