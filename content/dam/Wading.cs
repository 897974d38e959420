/*
 * Checks the hips of living bruisers against the stage's currents at a fixed beat, and for each
 * one that is in running water emits drops and plays a stroke sound.
 */
using KZ.Content.Sounds;
using KZ.Stages;
using KZ.Stages.Dam;
using Voriz;

namespace KZ.Content;

/// <summary>Makes bruisers in running water splash. It watches the poses that are seen, so nothing is synced.</summary>
sealed class Wading : Component
{
    const float BetweenSplashes = 0.22f;

    /// <summary>
    /// Gathered once, with the inactive ones, because a sluice's water starts later. IsWet
    /// therefore has to ask each current whether it is active now.
    /// </summary>
    List<KZDamCorriente> currents = [];
    AudioClip[] splashes = [];
    ParticleSystem drops = null!;
    /// <summary>
    /// One time serves all bruisers: those who are wet splash in the same frame, and the next check
    /// is 0.22 s later.
    /// </summary>
    double next;

    protected override void OnStarted()
    {
        currents = Find.All<KZDamCorriente>(inactive: true);
        splashes = [.. SoundContent.Clips("swim-stroke")];
        drops = GameObject.Add<ParticleSystem>(static made =>
        {
            // With a rate of zero nothing flows by itself; drops come from the Emit call in
            // OnFrame, nine at a time.
            made.Rate = 0;
            made.Lifetime = (0.3f, 0.5f);
            made.Speed = (2, 3.5f);
            made.Size = (0.12f, 0.26f);
            made.Gravity = 0.6f;
            made.Shape = EmissionShape.Cone(100, 0.3f);
            made.SizeOverLife = Curve.Linear(0, 1, 1, 0.3f);
            made.SharedMaterial = ParticleMaterials.Puff;
        });
    }

    protected override void OnFrame()
    {
        if (Clock.Now < next) return;
        next = Clock.Now + BetweenSplashes;
        foreach (var actor in Actor.CachedActors)
        {
            if (BruiserBodies.PlaceOfLiving(actor) is not { } hips || !IsWet(hips)) continue;
            drops.Emit(hips - Vector3.UnitY * 0.35f, 9);
            Audio.StageSound.PlayEffect(Audio.StageSound.AnyOf(splashes), hips, 0.25f, 1.4f);
        }
    }

    bool IsWet(Vector3 place)
    {
        foreach (var current in currents)
            if (current.ActiveAndEnabled && current.Contiene(place)) return true;
        return false;
    }
}
