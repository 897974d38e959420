using KZ.Stages;
using KZ.Stages.Dam;
using Voriz;

namespace KZ.Content;

/// <summary>Opens the hands of whoever holds on to something in a current, so that nobody stays where the camera can't see them.</summary>
sealed class SlipperyCurrent : Component
{
    /// <summary>The seconds after which the hands can close again.</summary>
    const float Slipping = 0.3f;

    KZDamCorriente current = null!;

    protected override void OnStarted() => (current, Enabled) = (Get<KZDamCorriente>()!, Stage.HasAuthority);

    protected override void OnStep()
    {
        foreach (var actor in Actor.CachedActors)
        {
            if (BruiserBodies.PlaceOfLiving(actor) is not { } hips || !current.Contiene(hips)) continue;
            actor.bodyHandeler.ResetLeftGrab();
            actor.bodyHandeler.ResetRightGrab();
            actor.controlHandeler.grabDelay = Slipping;
        }
    }
}
