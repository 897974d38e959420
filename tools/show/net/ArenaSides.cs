namespace KZ.Show;

/// <summary>The brawl from one of the arena's other angles.</summary>
public abstract class ArenaSide(int steps) : Brawl
{
    public override string Shows => "the same brawl from another of the arena's angles";

    public override void Build() => new GameObject("Steps").Add<AngleSteps>(angle => angle.Steps = steps);
}

public sealed class ArenaRight() : ArenaSide(1)
{
    public override string Name => "arena-right";
}

public sealed class ArenaLeft() : ArenaSide(2)
{
    public override string Name => "arena-left";
}

/// <summary>Steps to another angle, as a player does with a button.</summary>
sealed class AngleSteps : Component
{
    public int Steps;

    protected override void OnStarted()
    {
        for (var i = 0; i < Steps; i++) Later(CMVcamTargeter.RequestCycleAngle, 1 + i * 1.5f);
    }
}
