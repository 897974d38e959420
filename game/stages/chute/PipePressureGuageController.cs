namespace KZ.Stages.Chute;

/// <summary>Settings of a pressure gauge, whose needle does not move.</summary>
public sealed class PipePressureGuageController : Component
{
    public const float PRESSURE_LIMITER = 0.6f, MIN_RANGE = 0.05f, MAX_RANGE = 0.2f;

    public float rotationMin, rotationMax, movementPercentage, minPercentage, maxPercentage, Speed, increment;

    public void NewRange() { }
    public void SetPercentage(float percentage) { }
}
