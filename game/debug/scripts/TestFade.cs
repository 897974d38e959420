using KZ.UI.Widgets;

/// <summary>Starts a fade whenever <see cref="run"/> is set.</summary>
public sealed class TestFade : Component
{
    public FadeGraphic FadeGraphic = null!;
    public bool run, fadeIn;
    public float fadeTime = 3;

    protected override void OnFrame()
    {
        if (run) FadeGraphic.Fade(fadeIn, fadeTime);
        run = false;
    }
}
