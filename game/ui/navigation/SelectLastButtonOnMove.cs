using Costumes;

namespace KZ.UI.Widgets;

/// <summary>Returns to the costume list when a move leads nowhere.</summary>
public sealed class SelectLastButtonOnMove : Component, ITakesMove
{
    public Button ThisButton = null!;
    public MoveSelectedButtonTo MoveSelectedButtonTo = null!;

    public void OnMove(MoveEvent e)
    {
        if (e.Direction != MoveDirection.None && ThisButton.Navigation[e.Direction] == null) MoveSelectedButtonTo.SelectLastButton();
    }
}
