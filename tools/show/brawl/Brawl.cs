using KZ.Content;

namespace KZ.Show;

/// <summary>Eight bruisers who press whatever comes to their minds.</summary>
public sealed class Brawl : GameScene
{
    public override string Name => "brawl";
    public override string Shows => "the arena with eight bruisers under random inputs";
    public override string Stage => Arena.Key;

    public override void Build() => new GameObject("Crowd").Add<Crowd>();

    protected override void Launch(string stage)
    {
        LocalGame.EnterMany(8);
        base.Launch(stage);
    }
}
