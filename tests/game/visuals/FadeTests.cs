/*
 * Runs fades through the effects registry, as the game does, and reads the result from the Fade
 * component and from the count of callbacks. The constructor puts one Fade in the scene, whose
 * amount starts at 1, and Play counts each callback in calls. The last test drives an alpha
 * tweener directly instead.
 */
using KZ.View.Effects;
using KZ.View.Utils;

namespace Tests.game.visuals;

public sealed class FadeTests : EngineTest
{
    readonly Fade fade;
    int calls;

    public FadeTests()
    {
        fade = new GameObject("Camera").Add<Fade>();
        Frames(1);
    }

    void Play(params object[] args) => EffectsRegistry.Play(EffectKeys.EFFECT_FADE, () => calls++, args);

    [Fact]
    public void A_fade_runs_in_a_stopped_game_and_its_callback_can_start_the_next()
    {
        Assert.Equal(1, fade.Amount);
        Clock.Scale = 0;
        EffectsRegistry.Play(EffectKeys.EFFECT_FADE, () => Play(0.5f, 0f, 1f), 0.5f, 1f, 0f);
        // After 0.26 of 0.5 seconds the amount is near 0.48, within the tolerance.
        Seconds(0.26);
        Assert.Equal(0.5f, fade.Amount, 0.05f);
        // At 0.8 seconds the first fade is over and the second, begun at about 0.5, still runs, so
        // nothing is counted yet.
        Seconds(0.54);
        Assert.Equal(0, calls);
        Seconds(1);
        Assert.Equal((1f, 1), (fade.Amount, calls));
    }

    [Fact]
    public void A_busy_fade_and_one_at_its_goal_call_back_at_once()
    {
        Play(0.5f, 0f, 1f);
        Assert.Equal(1, calls);
        Play(0.5f, 1f, 0f);
        // The fade towards 0 is under way, so this request only calls back. The amount must still
        // end at 0, where the third call comes from.
        Play(0.5f, 0f, 1f);
        Assert.Equal(2, calls);
        Seconds(0.6);
        Assert.Equal((0f, 3), (fade.Amount, calls));
    }

    [Fact]
    public void A_destroyed_fade_calls_back_and_leaves_the_registry()
    {
        EffectsRegistry.Play(EffectKeys.EFFECT_FADE, () => { calls++; EffectsUtils.FadeOut(); }, 0.5f, 1f, 0f);
        fade.Destroy();
        Assert.Equal(1, calls);
        Assert.Empty(Complaints);
        Play(0.5f, 0f, 1f);
        Assert.Contains("Couldn't find effect with key fade", Assert.Single(Complaints));
        Assert.Equal(1, calls);
    }

    [Fact]
    public void Queued_tweens_follow_each_other_and_keep_the_colour()
    {
        var image = RectArea.Create("Image").GameObject.Add<Image>(static image => image.Colour = new Colour(1, 0, 0, 0));
        var tweener = image.GameObject.Add<ImageAlphaTweener>(static tweener => tweener.TweenSpeed = 2);
        tweener.EnqueueTweenIn();
        // At speed 2 each tween takes half a second, so the second one is over after 1.1 seconds.
        tweener.EnqueueTweenOut();
        Seconds(0.5);
        Assert.Equal(1, image.Alpha, 0.01f);
        Seconds(0.6);
        Assert.Equal(new Colour(1, 0, 0, 0), image.Colour);
    }
}
