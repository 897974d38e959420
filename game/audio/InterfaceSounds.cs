namespace Audio;

/// <summary>What the interface has a sound for, besides its buttons.</summary>
public enum InterfaceSound { ChangeValue, PageForward, PageBack, Dialog, Pause, Resume }

/// <summary>Plays the sounds of the interface. What is missing is silence.</summary>
public static class InterfaceSounds
{
    public static void Play(InterfaceSound sound)
    {
        if (AudioResourceLoader.UISoundData is not { } sounds) return;
        if (sound == InterfaceSound.ChangeValue) Play(sounds.changeValSFX, sounds.changeValSFXVolume);
        else if (sounds.screenSounds.TryGetValue(sound, out var own)) Play(own.Clip, own.Volume);
    }

    /// <summary>Plays a clip flat, on a group of the game's mixer or with null past it.</summary>
    public static void Play(
        AudioClip? clip, float volume, AudioMixerController.MixerGroup? group = AudioMixerController.MixerGroup.Interface)
    {
        if (clip == null || !AudioController.HasInstance) return;
        var output = group is { } named && AudioMixerController.HasInstance ? AudioMixerController.Instance.GetMixerGroup(named) : null;
        AudioController.Instance.Play2D(clip, VolumeLevels.SoundType.Interface, volume: volume, mixerGroup: output);
    }
}
