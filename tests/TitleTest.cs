using KZ.App;

namespace Tests;

/// <summary>The whole game, booted headless up to the menu, with the loading screen gone.</summary>
public abstract class TitleTest() : GameTest(GameStart.Options("-headless"));
