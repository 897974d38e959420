namespace LV.CorePlatform.Utils;

/// <summary>Runs one piece of work at a time beside the game and reports its end on the main thread.</summary>
public sealed class ThreadHandler(BasePlatformManager manager)
{
    Task _work = Task.CompletedTask;

    /// <summary>Starts the work; the completion comes with one of the next frames, also after work that threw.</summary>
    public void Start(Action part, Action onCompletion)
    {
        Wait();
        _work = Task.Run(() =>
        {
            try
            {
                part();
            }
            catch (Exception error)
            {
                Debug.ThreadLogError("Failed Update | Call: {0} | Source: {1} | Message: {2}", part.Method, error.TargetSite, error.Message);
            }
            manager.AddToNextUpdate(onCompletion);
        });
    }

    /// <summary>Waits until the work is done; its completion still comes with a frame.</summary>
    public void Wait() => _work.Wait();
}
