namespace Toybox;

/// <summary>The way in which jagged outlines are smoothed in the finished picture.</summary>
public enum Antialiasing
{
    None,

    /// <summary>A single pass, which also softens fine detail a little.</summary>
    Fast,

    /// <summary>Three passes that find each stair step and replace it by the line that it stands for.</summary>
    Morphological,
}

/// <summary>The quality of morphological antialiasing: how faint an edge it finds, and how far it follows one.</summary>
public enum AntialiasingQuality { Low, Medium, High }
