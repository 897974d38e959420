using KZ.Content;
using KZ.Tour;

namespace KZ.Show;

/// <summary>Eight pilots who fight from the first moment, and come back for ever.</summary>
public class Brawl : GameScene
{
    public override string Name => "brawl";
    public override string Shows => "eight pilots in free mode on the arena";
    public override string Stage => Arena.Key;

    public override void Build() { }

    protected override void Launch(string stage)
    {
        Pilots.TakeOver();
        LocalGame.EnterMany(8);
        base.Launch(stage);
    }
}
