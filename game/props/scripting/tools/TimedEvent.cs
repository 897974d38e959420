namespace KZ.Game.Tool;

/// <summary>A timer with events, which a stage's triggers can start and stop.</summary>
public sealed class TimedEvent : Component
{
    public float _waitTime = 2;
    public readonly Bindable _onStart = new(), _onComplete = new();

    /// <summary>Also raises <see cref="_onComplete"/> when the timer is stopped, restarted or disabled.</summary>
    public bool _completeIfStopped = true;

    /// <summary>Waits in game time. Otherwise in real time, which goes on during a pause.</summary>
    public bool _gameTime = true;

    Routine? _logic;

    public bool Running => _logic is { Finished: false };

    /// <param name="restart">Restarts a running timer, which is left alone otherwise.</param>
    public void StartTimer(bool restart)
    {
        if (Running && !restart) return;
        StopTimer();
        _logic = Run(Count());
        _onStart.Raise();
    }

    public void StopTimer()
    {
        if (_logic is null) return;
        Stop(_logic);
        _logic = null;
        if (_completeIfStopped) _onComplete.Raise();
    }

    protected override void OnDisabled() => StopTimer();

    IEnumerator<Wait> Count()
    {
        yield return _gameTime ? _waitTime : Wait.RealSeconds(_waitTime);
        _logic = null;
        _onComplete.Raise();
    }
}
