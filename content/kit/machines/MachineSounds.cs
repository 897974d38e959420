using Audio;
using KZ.Content.Sounds;

namespace KZ.Content;

/// <summary>Plays the sounds of machinery by name, on this machine only.</summary>
public static class MachineSounds
{
    /// <summary>Plays a random take of a sound, to its end even when a low pitch makes it longer.</summary>
    public static void Play(string sound, Vector3 at, float volume = 0.9f, float pitch = 1)
    {
        if (Application.Headless) return;
        // The copy has the changed speed: a pitch below 1 would be cut at the take's usual length.
        var take = StageSound.AnyOf([.. SoundContent.Clips(sound)]).Live()?.Copy(speed: pitch);
        StageSound.PlayEffect(take, at, volume, pitch: 1);
    }

    /// <summary>Adds a looped sound to a piece. It plays from <see cref="SceneAudioClip.Play"/> until it is stopped.</summary>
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
