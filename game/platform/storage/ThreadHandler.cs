namespace LV.CorePlatform.Utils;

/// <summary>Runs one piece of work at a time on a thread of its own and reports its end on the main thread.</summary>
public sealed class ThreadHandler(string name, BasePlatformManager manager)
{
    Thread? _thread;

    /// <summary>Starts the work; the completion comes with one of the next frames, also after work that threw.</summary>
    public void Start(Action part, Action onCompletion)
    {
        Wait();
        _thread = new Thread(Work) { Name = name, Priority = ThreadPriority.BelowNormal, IsBackground = true };
        _thread.Start();

        void Work()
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
        }
    }

    /// <summary>Waits until the work is done; its completion still comes with a frame.</summary>
    public void Wait() => _thread?.Join();
}
