/*
 * Passes itself to its live members in Initialise, counts the breaks they report through
 * AlertJointBroke, and alerts the detector once, with the bruiser of the break that reached
 * BreaksRequired.
 */
using Voriz;

namespace KZ.Achievements;

/// <summary>A group of breakable things, complete after a number of breaks.</summary>
public sealed class CompositeBreak
{
    public JointBreakDetect[] ReferencedBreakDectections = [];
    public int BreaksRequired;

    bool triggeredAlready;
    int numBreaksOccured;
    AchievementBreakDetector? parentDetector;

    public void Initialise(AchievementBreakDetector detector)
    {
        parentDetector = detector;
        foreach (var member in ReferencedBreakDectections) member.Live()?.Initialise(this);
    }

    public void AlertJointBroke(JointBreakDetect joint, Actor? breakingBruiser)
    {
        // Counts reports, not distinct members: with BreaksRequired at 2, a cable and a fracture
        // on one member are enough.
        if (triggeredAlready || !ReferencedBreakDectections.Contains(joint) || ++numBreaksOccured < BreaksRequired) return;
        triggeredAlready = true;
        parentDetector.Live()?.AlertGroupCompleted(this, breakingBruiser);
    }
}
