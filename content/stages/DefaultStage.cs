using KZ.Content.Music;
using KZ.Data.Loading;
using KZ.Game.Data;

namespace KZ.Content;

/// <summary>The stage data that fills in whatever a stage does not have itself.</summary>
static class DefaultStage
{
    public const string Key = "DefaultStage-Data";

    public static SceneData Data() => new()
    {
        Name = Key,
        SpawnList = new SpawnList { WinItem = PartyPopper.Template, Spawnables = Toys.Spawnables },
        AudioConfig = new Soundtrack(Tunes.Stroll).Config("Default"),
        WavesData = Enemies.Waves(),
        FootballData = new FootballData { Football = BeachBall.Template },
        KingOfTheHillData = new KingOfTheHillData { Hill = Hill.Template },
        CaptureTheFlagData = new CaptureTheFlagData { Flag = Pennant.Template, FlagCount = 1, CapturePoint = FlagBase.Template },
        RumbleData = LineUp(secondsApart: 8),
    };

    /// <summary>Twelve entrants for a rumble, each in a colour of its own and dressed as an animal.</summary>
    public static RumbleData LineUp(float secondsApart) => new()
    {
        spawnTime = secondsApart,
        bruisers = [.. Enumerable.Range(0, 12).Select(static colour => new BruiserSetup { colour = colour })],
        fallbackColourIndex = [.. Enumerable.Range(0, 12)],
        fallbackCostumes =
            ["BEAR", "CHICKEN", "DINO", "CAT", "LION", "ELEPHANT", "GIRAFFE", "PENGUIN", "FROG", "RABBIT", "SHARK", "MONKEY"],
    };
}
