using Voriz;

namespace KZ.UI.Utils.Settings;

/// <summary>The developer's page: how exactly bruisers are solved, and a fresh start for the frame statistics. Nothing is saved.</summary>
public sealed class DebugApplicator : OptionsMenu
{
    public IntSliderOptionHandler actorSolverIterationsRef = null!, actorSolverVelocityIterationsRef = null!;
    public BoolOptionHandler resetFPSCountersRef = null!;

    int tempActorSolverIterations, tempActorSolverVelocityIterations;
    bool tempResetFPSCounters, _setup;

    public void UpdateActorSolverIterations(int count) => SetCount(ref BodyHandeler.SolverIterations, count);
    public void UpdateActorSolverVelocityIterations(int count) => SetCount(ref BodyHandeler.SolverVelocityIterations, count);

    public void UpdateAllActorSolverIterations()
    {
        foreach (var actor in Find.All<Actor>()) actor.bodyHandeler.Live()?.SetSolverIterations();
    }

    /// <summary>Any step of the switch asks for the reset.</summary>
    public void UpdateResetFPSCounters(bool _)
    {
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

    // The values last until the program ends; leaving the page must no longer take them back.
    public override void ApplySettings() => SetupSettings();

    public override void RejectSettings()
    {
        (BodyHandeler.SolverIterations, BodyHandeler.SolverVelocityIterations) = (tempActorSolverIterations, tempActorSolverVelocityIterations);
        UpdateAllActorSolverIterations();
        DebugTools.DebugManager.ResetFPSStats = tempResetFPSCounters;
        SetupSettings();
    }

    public override bool HaveSettingsChanged() =>
        (BodyHandeler.SolverIterations, BodyHandeler.SolverVelocityIterations, DebugTools.DebugManager.ResetFPSStats)
        != (tempActorSolverIterations, tempActorSolverVelocityIterations, tempResetFPSCounters);

    void SetCount(ref int count, int value)
    {
        if (_setup) return;
        count = Math.Max(value, 1);
        UpdateAllActorSolverIterations();
    }
}
