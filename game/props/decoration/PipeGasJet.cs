/// <summary>Lets off a puff now and then, each in a new direction.</summary>
public sealed class PipeGasJet : Decoration
{
    /// <summary>Holds the first puff back; it runs down as the time goes by.</summary>
    public float startTimer = 10;

    public float minFireDelay = 5, maxFireDelay = 10;

    /// <summary>Each puff's Euler angles are this times a random angle.</summary>
    public Vector3 axis;

    /// <summary>What turns, and what puffs; this object and its own particles unless set.</summary>
    public Transform? cachedTransform;

    public ParticleSystem? cachedParticleSystem;

    bool active;
    float timer;

    protected override void OnCreated()
    {
        if (cachedTransform == null) cachedTransform = Transform;
        if (cachedParticleSystem == null) cachedParticleSystem = GetInChildren<ParticleSystem>();
    }

    protected override void OnFrame()
    {
        if (cachedParticleSystem == null) return;
        if (startTimer > 0) startTimer -= Clock.Delta;
        if (active)
        {
            cachedParticleSystem.Play();
            active = false;
            return;
        }
        timer += Clock.Delta;
        if (timer <= startTimer + Dice.Range(minFireDelay, maxFireDelay) || cachedParticleSystem.Playing) return;
        cachedTransform!.EulerAngles = axis * Dice.Range(0f, 360f);
        (active, timer) = (true, 0);
    }
}
