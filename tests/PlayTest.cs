using System.Runtime.CompilerServices;

namespace Tests;

/// <summary>Tests and the programs that they start count as a play test, so that the game logs warnings too.</summary>
static class PlayTest
{
    const string Variable = "KZ_PLAYTEST_SECONDS";

    [ModuleInitializer]
    internal static void Begin() => Environment.SetEnvironmentVariable(Variable, "0");

    /// <summary>The game's log would bury the tests' own lines. A test that fails names the errors in it.</summary>
    [ModuleInitializer]
    internal static void Silence()
    {
        Console.SetOut(TextWriter.Null);
        Console.SetError(TextWriter.Null);
    }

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
