namespace KZ.NetworkedInput;

/// <summary>One button of a bruiser, now and before.</summary>
public sealed class DigitalState
{
    public bool PreviousState, CurrentState;

    public bool GetState() => CurrentState;
    public bool GetJustDown() => CurrentState && !PreviousState;
    public bool GetJustUp() => PreviousState && !CurrentState;
    public void Flush() => PreviousState = CurrentState = false;
}
