using KZ.Core;
using KZ.Core.UI;
using KZ.Menu;
using KZ.Platform.Lobby;
using KZ.UI;
using KZ.UI.Bruisers;
using KZ.UI.Menu;

namespace KZ.Content;

/// <summary>Enables the page's panel while somebody is ready, no countdown is running, and no question lies over it.</summary>
sealed class LocalScreen : BaseMenuScreen
{
    public LocalBruiserCostumeApplicator Slots = null!;
    public UIPlayerInputManager Steering = null!;
    public SidePanel Setup = null!, Cups = null!;

    bool anybodyReady, counting;

    SidePanel Shown => Cups.GameObject.ActiveSelf ? Cups : Setup;

    /// <summary>Replaces one panel by the other.</summary>
    public void Show(SidePanel panel)
    {
        // The old panel is switched off first: it resets the teams as it goes, and only one countdown may listen.
        if (Shown != panel) Shown.GameObject.SetActive(false);
        panel.GameObject.SetActive(true);
        Slots._countdown = panel.Countdown;
        Refresh();
    }

    public override void OnFocusGained(MenuController controller, bool lastSelect)
    {
        // The target must be set before the first bruiser is made, or that one looks elsewhere for good.
        GlobalCamera.Current.Live()?.EnableTargetOverride();
        base.OnFocusGained(controller, lastSelect);
        Slots.ClaimPrompts();
        Steering.Enabled = true;
        Steering.CheckUIInputAllowed(forceEvent: true);
    }

    /// <summary>
    /// Gives each player a first colour by number. Otherwise all newcomers would ask for the same colour and get random ones, of which some
    /// look alike.
    /// </summary>
    public static void GiveFirstColours()
    {
        foreach (var player in LobbyManager.Instance!.LocalBruisers.PlayerInfo)
            if (!player.HasSavedColour) player.ColourIndex = player.PlayerID;
    }

    protected override void OnCreated()
    {
        GiveFirstColours();
        Slots._countdown = Setup.Countdown;
        Steering.OnReady.Add(() => SetReady(true));
        Steering.OnUnready.Add(() => SetReady(false));
        foreach (var countdown in (StartGameCountdown[])[Setup.Countdown, Cups.Countdown])
        {
            countdown.OnTimerStart.Add(() => SetCounting(true));
            countdown.OnTimerEnded.Add(() => SetCounting(false));
        }
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        // Anybody may answer a question, whether ready or not.
        var free = HasFocus && !Slots._ExitPrompt!.HasFocus && UIDirector.Current.Live() is not { ShowingModal: true };
        if (Steering.Enabled == free) return;
        Steering.Enabled = free;
        Refresh();
    }

    void SetReady(bool ready)
    {
        anybodyReady = ready;
        if (ready || !ActiveAndEnabled) Refresh();
        else Show(Setup);
    }

    void SetCounting(bool on)
    {
        if (counting == on) return;
        counting = on;
        if (!on) Slots.ShowAcceptPrompt();
        Refresh();
    }

    void Refresh()
    {
        if (!ActiveAndEnabled) return;
        var free = HasFocus && Steering.Enabled;
        Shown.Usable = free && anybodyReady && !counting;
        if (!free) return;
        PersistantButtonController.Current.Live()?.UpdateButtonText(InputMapActions.Accept, anybodyReady ? null : overrideAcceptString);
        if (!anybodyReady) Deselect();
        else if (Shown.Usable && EventSystem.Current.Live()?.Selected.Live()?.Transform.IsBelow(Shown.Transform) != true) Select(Shown.First);
    }
}
