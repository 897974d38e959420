using KZ.Content;
using KZ.Game;

namespace KZ.Tour;

/// <summary>
/// The bridge of the vents lasts: eight of its twelve planks are left after half a minute, or when the round ends before.
/// </summary>
sealed class VentsBridge() : StageCount(Vents.Key, "8 planks at 30 s")
{
    bool counted;

    public override void RoundBegan(Line line)
    {
        base.RoundBegan(line);
        counted = false;
    }

    public override void Step(Line line)
    {
        if (line.InRound && line.StateTime >= 30) Count();
    }

    public override void RoundEnded(Line line)
    {
        Count();
        base.RoundEnded(line);
    }

    void Count()
    {
        if (!counted && Find.All<FixedJoint>().Count(static nail => nail.Name.StartsWith(KZVentsOleadas.NombreTablon)) >= 8) Happened();
        counted = true;
    }
}
