namespace KZ.Example;

/// <summary>Switches a goal's lights; to be bound to the goal's events.</summary>
public sealed class ExampleGoalBehaviour : Component
{
    public List<Light> targetLights = [];

    public void EnableLights() => Switch(true);

    public void DisableLights(float delay) => Run(SwitchOff(delay));

    IEnumerator<Wait> SwitchOff(float delay)
    {
        yield return delay;
        Switch(false);
    }

    void Switch(bool on)
    {
        foreach (var light in targetLights) light.Enabled = on;
    }
}
