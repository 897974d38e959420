namespace Costumes;

/// <summary>What ties a costume's pieces to a bruiser's bones. There are none.</summary>
public sealed class RigCombine;
