/*
 * Checks what GlobalManager keeps up across the whole program: saved preferences, the time scale,
 * cleaning up after a game, its own uniqueness, and the way back to the menu when the connection
 * is lost. The tests set static state such as VolumeLevels and Clock directly, call the manager or
 * raise a platform event, and then let time pass, since most effects arrive gradually.
 */
using Audio;
using KZ.App;
using KZ.Core;
using KZ.Data;
using KZ.Platform.Lobby;
using LV.CorePlatform;
using Voriz;

namespace Tests.game.boot;

public class GlobalManagerTests : GameTest
{
    static GlobalManager Manager => GlobalManager.I!;

    [Fact]
    public void Saved_volumes_fade_in_at_the_next_start_and_saving_meanwhile_keeps_their_targets()
    {
        // The volumes are still fading in after the start, so values set earlier could be
        // overwritten by the fade.
        Seconds(3);
        VolumeLevels.kMusicVolume = 0.4f;
        VolumeLevels.kInterfaceVolume = 0.7f;
        VolumeLevels.kMusicEnabled = false;
        Manager.statusBars = false;
        Manager.SavePrefs();
        Reboot();

        // Still well below 0.4, so the fade is under way when the prefs are saved again. Saving
        // the current value here would lose the player's setting.
        Assert.InRange(VolumeLevels.kMusicVolume, 0.001f, 0.2f);
        Manager.SavePrefs();
        Assert.Equal((0.4f, 1f), (PrefManager.Read(@"Audio\musicVolume", 0f), PrefManager.Read(@"Audio\masterVolume", 0f)));
        Seconds(2.5);
        Assert.Equal((0.4f, 0.7f, 1f), (VolumeLevels.kMusicVolume, VolumeLevels.kInterfaceVolume, VolumeLevels.kSFXVolume));
        Assert.False(VolumeLevels.kMusicEnabled || Manager.statusBars);
    }

    [Fact]
    public void Only_the_menu_forces_the_time_scale_back_to_1_at_once()
    {
        Clock.Scale = 20;
        Seconds(1);
        // During a game the scale sinks by only 1 a second, from 20 to 19. At that pace the way
        // down to 1 would take 18 s more, so reaching it within 5 s shows that the menu sets it.
        Assert.Equal(19, Clock.Scale, 0.01);
        Manager.StopGame();
        Until(static () => Clock.Scale == 1, seconds: 5);
    }

    [Fact]
    public void Stopping_the_game_destroys_stored_bruisers_only()
    {
        var storage = PlayerPool.Instance.ActorStorage!.Transform;
        new GameObject("Bruiser", storage).Add<Actor>();
        _ = new GameObject("Hat", storage);
        Manager.StopGame();
        Seconds(1);
        // Both objects are children of the storage, but only the one with an Actor is removed.
        Assert.Equal((1, "Hat"), (storage.ChildCount, storage.GetChild(0).Name));
    }

    [Fact]
    public void A_second_manager_destroys_itself()
    {
        var first = Manager;
        // The component destroys itself while it is being added, so what Add returns already
        // compares equal to null.
        Assert.True(new GameObject("Second").Add<GlobalManager>() == null);
        Assert.Same(first, Manager);
    }

    /// <summary>
    /// A local game and a wireless one hosted here go on without the connection. Only a wireless
    /// game that runs elsewhere leads to the menu.
    /// </summary>
    [Theory]
    [InlineData(LobbyState.Game.Local, false, false)]
    [InlineData(LobbyState.Game.Wireless, true, false)]
    [InlineData(LobbyState.Game.Wireless, false, true)]
    public void A_lost_connection_leads_to_the_menu_unless_the_game_runs_on_this_machine(LobbyState.Game state, bool hosts, bool leaves)
    {
        if (hosts) Play();
        LobbyManager.Instance!.LobbyStates.SelfState = state;
        PlatformEvents.OnlineConnectionLost();
        Seconds(1);
        Assert.Equal(leaves, Scenes.Active.Name == Global.MENU_SCENE_NAME);
        Assert.True(GameStart.Done);
    }
}
