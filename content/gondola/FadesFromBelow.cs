using KZ.Game.Tool;

namespace KZ.Content;

/// <summary>
/// Lets a hanging thing fade only while the camera sees it from below or edgeways, as it then hides those who cling to it. From above it is
/// the ground on which one sees them.
/// </summary>
sealed class FadesFromBelow : Component
{
    /// <summary>The sine of the angle between line of sight and ground from which one sees those who stand there.</summary>
    const float Edgeways = 0.2f;

    KZFadeableObject fading = null!;

    protected override void OnCreated() => fading = Get<KZFadeableObject>()!;

    protected override void OnFrame()
    {
        if (Camera.Main.Live() is not { } camera) return;
        fading.Enabled = Vector3.Dot(Transform.Up, Maths.Direction(camera.Transform.Position - Transform.Position)) < Edgeways;
    }
}
