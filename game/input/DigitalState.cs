namespace KZ.NetworkedInput;

/// <summary>One button of a bruiser, now and before.</summary>
public sealed class DigitalState
{
    public bool PreviousState, CurrentState;

    /// <summary>The opposite of <see cref="CurrentState"/> has come too, and follows in the next step.</summary>
    bool turnsBack;

    public bool GetState() => CurrentState;
    public bool GetJustDown() => CurrentState && !PreviousState;
    public bool GetJustUp() => PreviousState && !CurrentState;

    /// <summary>Presses or releases it. Of a tap between two steps the press is seen first: late packets often bring both at once.</summary>
    public void Set(bool value)
    {
        if (PreviousState != CurrentState && (turnsBack || value != CurrentState)) turnsBack = value != CurrentState;
        else (PreviousState, CurrentState) = (CurrentState, value);
    }

    /// <summary>A step has seen the state.</summary>
    public void EndStep()
    {
        PreviousState = CurrentState;
        CurrentState ^= turnsBack;
        turnsBack = false;
    }

    /// <summary>Takes a value without an edge.</summary>
    public void Flush(bool value = false)
    {
        PreviousState = value;
        CurrentState = value;
        turnsBack = false;
    }
}
