/*
 * Gathers the interface's hooks: the methods that clear static state, and one to run before the
 * first scene.
 */
using KZ.Core.UI;
using KZ.UI;
using KZ.UI.Menu;
using KZ.View;
using KZ.View.Controllers;

namespace KZ.Core;

static class UIHooks
{
    /// <summary>
    /// Each read builds a new Hooks object. A class that keeps static values or events needs its
    /// reset in this list, or they outlive the reset.
    /// </summary>
    public static Hooks All => new()
    {
        StaticResets =
        [
            UI.UIManager.ResetStatics,
            KZUIInputHandler.ResetStatics,
            TopWindows.ResetStatics,
            NotificationTicker.ResetStatics,
            LobbyAudio.ResetStatics,
            VRUtils.ResetStatics,
            ViewController.ResetStatics,
            XRController.ResetStatics,
            CameraAnchors.ResetStatics,
            UIDirector.ResetStatics,
            BaseMenuScreen.ResetStatics,
            PauseManager.ResetStatics,
            KZ.UI.CoinScreen.CoinScreenHandler.ResetStatics,
            UI.Options.VolumeOptions.ResetStatics,
        ],
        BeforeFirstScene = [VRUtils.InstallSimulatedHeadset],
    };
}
