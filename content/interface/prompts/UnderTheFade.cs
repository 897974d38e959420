using KZ.View.Effects;

namespace KZ.Content.Interface;

/// <summary>Lets an overlay canvas go and come with the camera's fade, above which it lies.</summary>
sealed class UnderTheFade : Component
{
    ControlGroup group = null!;

    protected override void OnCreated() => group = GameObject.Add<ControlGroup>();

    protected override void OnLateFrame() => group.Opacity = 1 - (Camera.Main.Live()?.Get<Fade>()?.Amount ?? 0);
}
