namespace Skein.Utils.Animation;

/// <summary>Deactivates its object as soon as it is attached.</summary>
public sealed class TurnOffOnAwake : Component
{
    protected override void OnAttached() => GameObject.SetActive(false);
}
