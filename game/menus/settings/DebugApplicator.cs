/*
 * Changes static solver counts and a statistics flag in place, and passes the counts on to the
 * actors that exist. SetupSettings copies the current values into the temp fields, which serve as
 * the old values for comparing and rejecting. Applying just takes that copy again, so the present
 * values become the old ones.
 */
using Voriz;

namespace KZ.UI.Utils.Settings;

/// <summary>
/// The developers' settings page: solver iterations of the bruisers, and a reset of the frame statistics. Nothing is saved.
/// </summary>
public sealed class DebugApplicator : OptionsMenu
{
    /// <summary>
    /// These widgets are required: SetupSettings calls them without a null check.
    /// </summary>
    public IntSliderOptionHandler actorSolverIterationsRef = null!, actorSolverVelocityIterationsRef = null!;
    public BoolOptionHandler resetFPSCountersRef = null!;

    int tempActorSolverIterations, tempActorSolverVelocityIterations;
    bool tempResetFPSCounters, _setup;

    public void UpdateActorSolverIterations(int count) => SetCount(ref BodyHandeler.SolverIterations, count);
    public void UpdateActorSolverVelocityIterations(int count) => SetCount(ref BodyHandeler.SolverVelocityIterations, count);

    public void UpdateAllActorSolverIterations()
    {
        // Changing the static counts is followed by this call so that existing actors take them
        // up. Actors without a live body handler are skipped.
        foreach (var actor in Find.All<Actor>()) actor.bodyHandeler.Live()?.SetSolverIterations();
    }

    /// <summary>Resets the statistics, whatever the new value.</summary>
    public void UpdateResetFPSCounters(bool _)
    {
        // Without the check, filling the page would request a reset, because setting the widget
        // raises this event. The old value is set to false so that the pending request counts as a
        // change.
        if (!_setup) (DebugTools.DebugManager.ResetFPSStats, tempResetFPSCounters) = (true, false);
    }

    public override void SetupSettings()
    {
        _setup = true;
        actorSolverIterationsRef.Initialise(tempActorSolverIterations = BodyHandeler.SolverIterations);
        actorSolverVelocityIterationsRef.Initialise(tempActorSolverVelocityIterations = BodyHandeler.SolverVelocityIterations);
        resetFPSCountersRef.Initialise(tempResetFPSCounters = DebugTools.DebugManager.ResetFPSStats);
        _setup = false;
    }

    // The values stay until the program ends, so closing the page must not undo them.
    public override void ApplySettings() => SetupSettings();

    public override void RejectSettings()
    {
        (BodyHandeler.SolverIterations, BodyHandeler.SolverVelocityIterations) = (tempActorSolverIterations, tempActorSolverVelocityIterations);
        // The static counts must be restored before this call, as SetSolverIterations gets no
        // count from here.
        UpdateAllActorSolverIterations();
        DebugTools.DebugManager.ResetFPSStats = tempResetFPSCounters;
        SetupSettings();
    }

    public override bool HaveSettingsChanged() =>
        (BodyHandeler.SolverIterations, BodyHandeler.SolverVelocityIterations, DebugTools.DebugManager.ResetFPSStats)
        != (tempActorSolverIterations, tempActorSolverVelocityIterations, tempResetFPSCounters);

    /// <summary>
    /// Takes the static field by reference, so both counts share the setup check, the lower limit
    /// and the update of the actors.
    /// </summary>
    void SetCount(ref int count, int value)
    {
        if (_setup) return;
        // A count is at least 1: a value of 0 or -3 is stored as 1.
        count = Math.Max(value, 1);
        UpdateAllActorSolverIterations();
    }
}
