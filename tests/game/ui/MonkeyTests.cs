using KZ.MobileControls;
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

    [Theory]
    [MemberData(nameof(Monkey.Seeds), MemberType = typeof(Monkey))]
    public void A_match_on_a_phone_survives_five_fingers_and_holds_nothing_once_they_are_lifted(int seed)
    {
        Reboot("-mobile");
        var fingers = new Fingers();
        var monkey = new Monkey(new Hands(), seed, padCount: 1) { Fingers = fingers };
        Play(mode: KZ.Gamemodes.GameModeEnum.Melee, players: 2);
        monkey.Play(Monkey.Seconds);
        for (var finger = 0; finger < 5; finger++) fingers.Put(finger, null);
        Frames(3);
        Assert.True(InputDevices.Touchscreen!.AtRest && VirtualGamepadFeed.Device!.AtRest);
        Assert.True(Application.Quitting || monkey.FindsWayTo(static () => Monkey.GameRuns), Monkey.Holds);
    }

    static void Survives(int seed, Action arrive)
    {
        var monkey = new Monkey(new Hands(), seed);
        foreach (var dialog in new[] { "question", "plain", "password", "system" }) monkey.Mishaps.Add(() => DialogScene.Open(dialog));
        arrive();
        monkey.Play(Monkey.Seconds);
        Assert.True(Application.Quitting || monkey.FindsWayTo(static () => Monkey.GameRuns), Monkey.Holds);
    }
}
