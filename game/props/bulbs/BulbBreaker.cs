using Audio;

/// <summary>A bulb that can break, with sparks and a pop. On each machine a random 30 % burn out by themselves.</summary>
public sealed class BulbBreaker : Component
{
    public Material? brokenMaterial;

    /// <summary>Sound of the break. Without it the bulb cannot break.</summary>
    public GeneralAudioData? bulbBreakAudioData;

    /// <summary>Free for a stage's own use; the bulb does not read it.</summary>
    public bool broken;

    MeshRenderer? thisRenderer;
    ParticleSystem? thisParticleSystem;

    public void BreakBulb()
    {
        if (bulbBreakAudioData == null) return;
        if (bulbBreakAudioData.GetClip() is var pop && pop && AudioController.HasInstance)
            AudioController.Instance.Play3DAt(pop.clip, Transform, volume: pop.volume, pitch: pop.pitch, maxDistance: 50);
        if (thisRenderer == null) return;
        thisRenderer.SharedMaterial = brokenMaterial;
        thisParticleSystem.Live()?.Emit(StageSound.Dice.Range(8, 12));
    }

    protected override void OnAttached()
    {
        (thisRenderer, thisParticleSystem) = (Get<MeshRenderer>(), Get<ParticleSystem>());
        if (StageSound.Dice.Unit() <= 0.3f) Later(BreakBulb, StageSound.Dice.Range(10, 300));
    }
}
