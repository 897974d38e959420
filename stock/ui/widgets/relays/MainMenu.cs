namespace KZ.UI.Widgets;

/// <summary>Holds four labels of a main page for whoever fills them; it writes none itself.</summary>
public sealed class MainMenu : Component
{
    public Transform? thisTransform;
    public Label? gameMode, lives, levelSelected, levelCycle;

    protected override void OnStarted() => thisTransform = Transform;
}
