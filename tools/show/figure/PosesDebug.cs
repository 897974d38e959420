/*
 * Builds the scene of Poses, then hooks into the setup of actors, so that each one set up from
 * then on has debug mode and its forces shown.
 */
using Voriz;

namespace KZ.Show;

/// <summary>The poses as a developer sees them.</summary>
public sealed class PosesDebug : GameScene
{
    public override string Name => "poses-debug";
    public override string Shows => "the poses with the shapes that collide and the muscles' torques; with -dev also the status bars";

    public override void Build()
    {
        new Poses().Build();
        Actor.OnNewActorSetup += static actor =>
        {
            actor.SetDebugMode(true);
            actor.showForces = true;
        };
    }
}
