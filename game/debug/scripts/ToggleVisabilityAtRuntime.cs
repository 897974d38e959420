/// <summary>Shows or hides its object when the scene starts.</summary>
public sealed class ToggleVisabilityAtRuntime : Component
{
    public bool visable;

    protected override void OnStarted()
    {
        Get<Renderer>().Live()?.Enabled = visable;
        Destroy();
    }
}
