using Priority = InteractableObject.Priority;

namespace Voriz;

/// <summary>Says what a bruiser is interested in: what it looks at and reaches for, and what a kick aims at.</summary>
public sealed class TargetingHandeler : Component
{
    /// <summary>How far the search looks around the head.</summary>
    const float Reach = 2;

    /// <summary>Things further off the way the bruiser looks must be nearer, in degrees.</summary>
    const float Fov = 90;

    public Actor actor = null!;

    /// <summary>What head and hands are interested in, and what the feet are.</summary>
    public Collider? upperIntrest, lowerIntrest;

    /// <summary>What one target search has found so far.</summary>
    struct Best
    {
        public Collider? Collider;
        public float Score;

        public void Offer(Collider collider, float score)
        {
            if (score < Score) (Collider, Score) = (collider, score);
        }
    }

    BodyHandeler Body => actor.bodyHandeler;

    /// <summary>Looks for the most interesting things around.</summary>
    public void FindTargets()
    {
        if (ForceBruiserTarget.Active is { } forced && forced != null)
        {
            upperIntrest = forced.Target;
            return;
        }
        upperIntrest = lowerIntrest = null;
        if (actor.ControlledBy != Actor.ControlledTypes.Human) return;
        if (InteractableObjectManager.GetInstance(false) is not { } registry) return;

        var head = Body.Head.Position;
        // Half a metre further in the direction of the walk.
        var lead = actor.controlHandeler.rawDirection * 0.5f;
        var centre = Body.Head.PartCollider!.Bounds.Centre + lead;
        Best upper = new() { Score = float.PositiveInfinity }, lower = upper;
        foreach (var record in registry._targetsForActors)
        {
            if (record.actor == actor || !record.gameObject.Active) continue;
            foreach (var collider in record.cachedColliders)
            {
                if (!collider.ActiveAndEnabled) continue;
                var bounds = collider.Bounds;
                var nearest = Vector3.Clamp(head, bounds.Min, bounds.Max);
                if (Vector3.DistanceSquared(nearest, centre) <= Reach * Reach)
                    Score(collider, Bonus(record.priorityModifier), lead, ref upper, ref lower);
            }
        }
        upperIntrest = upper.Collider;
        lowerIntrest = lower.Collider;
    }

    void Score(Collider collider, float bonus, Vector3 lead, ref Best upper, ref Best lower)
    {
        var head = Body.Head;
        var hips = Body.Hips;
        var place = collider.ClosestPoint(ProbePoint());

        var eyes = head.PartCollider!.Bounds.Centre;
        var behind = Maths.Angle(place - eyes, head.Forward) > Fov;
        var distance = Vector3.DistanceSquared(place, eyes + lead);
        if (distance < (behind ? 1.5f : 3) && place.Y > head.Position.Y - 1 && place.Y < head.Position.Y + 3)
            upper.Offer(collider, distance - bonus + (behind ? 0.1f : 0));

        var belly = hips.PartCollider!.Bounds.Centre;
        behind = Maths.Angle(place - belly, hips.Forward) > Fov;
        distance = Vector3.DistanceSquared(place, belly + lead);
        if (distance < 2 && MathF.Abs(place.Y - hips.Position.Y) < 1)
            lower.Offer(collider, distance - bonus + (behind ? 0.2f : 0));
    }

    /// <summary>Who hangs looks for the next hold: above, on the side of the hand that holds.</summary>
    Vector3 ProbePoint()
    {
        var head = Body.Head;
        if (actor.actorState != Actor.ActorState.Climb) return head.Position;
        var driver = actor.controlHandeler;
        var side = driver.leftGrab == driver.rightGrab ? 0 : driver.leftGrab ? 0.5f : -0.5f;
        return head.Position + head.Up * 0.5f + head.Right * side;
    }

    static float Bonus(Priority priority) => priority switch
    {
        Priority.Low => 0.25f,
        Priority.Medium => 0.5f,
        Priority.High => 1,
        Priority.Highest => 1.5f,
        Priority.Forced => 10,
        _ => 0,
    };

    /// <summary>Answers the voices nearby: bruisers laugh at those who fall.</summary>
    public void FindVoiceTriggers()
    {
        if (actor.ControlledBy != Actor.ControlledTypes.Human || actor.IsLimp) return;
        var source = VoiceTag.GetClosestVoiceTag(Body.Head.Position, out var voice);
        if (source == null) return;

        var effects = actor.effectsHandeler;
        var chance = Dice.Shared.Range(0f, 100f);
        var distance = Vector3.DistanceSquared(source.Transform.Position, Body.Head.Position);
        switch (voice)
        {
            case VoiceTag.VoiceType.VoiceLaugh when chance <= 50 && distance <= 3:
                effects.AnswerWith(EffectsHandeler.VoiceType.Laugh, Dice.Shared.Range(1f, 2f));
                break;
            case VoiceTag.VoiceType.VoiceKnockout when chance <= 40 && distance <= 2:
                effects.AnswerWith(EffectsHandeler.VoiceType.NieNie, Soon());
                break;
            case VoiceTag.VoiceType.VoiceKnockout when chance <= 80 && distance <= 2:
            case VoiceTag.VoiceType.VoiceDeath when chance <= 50 && distance <= 10:
                effects.AnswerWith(EffectsHandeler.VoiceType.Laugh, Soon());
                break;
            case VoiceTag.VoiceType.VoiceBreak when chance <= 10 && distance <= 3:
                effects.AnswerWith(EffectsHandeler.VoiceType.UU, Soon());
                break;
        }

        static float Soon() => Dice.Shared.Range(0.4f, 0.8f);
    }
}
