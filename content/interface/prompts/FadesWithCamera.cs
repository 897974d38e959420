using KZ.Menu;
using KZ.View.Effects;

namespace KZ.Content.Interface;

/// <summary>Fades the prompts out and in with the camera's fade, since they lie above it. The answers of a system dialog stay.</summary>
sealed class FadesWithCamera : Component
{
    ControlGroup group = null!;

    protected override void OnCreated() => group = GameObject.Add<ControlGroup>();

    protected override void OnLateFrame() =>
        group.Opacity = PersistantButtonController.Current is { ShowSystemButtons: true } ? 1 : 1 - (Camera.Main.Live()?.Get<Fade>()?.Amount ?? 0);
}
