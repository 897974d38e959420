namespace KZ.Movil;

/// <summary>The bar of things that a player at the touch screen calls into the match.</summary>
public sealed class KZInvocadorMovil : Component
{
    /// <summary>The bar may be shown now, and with it the button that opens it.</summary>
    public static bool Disponible { get; private set; }

    internal static void ResetStatics() => Disponible = false;
}
