namespace KZ.Movil;

/// <summary>The graphics settings of a phone. There is no such panel yet, so it is never open.</summary>
public sealed class KZPanelGraficosMovil : Component
{
    /// <summary>The colour of values and buttons.</summary>
    public static Colour Amarillo => new(1, 0.75f, 0);

    public static bool EstaAbierto => false;
}
