namespace KZ.NetworkedInput;

/// <summary>The state of a bruiser's button, in this physics step and the one before.</summary>
public sealed class DigitalState
{
    public bool PreviousState, CurrentState;

    /// <summary>Whether the button has already changed back. The next step sees that second change.</summary>
    bool turnsBack;

    public bool GetState() => CurrentState;
    public bool GetJustDown() => CurrentState && !PreviousState;
    public bool GetJustUp() => PreviousState && !CurrentState;

    /// <summary>
    /// Presses or releases the button. When a press and its release arrive within one step, as late packets often do, the step sees the
    /// press and the next one the release.
    /// </summary>
    public void Set(bool value)
    {
        if (PreviousState != CurrentState && (turnsBack || value != CurrentState)) turnsBack = value != CurrentState;
        else (PreviousState, CurrentState) = (CurrentState, value);
    }

    /// <summary>Ends the physics step that has read the state.</summary>
    public void EndStep()
    {
        PreviousState = CurrentState;
        CurrentState ^= turnsBack;
        turnsBack = false;
    }

    /// <summary>Sets the state without a press or release being seen.</summary>
    public void Flush(bool value = false)
    {
        PreviousState = value;
        CurrentState = value;
        turnsBack = false;
    }
}
