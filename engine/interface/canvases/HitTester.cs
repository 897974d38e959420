namespace Toybox;

/// <summary>Lets pointers meet what a canvas draws.</summary>
public sealed class HitTester : Component;
