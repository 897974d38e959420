namespace KZ.Core.Loading;

/// <summary>The least seconds for which each loading screen stays, and with it its one tip. The time that loading takes comes on top.</summary>
public static class LoadingTimes
{
    public const float BeforeMatch = 3, Joining = 2, Leaving = 2;

    /// <summary>From the loaded stage to the spawn of the players, which the screen still covers. Between two stages nothing else holds it.</summary>
    public const float BeforeSpawning = 1;
}
