using KZ.Content;
using KZ.Gamemodes;
using KZ.Networking.Utils.Spawn;

namespace KZ.Show;

/// <summary>A real match's start on each kind of spawn point.</summary>
public sealed class SpawnsScene : GameScene
{
    public override string Name => "spawns";
    public override string Shows => "eight bruisers at their start; -on points, circle, arc or crews";

    public override void Build() { }
}
