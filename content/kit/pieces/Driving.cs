namespace KZ.Content;

/// <summary>Asks a stage's function in each step where a driven piece goes.</summary>
sealed class Driving : Component
{
    Body body = null!;
    int steps;

    public Action<Body, float> Drive { get; set; } = null!;

    /// <summary>The piece is not synced, so every machine moves its own.</summary>
    public bool Everywhere { get; set; }

    protected override void OnAttached() => body = Get<Body>()!;

    protected override void OnStep()
    {
        if (Everywhere || Stage.HasAuthority) Drive(body, ++steps * Clock.Step);
    }
}
