/// <summary>Behind a button that ends the program.</summary>
public sealed class QuitGame : Component
{
    public void Quit() => Engine.Quit();
}
