namespace Audio;

/// <summary>The impact sounds of a material. The thresholds are speeds, the volume modifiers are upper limits.</summary>
public sealed class PhysicsAudioData : Asset
{
    /// <summary>Seconds for which an object that has just appeared is silent, while it settles.</summary>
    public float enableCooldownDelay;

    public float softTriggerThreshold = 10, hardTriggerThreshold = 20;
    public float softImpactVolumeModifier = 1, hardImpactVolumeModifier = 1;
    public float minSoftImpactPitchModifier = 0.8f, maxSoftImpactPitchModifier = 1.2f;
    public float minHardImpactPitchModifier = 0.8f, maxHardImpactPitchModifier = 1.2f;
    public AudioClip[] softDirectImpactSound = [], hardDirectImpactSound = [];

    public AudioClip[] ClipsOf(bool hard) => hard ? hardDirectImpactSound : softDirectImpactSound;
}
