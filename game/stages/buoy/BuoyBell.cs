using Audio;

/// <summary>Bell of a buoy at the world's origin. Rings while the buoy leans by more than <see cref="triggerAngle"/> degrees.</summary>
public sealed class BuoyBell : Component
{
    public AudioSource audioSource = null!;
    public AudioClip[] audioClip = [];
    public float triggerAngle, volume = 1;

    protected override void OnFrame()
    {
        if (audioSource.Playing || Maths.Angle(Transform.Position + Transform.Up, Vector3.UnitY) <= triggerAngle) return;
        (audioSource.Clip, audioSource.Output) = (StageSound.AnyOf(audioClip), StageSound.GroupOf(AudioMixerController.MixerGroup.SFX));
        StageSound.SetVolume(audioSource, volume);
        audioSource.Play();
    }
}
