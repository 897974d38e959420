using KZ.Show;

namespace Tests.game.ui;

/// <summary>For a long run by hand, set KZ_MONKEY to "SEEDS SECONDS", such as "20 600".</summary>
public sealed class MonkeyTests : GameTest
{
    static readonly int[] Run = [.. (Environment.GetEnvironmentVariable("KZ_MONKEY") ?? "1 120").Split(' ').Select(int.Parse)];

    public static TheoryData<int> Seeds => [.. Enumerable.Range(1, Run[0])];

    [Theory]
    [MemberData(nameof(Seeds))]
    public void A_match_with_dialogs_survives_any_input(int seed) => Survives(seed, static () => Play(mode: KZ.Gamemodes.GameModeEnum.Melee, players: 3));

    [Theory]
    [MemberData(nameof(Seeds))]
    public void Pages_with_dialogs_survive_any_input(int seed) => Survives(seed, static () => MenuScene.Pages());

    static void Survives(int seed, Action arrive)
    {
        var monkey = new Monkey(new Hands(), seed);
        foreach (var dialog in new[] { "question", "plain", "password", "system" }) monkey.Mishaps.Add(() => DialogScene.Open(dialog));
        arrive();
        monkey.Play(Run[1]);
        Assert.True(Application.Quitting || monkey.FindsWayTo(static () => Monkey.GameRuns));
    }
}
