namespace Skein.Utils.Animation;

/// <summary>Deactivates its object when it is attached.</summary>
public sealed class TurnOffOnAwake : Component
{
    protected override void OnAttached() => GameObject.SetActive(false);
}
