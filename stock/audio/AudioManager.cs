/*
 * Counts lives down at a knock-out and moves the mixer a second later. While lives remain,
 * PlayDeathSound schedules ChangeTrack, which draws a snapshot, rings the bell and leaves the move
 * to TrackCheck; otherwise it schedules PlayAmbiance. The field randomClip carries the draw to
 * TrackCheck, and lastRandom keeps it for the next one.
 */
using Audio;

/// <summary>An older way to change the music at a knock-out. No stage uses it; see <see cref="ActorDeathAudio"/>.</summary>
public sealed class AudioManager : Component
{
    const float Delay = 1, TransitionTime = 0.4f;

    public AudioMixer? master;

    /// <summary>Names of snapshots of <see cref="master"/>.</summary>
    public string[] snapshot = [];

    public string ambianceOnly = "";
    public AudioSource? deathSoundSource, bellSoundSource, warpSoundSource;
    public AudioClip[] deathSound = [], bellSound = [], warpSound = [];
    public int lastTotalDead;
    public GameModeHandeler? gameModeHandeler;
    public GlobalManager? GlobalManager;
    public int lives = 1;

    int lastRandom, randomClip;

    public void PlayDeathSound()
    {
        // Compares before it subtracts: with 3 lives two calls change the track and the third, at
        // 1, goes to the ambiance.
        if (lives-- > 1)
        {
            Later(ChangeTrack, Delay);
            return;
        }
        Later(PlayAmbiance, Delay);
        if (Load(warpSoundSource, warpSound).Live() is { Playing: false } warp) warp.Play();
    }

    /// <summary>Rings the bell and goes to another snapshot than the last, if there is one.</summary>
    public void ChangeTrack()
    {
        // Draws again on a repeat; a single snapshot would loop forever without the length test.
        // As lastRandom starts at 0, the first draw among several never gives index 0.
        do randomClip = StageSound.Dice.Range(0, snapshot.Length);
        while (randomClip == lastRandom && snapshot.Length > 1);
        Load(bellSoundSource, bellSound).Live()?.Play();
        TrackCheck();
    }

    public void TrackCheck()
    {
        // The mixer moves only if the warp source was idle, but the draw is remembered either way.
        if (Load(warpSoundSource, warpSound).Live() is { Playing: false } warp)
        {
            warp.Play();
            if (randomClip < snapshot.Length) master.Live()?.Go(snapshot[randomClip], TransitionTime);
            Log.Info("warpSound");
        }
        lastRandom = randomClip;
    }

    public void PlayAmbiance()
    {
        master.Live()?.Go(ambianceOnly, TransitionTime);
        bellSoundSource.Live()?.Play();
    }

    protected override void OnStarted()
    {
        gameModeHandeler = Find.ByTag("Helper (Game Manager)").Live()?.Get<GameModeHandeler>();
        GlobalManager = Find.ByTag("Global Manager").Live()?.Get<GlobalManager>();
    }

    static AudioSource? Load(AudioSource? source, AudioClip[] clips)
    {
        if (source != null) (source.Clip, source.Volume) = (StageSound.AnyOf(clips), 1);
        return source;
    }
}
