using KZ.Content;
using KZ.Core;

namespace KZ.App;

/// <summary>How Kerfuffle Zoo starts, for the program and for tests of the whole game.</summary>
public static class GameStart
{
    public static EngineOptions Options(string[] arguments) => new()
    {
        Title = "Kerfuffle Zoo",
        Arguments = arguments,
        StaticResets = GameHooks.StaticResets,
        BeforeFirstScene = [Catalogue.Register, .. GameHooks.BeforeFirstScene],
        AfterFirstScene = GameHooks.AfterFirstScene,
        FirstScene = Arena.Key,
    };
}
