/// <summary>Emits a puff of gas at random intervals, each in a new direction.</summary>
public sealed class PipeGasJet : Decoration
{
    /// <summary>Extra delay of the first puff in seconds, which counts down.</summary>
    public float startTimer = 10;

    public float minFireDelay = 5, maxFireDelay = 10;

    /// <summary>Factors for a random angle, which give the Euler angles of each puff.</summary>
    public Vector3 axis;

    /// <summary>The object to turn, and the particles to emit; by default this object and the particles on or below it.</summary>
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
        active = true;
        timer = 0;
    }
}
