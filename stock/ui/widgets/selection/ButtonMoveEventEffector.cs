namespace KZ.Core.UI.Misc;

/// <summary>Tells of a move in one direction while its control is selected.</summary>
public sealed class ButtonMoveEventEffector : Component, ITakesMove
{
    public MoveDirection directionEffected;
    public readonly Bindable<bool> MoveEventsCalled = new();

    public void OnMove(MoveEvent e)
    {
        if (e.Direction == directionEffected) MoveEventsCalled.Raise(true);
    }
}
