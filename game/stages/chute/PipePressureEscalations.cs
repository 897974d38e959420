namespace KZ.Stages.Chute;

/// <summary>Lists a stage's pressure gauges; it has no behaviour.</summary>
public sealed class PipePressureEscalations : Component
{
    public List<PipePressureGuageController> GuageControllers = [];
}
