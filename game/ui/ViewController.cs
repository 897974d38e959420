namespace KZ.View.Controllers;

/// <summary>Knows through which camera the players look.</summary>
public static class ViewController
{
    public static Camera? ActiveCamera => Camera.Main;
}
