namespace Bench;

/// <summary>What the stages' furniture costs, each against the same scene without.</summary>
sealed partial class ThingsGroup : Group
{
    public override string Name => "things";

    public override void Run()
    {
        MeasureBreaking();
        MeasureWater();
        MeasureShield();
    }
}
