/// <summary>Deactivates its object when the particles have played out, so that the effect can be used again.</summary>
public sealed class ParticleAutoDisable : Component
{
    /// <summary>The particle system to wait for; by default that of the same object.</summary>
    public ParticleSystem? systemRef;

    protected override void OnEnabled()
    {
        if (systemRef == null) systemRef = Get<ParticleSystem>();
        if (systemRef != null) Run(DeactivateAfter(systemRef.Duration + systemRef.Lifetime.To));
    }

    IEnumerator<Wait> DeactivateAfter(float seconds)
    {
        yield return seconds;
        GameObject.SetActive(false);
    }
}
