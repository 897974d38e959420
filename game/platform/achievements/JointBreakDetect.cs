/*
 * Funnels three kinds of break on one object into CompositeBreak.AlertJointBroke. The group calls
 * Initialise, which subscribes to the cables and fractures present at that moment, while joint
 * breaks arrive through the OnJointBroke override. Breaks before Initialise are dropped, as there
 * is no handler yet.
 */
using KZ.Misc;
using Skein.Environment.Fracturing;
using Voriz;

namespace KZ.Achievements;

/// <summary>Reports to its group when a cable, a joint or a fracturing thing on this object breaks.</summary>
public sealed class JointBreakDetect : Component
{
    CompositeBreak? ParentHandlerRef;
    BaseCable[] LocalCables = [];
    NetFractureSync[] LocalFractures = [];
    /// <summary>
    /// Set by the first cable break and reused by OnJointBroke, which is given no bruiser; null if
    /// no cable broke before the joint.
    /// </summary>
    Actor? _cachedBreakBruiserRef;

    /// <summary>Whether a cable has broken. Only the first one counts.</summary>
    public bool HasTriggeredBreak { get; private set; }

    public void Initialise(CompositeBreak handler)
    {
        ParentHandlerRef = handler;
        (LocalCables, LocalFractures) = ([.. GetAll<BaseCable>()], [.. GetAll<NetFractureSync>()]);
        foreach (var cable in LocalCables) cable.OnBreak += BreakTriggered;
        foreach (var fracture in LocalFractures) fracture.AdditionalOnFracture += OnFracture;
    }

    public void BreakTriggered(Actor? bruiser)
    {
        if (HasTriggeredBreak || ParentHandlerRef is null) return;
        (HasTriggeredBreak, _cachedBreakBruiserRef) = (true, bruiser);
        ParentHandlerRef.AlertJointBroke(this, bruiser);
    }

    public bool OnFracture(Actor? fracturer)
    {
        // Has no once-only guard as cables do, so each fracture call can add to the group's count.
        ParentHandlerRef?.AlertJointBroke(this, fracturer);
        return false;
    }

    protected override void OnJointBroke(Joint joint, float force) => ParentHandlerRef?.AlertJointBroke(this, _cachedBreakBruiserRef);

    protected override void OnDestroyed()
    {
        // Walks the arrays stored by Initialise, so the same objects are unsubscribed; without
        // Initialise they are empty.
        foreach (var cable in LocalCables) cable.OnBreak -= BreakTriggered;
        foreach (var fracture in LocalFractures) fracture.AdditionalOnFracture -= OnFracture;
    }
}
