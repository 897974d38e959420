using Audio;
using KZ.Content.Sounds;

namespace KZ.Content;

/// <summary>The sounds of machinery, by their names. Each is heard on this machine only.</summary>
public static class MachineSounds
{
    /// <summary>Plays any take of a sound, also a slow one to its end.</summary>
    public static void Play(string sound, Vector3 at, float volume = 0.9f, float pitch = 1)
    {
        if (Application.Headless) return;
        // A pitch below 1 would cut it at its usual length.
        var take = StageSound.AnyOf([.. SoundContent.Clips(sound)]).Live()?.Copy(speed: pitch);
        StageSound.PlayEffect(take, at, volume, pitch: 1);
    }

    /// <summary>A sound that comes from a piece, and goes round from its <see cref="SceneAudioClip.Play"/> until it is stopped.</summary>
    public static SceneAudioClip LoopedSound(this Piece piece, string clip, float volume, bool running = false) =>
        piece.Add<SceneAudioClip>(sound =>
        {
            sound.clip = Application.Headless ? null : SoundContent.Clip(clip);
            sound.loop = true;
            sound.playOnAwake = running;
            sound.volume = volume;
            sound.minDistance = 10;
        });
}
