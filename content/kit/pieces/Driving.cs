namespace KZ.Content;

/// <summary>Calls a stage's function in each step to move a driven piece.</summary>
sealed class Driving : Component
{
    Body body = null!;
    int steps;

    public Action<Body, float> Drive { get; set; } = null!;

    /// <summary>Whether every machine moves the piece for itself, since it is not synced.</summary>
    public bool Everywhere { get; set; }

    protected override void OnAttached() => body = Get<Body>()!;

    protected override void OnStep()
    {
        if (Everywhere || Stage.HasAuthority) Drive(body, ++steps * Clock.Step);
    }
}
