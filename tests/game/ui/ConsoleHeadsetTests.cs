/*
 * Starts the game for a headset with made-up device facts and checks which view controller and
 * camera result.
 */
using KZ.App;
using KZ.View.Controllers;

namespace Tests.game.ui;

public sealed class ConsoleHeadsetTests() : GameTest(GameStart.Options("-headless", "-RunVR"), boot: false)
{
    [Fact]
    public void The_start_through_a_consoles_headset_leads_to_the_menu_and_its_own_camera()
    {
        // Set before Until runs the start, which boot: false has left undone.
        StandInDevice.Facts = new DeviceFacts { Headsets = [new("Headset", "PSVR", true), new("Tracker", "PSVR", false)] };
        Until(static () => GameStart.Done);
        Assert.Equal(Assert.IsType<PSVRViewController>(ViewController.Instance).Get<Camera>(), ViewController.PlayersCamera);
    }
}
