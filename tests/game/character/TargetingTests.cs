/*
 * Follows what a bruiser picks as its upper target, by hand and by computer control. Targets are
 * not read straight after a change: each test first lets simulated time pass so that a new choice
 * can be made. Blocks, other bruisers and the global camera serve as candidates, and destroying or
 * overriding them forces the next choice.
 */
using KZ.Core;
using Voriz;

namespace Tests.game.character;

/// <summary>The targets that a bruiser looks at and reaches for.</summary>
public sealed class TargetingTests : BruiserTest
{
    [Fact]
    public void The_upper_target_is_the_nearest_object_ahead_unless_another_has_priority()
    {
        var bruiser = Bruiser(settles: 0.6);
        Assert.True(Target() == null);

        var (near, far) = (Block(new(-0.3f, 1.3f, 0.8f), new(0.2f)), Block(new(0.3f, 1.3f, 1.2f), new(0.2f)));
        // Measured level from the origin, this block is 0.85 away and `near` is sqrt(0.09 + 0.64)
        // = 0.854, so it is being ahead, not distance, that puts `near` first.
        var behind = Block(new(0, 1.3f, -0.85f), new(0.2f));
        Assert.Equal(near, Target());
        far.Get<InteractableObject>()!.priorityModifier = InteractableObject.Priority.Forced;
        Assert.Equal(far, Target());
        far.Destroy();
        near.Destroy();
        Assert.Equal(behind, Target());
        behind.Destroy();
        Assert.True(Target() == null);

        // Waits before reading, so each call reports the choice made after the latest change to
        // the blocks; null means no target.
        GameObject? Target()
        {
            Seconds(0.6);
            var found = bruiser.targetingHandeler.upperIntrest;
            return found != null ? found.GameObject : null;
        }
    }

    [Fact]
    public void Only_bruisers_made_while_the_forced_target_is_on_look_at_it()
    {
        var early = Bruiser(settles: 0.1);
        var block = Block(new(0, 1.3f, 0.8f), new(0.2f));
        var camera = Global.Instance.GlobalCam!;
        camera.EnableTargetOverride();
        // Created after the switch, unlike `early`, which must keep to its block.
        var late = Bruiser(new(5, 0, 0), settles: 0.1);
        Seconds(0.6);
        Assert.Equal(block.Get<Collider>(), early.targetingHandeler.upperIntrest);
        Assert.IsType<SphereCollider>(late.targetingHandeler.upperIntrest);
        Assert.Equal(camera.GameObject, late.targetingHandeler.upperIntrest!.GameObject);
    }

    [Fact]
    public void A_computer_bruiser_targets_the_nearest_enemy_until_a_script_overrides_it()
    {
        var bot = Bruiser(settles: 0);
        bot.ControlledBy = Actor.ControlledTypes.AI;
        var (mate, near, far) = (Bruiser(new(2, 0, 0), settles: 0), Bruiser(new(4, 0, 0), settles: 0), Bruiser(new(7, 0, 0), settles: 0));
        mate.crewID = 0;
        near.crewID = 1;
        far.crewID = 2;
        Seconds(1.6);
        var targeting = bot.targetingHandeler;
        // `mate` is closer, at 2 against 4, but is passed over as no enemy.
        Assert.Equal(near.bodyHandeler.Chest.PartCollider, targeting.upperIntrest);

        targeting.TargetOverride = far.Transform;
        Seconds(1.1);
        // The override is a transform, not an actor: it empties the targeted actor but leaves the
        // upper target on the chest of `near`.
        Assert.True(targeting.currentTargetActor == null);
        Assert.Equal(near.bodyHandeler.Chest.PartCollider, targeting.upperIntrest);
        targeting.TargetOverride = null;
        near.GameObject.Destroy();
        Seconds(0.6);
        Assert.Equal(far, targeting.currentTargetActor);
    }
}
