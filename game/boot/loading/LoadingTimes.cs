namespace KZ.Core.Loading;

/// <summary>The least seconds for which each loading screen stays, and with it its one tip. The time that loading takes comes on top.</summary>
public static class LoadingTimes
{
    public const float BeforeMatch = 3, Joining = 2, Leaving = 2;

    /// <summary>Between two stages: from the loaded stage to the spawn of the players, which the screen still covers.</summary>
    public const float BeforeSpawning = 1;

    /// <summary>Before a stage for which the server has not had the screen shown earlier.</summary>
    public const float SuddenStage = 2;
}
