/*
 * Gathers the methods that reset the audio classes' static state into one Hooks object; a class
 * that gains such state needs an entry here.
 */
namespace KZ.Core;

static class AudioHooks
{
    public static Hooks All => new()
    {
        StaticResets =
        [
            AudioReader.ResetStatics,
            Audio.StageSound.ResetStatics,
            Audio.PhysicsAudioManager.ResetStatics,
            Audio.VolumeLevels.ResetStatics,
            Audio.AudioController.ResetStatics,
            Audio.AudioMixerController.ResetStatics,
            Audio.AudioResourceLoader.ResetStatics,
            Audio.MusicController.ResetStatics,
        ],
    };
}
