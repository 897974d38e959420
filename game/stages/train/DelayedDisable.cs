namespace KZ.Stages.Train;

/// <summary>Switches some objects off, a while after it is told to.</summary>
public sealed class DelayedDisable : Component
{
    public float _delayTime = 5;
    public GameObject?[]? _disable;

    public void Disable() => Run(DisableLater());

    IEnumerator<Wait> DisableLater()
    {
        yield return _delayTime;
        foreach (var thing in _disable ?? []) thing.Live()?.SetActive(false);
    }
}
