namespace KZ.Stages.Ring;

/// <summary>
/// The ring's big screen, which shows the first of its parts that wants to be shown. Not synchronised: each machine runs its own.
/// </summary>
public sealed class StageScreenPartManager : Component
{
    public Camera _backCamera = null!;

    /// <summary>The parts in order of priority.</summary>
    public List<StageScreenPart> _parts = [];

    int _activeScreen = -1;
    Dice? dice;

    /// <summary>Camera that films what the screen shows.</summary>
    public Camera BackCamera => _backCamera;

    /// <summary>The visible part, or null.</summary>
    public StageScreenPart? ActivePart => _activeScreen >= 0 ? _parts[_activeScreen] : null;

    /// <summary>Separate from the match's random numbers, since the screen must not change the game.</summary>
    internal Dice Dice => dice ??= Dice.Own("Stage screen");

    protected override void OnCreated() => _parts.ForEach(static part => part.Setup());
    protected override void OnDestroyed() => _parts.ForEach(static part => part.Cleanup());

    protected override void OnFrame()
    {
        var wanted = _parts.FindIndex(static part => part.Show);
        if (wanted != _activeScreen) ChangeActive(wanted);
        ActivePart.Live()?.UpdateActive();
    }

    void ChangeActive(int index)
    {
        ActivePart.Live()?.OnFocusLossed();
        _activeScreen = index;
        ActivePart.Live()?.OnFocusGained();
    }
}
