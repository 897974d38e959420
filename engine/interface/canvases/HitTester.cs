namespace Toybox;

/// <summary>Lets pointers hit the graphics of a canvas.</summary>
public sealed class HitTester : Component;
