/*
 * Answers the server's knock-out messages on a client. OnStarted hands OnClientStarted to a
 * SessionWatch, which registers OnBruiserDeath as the handler, and OnDestroyed ends that watch.
 * Each message can play a sound, and Warp changes the music's layer, but only if the last change
 * is long enough ago.
 */
using Audio;
using KZ.Core;
using KZ.Networking;
using Skein.Messaging;
using Skein.Messaging.Messages;
using Wire;
using static Audio.AudioMixerController;
using static Audio.AudioResourceLoader;
using static KZ.Networking.Messaging.MessageCodes;

/// <summary>Plays a sting at every knock-out, and switches the stage's tune to its next layer.</summary>
public sealed class ActorDeathAudio : Component
{
    /// <summary>The shortest time between two changes of layer, in seconds of game time.</summary>
    const float WarpInterval = 4;

    readonly MixerSnapshot[] mSnapshots = Enum.GetValues<MixerSnapshot>();
    SessionWatch? sessions;
    /// <summary>
    /// One interval before 0, so the first knock-out need not wait: 0.1 &gt; -4 + 4 holds.
    /// </summary>
    double lastWarpTime = -WarpInterval;
    int currentKOSound;

    /// <summary>
    /// Repeated calls share one watch, which OnDestroyed can then end.
    /// </summary>
    public void RegisterForNetworkEvents() => (sessions ??= new SessionWatch(OnClientStarted)).Begin();

    public void OnClientStarted() => NetMessenger.RegisterFromServerHandler<NetBoolMessage>(NET_TRIGGER_BRUISER_DEATH_SOUND, OnBruiserDeath, NetMessenger.ShowCost);

    /// <param name="message">True for the knock-out that decides the round.</param>
    public void OnBruiserDeath(NetBoolMessage message, NetworkConnection? conn)
    {
        if (!AudioController.HasInstance) return;
        var music = CurrentSceneAudioConfig.Live()?.musicData;
        if (AudioResourceLoader.KOSoundConfig is { } sounds)
        {
            if (message.Value) Play(sounds.finalKOSound, music?.maxVolume ?? 1);
            else if (sounds.KOSounds is { Count: > 0 } clips) Play(clips[currentKOSound = (currentKOSound + 1) % clips.Count], sounds.koSoundVolume);
        }
        if (music is not null && AudioMixerController.HasInstance && Clock.Now > lastWarpTime + WarpInterval) Warp(music);
    }

    protected override void OnStarted()
    {
        if (Global.HasInstance) Global.Instance.ActorDeathAudioHandler = this;
        RegisterForNetworkEvents();
    }

    protected override void OnDestroyed() => sessions?.End();

    static void Play(AudioClip? clip, float volume)
    {
        if (clip != null) AudioController.Instance.Play2D(clip, VolumeLevels.SoundType.SFX, volume: volume);
    }

    void Warp(MusicAudioConfig music)
    {
        lastWarpTime = Clock.Now;
        var mixer = AudioMixerController.Instance;
        if ((StageSound.Dice.Range(0, 2) == 0 ? music.warpA : music.warpB).Live() is { } stinger)
        {
            var volume = GlobalMusicData?.warpVolume ?? 1;
            AudioController.Instance.PlayMusic(stinger, 0, MusicController.WarpTrack, loop: false, volume, mixer.GetMixerGroup(MixerGroup.Warp));
        }
        // Snapshot 0 is skipped on the way round: of four, 3 leads to (3 + 1) % 4 = 0, which Max
        // raises to 1. The cast needs enum values that count up from 0 without gaps.
        mixer.TransitionToSnapshot(mSnapshots[Math.Max(((int)ActiveSnapshot + 1) % mSnapshots.Length, 1)], MusicController.SnapshotTime);
    }
}
