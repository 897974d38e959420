namespace KZ.Game;

/// <summary>A trigger in which the ball is out. On the server it reports the ball to the mode, which pops it.</summary>
public sealed class FootballPopper : Component
{
    public readonly Bindable AdditionalTriggerEvents = new();

    Action<Football>? cachedResponse;

    public void SetupPopperLogic(Action<Football>? response) => cachedResponse = response;

    protected override void OnTriggerEntered(Collider other)
    {
        if (cachedResponse is null || Football.InPlay(other).Live() is not { } ball) return;
        cachedResponse(ball);
        AdditionalTriggerEvents.Raise();
    }
}
