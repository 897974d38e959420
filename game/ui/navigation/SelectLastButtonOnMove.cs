using Costumes;

namespace KZ.UI.Widgets;

/// <summary>A move that leads nowhere goes back to the costume list.</summary>
public sealed class SelectLastButtonOnMove : Component, ITakesMove
{
    public Button ThisButton = null!;
    public MoveSelectedButtonTo MoveSelectedButtonTo = null!;

    public void OnMove(MoveEvent e)
    {
        if (e.Direction != MoveDirection.None && ThisButton.Navigation[e.Direction] == null) MoveSelectedButtonTo.SelectLastButton();
    }
}
