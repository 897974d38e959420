namespace Toybox;

/// <summary>What must be looked at again before the canvases are drawn. While nothing changes, nothing is done.</summary>
static class CanvasChanges
{
    /// <summary>Something came, went or changed its place in the tree.</summary>
    public static bool Order;

    /// <summary>Something moved, faded with its group or was clipped otherwise.</summary>
    public static bool Places
    {
        get;
        set
        {
            field = value;
            if (value) Moves++;
        }
    }

    /// <summary>How often that has been said.</summary>
    public static int Moves { get; private set; }

    /// <summary>A graphic wants to be drawn anew.</summary>
    public static bool Shapes;

    internal static void Reset()
    {
        Order = Places = Shapes = false;
        Moves = 0;
    }
}
