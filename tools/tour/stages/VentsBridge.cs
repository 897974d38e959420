using KZ.Content;
using KZ.Game;
using KZ.Game.Escalation;

namespace KZ.Tour;

/// <summary>The bridge of the vents stands a brawl: eight of its twelve planks are left after half a minute.</summary>
/// <remarks>The planks are counted sooner when the round ends, or when deaths have hurried the clock to where planks go by themselves.</remarks>
sealed class VentsBridge() : StageCount(Vents.Key, "8 planks left")
{
    EscalationManager clock = null!;
    bool counted;

    public override void RoundBegan(Line line)
    {
        base.RoundBegan(line);
        clock = Find.First<EscalationManager>()!;
        counted = false;
    }

    public override void Step(Line line)
    {
        if (!line.InRound || clock == null) return;
        if (line.StateTime >= 30 || clock.EscalationTimeRemaining < clock.EscalationDuration * (1 - Vents.PlanksGo / 100)) Count();
    }

    public override void RoundEnded(Line line)
    {
        Count();
        base.RoundEnded(line);
    }

    void Count()
    {
        if (!counted && Find.All<FixedJoint>().Count(static nail => nail.Name.StartsWith(KZVentsOleadas.PlankPrefix)) >= 8) Happened();
        counted = true;
    }
}
