using KZ.Core;
using Priority = InteractableObject.Priority;

namespace Voriz;

/// <summary>Chooses what a bruiser looks at and reaches for, and what its kicks aim at.</summary>
public sealed partial class TargetingHandeler : Component
{
    /// <summary>The records of the registry that a search considers.</summary>
    public enum TargetingType { All, TargetableByActors, Actors, TargetableByCritters, Grabbable }

    /// <summary>The squared distance around the head within which the search looks.</summary>
    public const float BROAD_TARGET_DIST = 4;

    /// <summary>The squared distances within which the feet take a target ahead and behind.</summary>
    public const float MAX_FORWARD_LOWER_TARGET_DIST = 2, MAX_BACKWARD_LOWER_TARGET_DIST = 2;

    /// <summary>
    /// The squared distances within which head and hands take a target ahead and behind. The search itself uses three quarters of them.
    /// </summary>
    public const float MAX_FORWARD_UPPER_TARGET_DIST = 4, MAX_BACKWARD_UPPER_TARGET_DIST = 2;

    public Actor actor = null!;
    public bool initialized;

    /// <summary>Head and hips, from which distances and angles are measured.</summary>
    public Transform tUpper = null!, tLower = null!;
    public Collider cUpper = null!, cLower = null!;

    /// <summary>The target of head and hands, and the target of the feet.</summary>
    public Collider? upperIntrest, lowerIntrest;

    /// <summary>The angle in degrees from the line of sight beyond which a target counts as behind the bruiser.</summary>
    public float fov = 90;

    /// <summary>Free for tools and drivers: no search reads these. A player's search clears the last two.</summary>
    public float radius = 1.5f;
    public bool targetInRange, debugMode, isBehindUpper, isBehindLower;

    /// <summary>The target that the camera forced on all bruisers when this one was made.</summary>
    ForceBruiserTarget? _forceTarget;

    /// <summary>The best target that a search has found so far. The lowest score wins.</summary>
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

    /// <summary>Whether stick and buttons control the bruiser, pressed by a player or by a computer that plays like one.</summary>
    bool IsPlayed => actor.ControlledBy != Actor.ControlledTypes.Animation && actor.controlHandeler is ControlHandeler_Human;

    protected override void OnCreated()
    {
        var forced = GlobalCamera.Current.Live()?.targetOverride;
        if (forced != null && forced.ActiveAndEnabled) _forceTarget = forced;
    }

    /// <summary>Finds the most interesting targets of a kind around a player. Any other bruiser takes its enemy.</summary>
    public void FindTargets(TargetingType targetingType)
    {
        if (!initialized) return;
        if (_forceTarget != null) upperIntrest = _forceTarget.Target;
        else if (IsPlayed) SearchAround(targetingType);
        else FaceEnemy();
    }

    void SearchAround(TargetingType targetingType)
    {
        upperIntrest = lowerIntrest = null;
        isBehindUpper = isBehindLower = false;
        if (cUpper == null || InteractableObjectManager.GetInstance(false).Live() is not { } registry) return;
        var candidates = targetingType switch
        {
            TargetingType.TargetableByActors => registry._targetsForActors,
            TargetingType.Actors => registry._actors,
            TargetingType.All or TargetingType.TargetableByCritters or TargetingType.Grabbable => registry._allInteractableObjects,
            _ => throw new ArgumentOutOfRangeException(nameof(targetingType)),
        };

        var head = tUpper.Position;
        // The search is centred half a metre ahead of a walking bruiser.
        var lead = actor.controlHandeler.rawDirection * 0.5f;
        var centre = cUpper.Bounds.Centre + lead;
        Best upper = new() { Score = float.PositiveInfinity }, lower = upper;
        foreach (var record in candidates)
        {
            if (record.actor == actor || !record.gameObject.Active) continue;
            foreach (var collider in record.cachedColliders)
            {
                // Triggers can be neither hit nor held.
                if (!collider.ActiveAndEnabled || collider.Trigger) continue;
                var bounds = collider.Bounds;
                var nearest = Vector3.Clamp(head, bounds.Min, bounds.Max);
                if (Vector3.DistanceSquared(nearest, centre) <= BROAD_TARGET_DIST)
                    ScoreCandidate(collider, PriorityBonus(record.priorityModifier), lead, ref upper, ref lower);
            }
        }
        upperIntrest = upper.Collider;
        lowerIntrest = lower.Collider;
    }

    void ScoreCandidate(Collider collider, float bonus, Vector3 lead, ref Best upper, ref Best lower)
    {
        var place = collider.ClosestPoint(ProbePoint());

        var eyes = cUpper.Bounds.Centre;
        var behind = Maths.Angle(place - eyes, tUpper.Forward) > fov;
        var distance = Vector3.DistanceSquared(place, eyes + lead);
        var reach = 0.75f * (behind ? MAX_BACKWARD_UPPER_TARGET_DIST : MAX_FORWARD_UPPER_TARGET_DIST);
        if (distance < reach && place.Y > tUpper.Position.Y - 1 && place.Y < tUpper.Position.Y + 3)
            upper.Offer(collider, distance - bonus + (behind ? 0.1f : 0));

        var belly = cLower.Bounds.Centre;
        behind = Maths.Angle(place - belly, tLower.Forward) > fov;
        distance = Vector3.DistanceSquared(place, belly + lead);
        reach = behind ? MAX_BACKWARD_LOWER_TARGET_DIST : MAX_FORWARD_LOWER_TARGET_DIST;
        if (distance < reach && MathF.Abs(place.Y - tLower.Position.Y) < 1)
            lower.Offer(collider, distance - bonus + (behind ? 0.2f : 0));
    }

    /// <summary>
    /// The point from which targets are measured. For a bruiser that hangs it lies above the head, on the side of the free hand.
    /// </summary>
    Vector3 ProbePoint()
    {
        var head = Body.Head;
        if (actor.actorState != Actor.ActorState.Climb) return head.Position;
        var driver = actor.controlHandeler;
        var side = driver.leftGrab == driver.rightGrab ? 0 : driver.leftGrab ? 0.5f : -0.5f;
        return head.Position + head.Up * 0.5f + head.Right * side;
    }

    static float PriorityBonus(Priority priority) => priority switch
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
        if (!initialized || actor.ControlledBy != Actor.ControlledTypes.Human || actor.IsLimp) return;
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
