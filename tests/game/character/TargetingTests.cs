namespace Tests.game.character;

/// <summary>What a bruiser looks at and reaches for.</summary>
public sealed class TargetingTests : BruiserTest
{
    [Fact]
    public void The_nearest_thing_ahead_counts_unless_another_one_matters_more()
    {
        var bruiser = Bruiser(settles: 0.6);
        Assert.True(Target() == null);

        var (near, far) = (Block(new(-0.3f, 1.3f, 0.8f), new(0.2f)), Block(new(0.3f, 1.3f, 1.2f), new(0.2f)));
        var behind = Block(new(0, 1.3f, -0.85f), new(0.2f));
        Assert.Equal(near, Target());
        far.Get<InteractableObject>()!.priorityModifier = InteractableObject.Priority.Forced;
        Assert.Equal(far, Target());
        far.Destroy();
        near.Destroy();
        Assert.Equal(behind, Target());
        behind.Destroy();
        Assert.True(Target() == null);

        GameObject? Target()
        {
            Seconds(0.6);
            var found = bruiser.targetingHandeler.upperIntrest;
            return found != null ? found.GameObject : null;
        }
    }
}
