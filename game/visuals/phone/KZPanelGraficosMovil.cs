namespace KZ.Movil;

/// <summary>The graphics settings of a phone.</summary>
public sealed partial class KZPanelGraficosMovil : Component
{
    static KZPanelGraficosMovil? _abierto;

    public static bool EstaAbierto => _abierto != null;

    internal static void ResetStatics() => _abierto = null;
}
