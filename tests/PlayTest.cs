using System.Runtime.CompilerServices;

namespace Tests;

/// <summary>Tests and the programs that they start count as a play test, so that the game logs warnings too.</summary>
static class PlayTest
{
    const string Variable = "KZ_PLAYTEST_SECONDS";

    [ModuleInitializer]
    internal static void Begin() => Environment.SetEnvironmentVariable(Variable, "0");

    /// <summary>Runs something as on a player's machine.</summary>
    public static void Without(Action action)
    {
        Environment.SetEnvironmentVariable(Variable, null);
        try
        {
            action();
        }
        finally
        {
            Begin();
        }
    }
}
