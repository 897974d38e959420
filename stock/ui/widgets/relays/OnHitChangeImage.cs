namespace KZ.UI.Widgets;

/// <summary>Lets go of a joint when its body is touched.</summary>
public sealed class OnHitChangeImage : Component
{
    public Joint? joint;

    protected override void OnContactBegan(Contact contact) => joint.Live()?.Destroy();
}
