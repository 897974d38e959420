using Audio;
using KZ.Networking.Router;

namespace KZ.Content;

/// <summary>
/// Plays the sound of a breaking joint on all machines. Only the server notices the break, so the sound is sent like an impact.
/// </summary>
sealed class JointBreakSound : Component
{
    const float Volume = 0.4f;

    protected override void OnJointBroke(Joint joint, float force)
    {
        var snaps = ImpactSounds.Snap;
        var place = Transform.PointToWorld(joint.Anchor);
        if (snaps.hardDirectImpactSound.Length == 0) return;
        var (take, pitch) = (StageSound.Dice.Range(0, snaps.hardDirectImpactSound.Length), StageSound.Dice.Range(0.9f, 1.1f));
        StageSound.PlayEffect(snaps.hardDirectImpactSound[take], place, Volume, pitch);
        if (Find.First<PhysicsAudioRouter>().Live() is { isServer: true } router)
            router.SendEmittionEvent(snaps, take, true, place.AsVector2(), Volume, pitch);
    }
}
