namespace KZ.Stages.Train;

/// <summary>Deactivates some objects after a delay, when told to.</summary>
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
