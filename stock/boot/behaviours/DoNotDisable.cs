/// <summary>Switches its object on again when something has switched it off.</summary>
public sealed class DoNotDisable : Component
{
    protected override void OnDisabled() => Later(ReActivate, 0.0001f);

    void ReActivate() => GameObject.SetActive(true);
}
