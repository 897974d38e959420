namespace Skein.Utils.Animation;

/// <summary>Switches its object off as soon as it comes to life.</summary>
public sealed class TurnOffOnAwake : Component
{
    protected override void OnAttached() => GameObject.SetActive(false);
}
