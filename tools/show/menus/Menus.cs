/*
 * Drives the menu from Main to the page that -page names, and leaves it standing there. The steps
 * of Way run one a frame after TitleScene has reached Main: pads join, the mode is set, costumes
 * are changed, some players get ready, and last comes the button or prompt of the wanted page.
 */
using KZ.Gamemodes;
using KZ.Platform.Lobby;
using KZ.UI;

namespace KZ.Show;

/// <summary>The pages of the game's own menu, reached as players reach them: by the buttons of made-up Pads.</summary>
public sealed class Menus : TitleScene
{
    public override string Name => "menus";

    public override string Shows =>
        "a page of the menu: -page Main|Local|Cups|Exit|Countdown|Credits, -players N, -ready N, -dress STEPS, -mode ID, -language CODE";

    protected override int PadCount => int.Parse(Option("-players", "4"));

    static void Click(string button) => Find.ByName(button)!.Get<Button>()!.Clicked.Raise();

    protected override IEnumerable<bool> Way()
    {
        var page = Option("-page", "Local");
        if (page == "Credits") Click(page);
        if (page is "Main" or "Credits") yield break;

        // SelectMany runs the pads one after another, two frames for each press, so four pads take
        // eight frames.
        foreach (var frame in Pads.SelectMany(static pad => Press(pad, GamepadButton.South))) yield return frame;
        var modes = Find.First<MenuHandlerGamemodes>()!;
        modes.SetCurrentGameMode(GameModeHelpers.GamemodeIDToEnum(Option("-mode", "melee")), setTeamSize: true);
        modes.GenerateUI();
        // A further pad drops out after every three steps: with -dress 7 the first pad presses 3
        // times, the second 6 and the rest 7, so the costumes differ.
        for (var step = 0; step < int.Parse(Option("-dress", "0")); step++)
            foreach (var frame in Pads.Skip(step / 3).SelectMany(static pad => Press(pad, GamepadButton.DpadRight))) yield return frame;
        // Half the pads get ready by default, rounded up: 2 of 4, or 2 of 3.
        var ready = page == "Exit" ? 0 : int.Parse(Option("-ready", $"{(Pads.Count + 1) / 2}"));
        foreach (var frame in Pads.Take(ready).SelectMany(static pad => Press(pad, GamepadButton.South))) yield return frame;

        if (page == "Cups") Click(page);
        else if (page == "Countdown") Click(StartGameCountdown.StartButtonName);
        else if (page == "Exit") Find.First<UI.Bruisers.LocalBruiserCostumeApplicator>()!.PromptExit(LobbyManager.Instance!.LocalBruisers.PlayerInfo[0]);
    }
}
