using Voriz;

namespace Audio;

/// <summary>Turns a source up while a bruiser is in the trigger, and down again afterwards.</summary>
public sealed class AmplifyAudioZone : Component
{
    public AudioSource audioSource = null!;
    public float minVolume, maxVolume = 1;

    /// <summary>The change in volume a second.</summary>
    public float step = 0.1f;

    bool trigger;
    float volume;

    protected override void OnStarted() => audioSource.Volume = volume = minVolume;

    // Cleared with the step that sets it: frames between two steps would turn it down.
    protected override void OnStep() => trigger = false;

    protected override void OnTriggerStay(Collider other) => trigger |= other.GetInParents<Actor>() != null;

    protected override void OnFrame() =>
        audioSource.Volume = volume = Math.Clamp(volume + (trigger ? step : -step) * Clock.Delta, minVolume, maxVolume);
}
