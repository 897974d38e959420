namespace KZ.Core.Loading;

/// <summary>
/// The least seconds for which the loading screen stays, and with it its one tip; the time that loading takes comes on top. Raise all of
/// them to give readers more time. A restart and the way back to the menu have no least time.
/// </summary>
public static class LoadingTimes
{
    public const float BeforeMatch = 3, Joining = 2, Leaving = 2;

    /// <summary>Between two stages: from the loaded stage to the spawn of the players. Late players can still join meanwhile.</summary>
    public const float BeforeSpawning = 1;

    /// <summary>Between two stages, where the screen is not up yet when the next one begins to load; it nearly always is.</summary>
    public const float SuddenStage = 2;
}
