using KZ.Content;

namespace KZ.Tour;

/// <summary>The joke of the harbour: somebody takes the crane's seat and moves the box.</summary>
sealed class CraneDriven() : StageCount(Containers.Key, "the crane is driven")
{
    CraneController? crane;

    public override void RoundBegan(Line line)
    {
        base.RoundBegan(line);
        crane = Find.First<CraneController>();
    }

    public override void Step(Line line)
    {
        if (crane != null && crane.actor != null && Vector3.Distance(crane.craneTarget!.Position, Vector3.UnitX * Containers.Berth) > 1)
            Happened();
    }
}
