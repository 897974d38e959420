namespace Audio;

/// <summary>The events of the interface that have a sound, besides those of buttons.</summary>
public enum InterfaceSound { ChangeValue, PageForward, PageBack, Dialog, Pause, Resume }

/// <summary>Plays the sounds of the interface. A missing sound is silent.</summary>
public static class InterfaceSounds
{
    public static void Play(InterfaceSound sound)
    {
        if (AudioResourceLoader.UISoundData is not { } sounds) return;
        if (sound == InterfaceSound.ChangeValue) Play(sounds.changeValSFX, sounds.changeValSFXVolume);
        else if (sounds.screenSounds.TryGetValue(sound, out var own)) Play(own.Clip, own.Volume);
    }

    /// <summary>Plays a clip without a position, on a group of the game's mixer or, with null, bypassing the mixer.</summary>
    public static void Play(
        AudioClip? clip, float volume, AudioMixerController.MixerGroup? group = AudioMixerController.MixerGroup.Interface)
    {
        if (clip == null || !AudioController.HasInstance) return;
        var output = group is { } named && AudioMixerController.HasInstance ? AudioMixerController.Instance.GetMixerGroup(named) : null;
        AudioController.Instance.Play2D(clip, VolumeLevels.SoundType.Interface, volume: volume, mixerGroup: output);
    }
}
