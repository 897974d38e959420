/// <summary>Behind the button of the reconnect dialog that gives up.</summary>
public sealed class ReconnModalScript : Component
{
    /// <summary>Goes back to the program's first scene, from which the start leads to the menu.</summary>
    public void QuitToMenu() => Scenes.Load(0);
}
