namespace KZ.Stages.Chute;

/// <summary>List of a stage's pressure gauges, without behaviour.</summary>
public sealed class PipePressureEscalations : Component
{
    public List<PipePressureGuageController> GuageControllers = [];
}
