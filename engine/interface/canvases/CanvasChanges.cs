namespace Toybox;

/// <summary>Dirty flags of all canvases: what must be updated before they are drawn. Without changes nothing is done.</summary>
static class CanvasChanges
{
    /// <summary>Whether anything was added, removed or moved in the tree.</summary>
    public static bool Order;

    /// <summary>Whether anything has moved, faded with its group, or been clipped differently.</summary>
    public static bool Places
    {
        get;
        set
        {
            field = value;
            if (value) Moves++;
        }
    }

    /// <summary>The number of times that <see cref="Places"/> has been set.</summary>
    public static int Moves { get; private set; }

    /// <summary>Whether a graphic has to be redrawn.</summary>
    public static bool Shapes;

    internal static void Reset()
    {
        Order = Places = Shapes = false;
        Moves = 0;
    }
}
