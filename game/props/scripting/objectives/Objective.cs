using KZ.Networking.Objects;
using Wire;

namespace KZ.Game.Objective;

/// <summary>
/// Scope of an objective's count: one player, a crew or the whole game. The targeted levels count different parts, the others every
/// completion.
/// </summary>
public enum ObjectiveLevel { Solo, Crew, Game, SoloTargeted, CrewTargeted, GameTargeted }

/// <summary>
/// A goal of a stage: counts its completed parts on the server, and then awards an achievement. Objectives can be parts of other
/// objectives.
/// </summary>
public class Objective : ObjectivePart
{
    /// <summary>Whether the objective counts. Off by default.</summary>
    public bool _active;

    public ObjectiveLevel _objectiveLevel = ObjectiveLevel.Game;
    public ObjectivePart[] _objectives = [];
    public int _completeTarget = 3;

    /// <summary>Requires the parts to be done in order.</summary>
    public bool _careOrder;

    /// <summary>Key of the achievement to award; empty for none.</summary>
    public string _achievementOnComplete = "";

    CompleteTracker _tracker = null!;

    public override bool Active => Enabled && _active;

    public static CompleteTracker GetCompleteTracker(ObjectiveLevel level) => level switch
    {
        ObjectiveLevel.Solo => new CompleteTrackerSolo(),
        ObjectiveLevel.Crew => new CompleteTrackerCrew(),
        ObjectiveLevel.SoloTargeted => new CompleteTrackerSoloTargeted(),
        ObjectiveLevel.CrewTargeted => new CompleteTrackerCrewTargeted(),
        ObjectiveLevel.GameTargeted => new CompleteTrackerGameTargeted(),
        _ => new CompleteTrackerGame(),
    };

    public void SetActive(bool active) => _active = active;

    /// <summary>Counts a completed part. Further parts of a finished objective do not count, but award the achievement again.</summary>
    public virtual bool ObjectiveAchieved(NetBruiser? player, ObjectivePart part)
    {
        if (!Active) return false;
        if (!Completed(player)) _tracker.CompleteFor(player, part);
        if (!Completed(player)) return true;
        _tracker.Award(player, _achievementOnComplete);
        OnComplete(player);
        return true;
    }

    public virtual bool ObjectiveRetracted(NetBruiser? player, ObjectivePart part)
    {
        if (!Active) return false;
        var wasComplete = Completed(player);
        _tracker.RetractFor(player, part);
        if (wasComplete && !Completed(player)) OnRetract(player);
        return true;
    }

    public virtual bool Completed(NetBruiser? player) => _tracker.Completed(player) == _completeTarget;

    /// <summary>Whether a part may be done now, in an ordered objective.</summary>
    public bool ObjectiveUnlocked(NetBruiser? player, ObjectivePart part) =>
        Active && Array.IndexOf(_objectives, part) is >= 0 and var index && _tracker.IsNext(player, _objectives.AsSpan(0, index));

    protected override void OnCreated()
    {
        if (!NetworkServer.active) Enabled = false;
        foreach (var part in _objectives)
        {
            part.OnAchieved += ObjectiveAchieved;
            part.OnRetracted += ObjectiveRetracted;
            if (_careOrder) part.UptoCheck += ObjectiveUnlocked;
        }
        _tracker = GetCompleteTracker(_objectiveLevel);
    }
}
