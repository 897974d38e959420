using KZ.Networking.Components.Client;
using Voriz;

namespace KZ.Content;

/// <summary>Animates onlookers: they watch the fight, flinch at a knock-out and cheer a winner. Each machine does so for itself.</summary>
public sealed class Audience : Component
{
    const float FlinchSeconds = 1.1f;

    Actor? victim;
    float flinchLeft, cheerLeft, fright, joy;
    readonly HashSet<Actor> down = [];

    public List<PlushOnlooker> Members { get; } = [];

    protected override void OnEnabled() => KZClientGameRoundEventHandler.PreRoundEndEvent += OnRoundDecided;
    protected override void OnDisabled() => KZClientGameRoundEventHandler.PreRoundEndEvent -= OnRoundDecided;

    protected override void OnFrame()
    {
        var watched = Watch();
        (flinchLeft, cheerLeft) = (flinchLeft - Clock.Delta, cheerLeft - Clock.Delta);
        var scared = flinchLeft > 0 && cheerLeft <= 0;
        fright = float.Lerp(fright, scared ? 1 : 0, 1 - MathF.Exp(-(scared ? 18 : 4) * Clock.Delta));
        joy = float.Lerp(joy, cheerLeft > 0 ? 1 : 0, 1 - MathF.Exp(-6 * Clock.Delta));
        foreach (var member in Members) member.Move(watched, fright, joy);
    }

    /// <summary>Makes the onlookers cheer, for a goal or another success.</summary>
    public void Cheer(float seconds = 3) => cheerLeft = Math.Max(cheerLeft, seconds);

    /// <summary>Makes the onlookers flinch, for a crash or another shock.</summary>
    public void Flinch() => flinchLeft = FlinchSeconds;

    void OnRoundDecided() => Cheer(7);

    /// <summary>The point to look at: the middle of the living, or for a while the bruiser who has just gone down.</summary>
    Vector3 Watch()
    {
        var sum = Vector3.Zero;
        var living = 0;
        var actors = Actor.CachedActors;
        for (var i = 0; i < actors.Count; i++)
        {
            var actor = actors[i];
            if (!actor.IsLimp) down.Remove(actor);
            else if (down.Add(actor))
            {
                victim = actor;
                Flinch();
            }
            if (actor.actorState != Actor.ActorState.Dead) (sum, living) = (sum + actor.bodyHandeler.Hips.Position, living + 1);
        }
        if (down.Count > actors.Count) down.RemoveWhere(static actor => actor == null);
        return victim != null && flinchLeft > -FlinchSeconds ? victim.bodyHandeler.Hips.Position : sum / Math.Max(living, 1);
    }
}
