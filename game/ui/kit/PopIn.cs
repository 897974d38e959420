namespace KZ.UI;

/// <summary>Plays a short bounce whenever its object is activated, in real time.</summary>
public sealed class PopIn : Component
{
    const float Seconds = 0.24f, Overshoot = 2.6f;

    /// <summary>The initial scale.</summary>
    public float From = 0.85f;

    float passed;

    public void Restart()
    {
        passed = 0;
        Show();
    }

    protected override void OnEnabled() => Restart();

    protected override void OnFrame()
    {
        if (passed >= Seconds) return;
        passed += Clock.RealDelta;
        Show();
    }

    void Show()
    {
        var left = Math.Min(passed / Seconds, 1) - 1;
        var scale = 1 + (1 - From) * left * left * ((Overshoot + 1) * left + Overshoot);
        Transform.LocalScale = new Vector3(scale, scale, 1);
    }
}
