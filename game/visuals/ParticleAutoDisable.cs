/// <summary>Switches its object off when its particles have played out, so that an effect puts itself away.</summary>
public sealed class ParticleAutoDisable : Component
{
    /// <summary>That of its own object unless set.</summary>
    public ParticleSystem? systemRef;

    protected override void OnEnabled()
    {
        if (systemRef == null) systemRef = Get<ParticleSystem>();
        if (systemRef != null) Run(PutAway(systemRef.Duration + systemRef.Lifetime.To));
    }

    IEnumerator<Wait> PutAway(float seconds)
    {
        yield return seconds;
        GameObject.SetActive(false);
    }
}
