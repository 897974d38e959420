using KZ.Networking.Objects;
using Wire;

namespace KZ.Game.Objective;

/// <summary>For whom an objective counts. The targeted levels count different parts, the others every completion.</summary>
public enum ObjectiveLevel { Solo, Crew, Game, SoloTargeted, CrewTargeted, GameTargeted }

/// <summary>A goal of a stage: counts its parts on the server and awards an achievement. It can be a part of another.</summary>
public class Objective : ObjectivePart
{
    /// <summary>It counts only while this is set, and by default it is not.</summary>
    public bool _active;

    public ObjectiveLevel _objectiveLevel = ObjectiveLevel.Game;
    public ObjectivePart[] _objectives = [];
    public int _completeTarget = 3;

    /// <summary>The parts must be done in their order.</summary>
    public bool _careOrder;

    /// <summary>The achievement's key; empty for none.</summary>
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

    /// <summary>Counts a part. One that comes when all is done does not count, but awards again.</summary>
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

    /// <summary>Whether it is a part's turn for a player.</summary>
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
