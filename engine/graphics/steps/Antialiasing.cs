namespace Toybox;

/// <summary>How jagged outlines are smoothed in the finished picture.</summary>
public enum Antialiasing
{
    None,

    /// <summary>One pass that also softens fine detail a little.</summary>
    Fast,

    /// <summary>Three passes that find each stair step and cover it with the line that it stands for.</summary>
    Morphological,
}

/// <summary>How faint an edge morphological antialiasing finds, and how far it follows one.</summary>
public enum AntialiasingQuality { Low, Medium, High }
