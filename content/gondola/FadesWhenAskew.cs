using KZ.Game.Tool;

namespace KZ.Content;

/// <summary>Lets a hanging thing fade only while it hangs askew, and hides those who cling to it. Level, it is the ground that one sees.</summary>
sealed class FadesWhenAskew : Component
{
    const float Askew = 30;

    KZFadeableObject fading = null!;

    protected override void OnCreated() => fading = Get<KZFadeableObject>()!;
    protected override void OnFrame() => fading.Enabled = Maths.Angle(Transform.Up, Vector3.UnitY) > Askew;
}
