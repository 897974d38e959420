namespace KZ.Utils;

/// <summary>Warns of a headset or controller that is out of reach. A flat screen has none of these.</summary>
public sealed class PeripheralHandler : Component
{
    public static PeripheralHandler? Instance => null;

    public bool AlertActive => false;
}
