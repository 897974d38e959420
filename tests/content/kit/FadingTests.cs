/*
 * Tests what the fader does to things between the camera and a bruiser. A wall is followed from
 * faded to solid while a hand holds it, back to faded on release, and to its own material when the
 * fader is switched off. The other test checks that a destroyed passer-by is not kept alive. Both
 * switch the fader on themselves once the match runs.
 */
using KZ.Content;
using KZ.Game.Tool;

namespace Tests.content.kit;

public sealed class FadingTests : KitTest
{
    [Fact]
    public void What_hides_a_bruiser_fades_and_comes_back_but_stays_solid_while_it_is_held()
    {
        Piece wall = null!, aside = null!;
        Play(stage =>
        {
            Plain(stage);
            wall = stage.Block("Wall", 9, (0, 12), (-6.2f, -6), Stuff.Tin).Kinematic().Fades();
            // This one may fade too, but stands on the far side, where it hides nobody, so its
            // alpha must stay 1.
            aside = stage.Block("Aside", 9, (0, 12), (6, 6.2f), Stuff.Tin).Fades();
            wall.Renderer();
        });
        // The wall's own material is kept before the fader starts, to recognise it when it comes
        // back.
        var (fader, fading, solid) = (Find.First<KZObjectFader>()!, wall.Object.Get<KZFadeableObject>()!, wall.Renderer().SharedMaterial!);
        fader.Enabled = true;
        Seconds(0.3);
        var block = new PropertyBlock();
        wall.Renderer().GetBlock(block, 0);
        Assert.Equal((0.25f, 1, 3000), (block.GetColour("_BaseColor").A, fader.Desvanecidos, wall.Renderer().SharedMaterial!.Queue));
        Assert.Equal(solid.Shader, wall.Renderer().SharedMaterial!.Shader);
        Assert.Equal(1, aside.Object.Get<KZFadeableObject>()!.alpha);

        var hand = Bruiser(0).bodyHandeler.Grab(Voriz.MovementHandeler.Side.Left);
        hand.Hold(new GameObject("Grip").Add<FixedJoint>(), wall.Body, wall.Interactable.interactableObjectData);
        // Drives the fader by hand for 20 × 0.02 = 0.4 seconds of fading, with no simulation step
        // in between.
        for (var i = 0; i < 20; i++)
        {
            fader.Comprobar();
            fader.Animar(0.02f);
        }
        Assert.Equal((1, 0, solid), (fading.alpha, fader.Desvanecidos, wall.Renderer().SharedMaterial));
        Assert.False(wall.Renderer().HasBlock);

        hand.Release();
        Seconds(0.3);
        Assert.Equal(0.25f, fading.alpha);
        fader.Enabled = false;
        Assert.Equal(solid, wall.Renderer().SharedMaterial);
    }

    [Fact]
    public void What_has_been_in_the_way_is_not_kept_in_memory_when_it_has_gone()
    {
        Play(stage => Plain(stage));
        Find.First<KZObjectFader>()!.Enabled = true;
        var gone = PassBy();
        Seconds(1);
        // The first collection only queues objects that have finalizers; once those have run, the
        // second can free them and what they held.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Assert.False(gone.IsAlive);
    }

    /// <summary>
    /// Inlined into the test, the local variable could keep the object alive on the stack. Only the
    /// weak reference may leave this method.
    /// </summary>
    [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
    static WeakReference PassBy()
    {
        var thing = new GameObject("Passer-by");
        // Halfway between the camera and the chest, so that the fader takes it for something in
        // the way.
        thing.Transform.Position = Vector3.Lerp(Camera.Main!.Transform.Position, Bruiser(0).bodyHandeler.Chest.Position, 0.5f);
        thing.Add<BoxCollider>();
        Seconds(0.5);
        thing.Destroy();
        return new WeakReference(thing);
    }
}
