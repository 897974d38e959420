using KZ.Show;

namespace Tests.game.ui;

public sealed class MonkeyTests : GameTest
{
    [Theory]
    [MemberData(nameof(Monkey.Seeds), MemberType = typeof(Monkey))]
    public void A_match_with_dialogs_survives_any_input(int seed) => Survives(seed, static () => Play(mode: KZ.Gamemodes.GameModeEnum.Melee, players: 3));

    [Theory]
    [MemberData(nameof(Monkey.Seeds), MemberType = typeof(Monkey))]
    public void Pages_with_dialogs_survive_any_input(int seed) => Survives(seed, static () => MenuScene.Pages());

    static void Survives(int seed, Action arrive)
    {
        var monkey = new Monkey(new Hands(), seed);
        foreach (var dialog in new[] { "question", "plain", "password", "system" }) monkey.Mishaps.Add(() => DialogScene.Open(dialog));
        arrive();
        monkey.Play(Monkey.Seconds);
        Assert.True(Application.Quitting || monkey.FindsWayTo(static () => Monkey.GameRuns));
    }
}
