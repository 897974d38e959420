/*
 * Maps left clicks to up and right clicks to down, and compares move directions.
 */
namespace KZ.UI.Widgets;

/// <summary>How clicks and moves step a value.</summary>
static class Stepping
{
    public static void Step(PointerEvent click, Action up, Action down)
    {
        if (click.Button == PointerButton.Left) up();
        else if (click.Button == PointerButton.Right) down();
    }

    /// <summary>
    /// A direction left at None matches no move, even one of None.
    /// </summary>
    public static bool Is(this MoveEvent move, MoveDirection direction) => direction != MoveDirection.None && move.Direction == direction;
}
