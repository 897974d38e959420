namespace Toybox;

/// <summary>The way in which <see cref="MeshKit"/> made a mesh; anything else is free.</summary>
public enum MeshForm { Free, Box, Turned, Tube, Extruded }
