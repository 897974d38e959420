namespace KZ.Stages.Ring;

/// <summary>The ring's big screen: it shows the first of its parts that wants to be shown. Each machine runs its own.</summary>
public sealed class StageScreenPartManager : Component
{
    public Camera _backCamera = null!;

    /// <summary>The most important first.</summary>
    public List<StageScreenPart> _parts = [];

    int _activeScreen = -1;
    Dice? dice;

    /// <summary>Films what the screen shows.</summary>
    public Camera BackCamera => _backCamera;

    /// <summary>The part that is on the screen, or null.</summary>
    public StageScreenPart? ActivePart => _activeScreen >= 0 ? _parts[_activeScreen] : null;

    /// <summary>Not the match's dice: the screen changes nothing in the game.</summary>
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
