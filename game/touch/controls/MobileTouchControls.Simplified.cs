namespace KZ.MobileControls;

// The simplified mode: three large buttons in the place of eight.
public sealed partial class MobileTouchControls
{
    public bool simplified;
    public FloatingStickZone? simpleStickZone;

    bool _treparGesto;

    public void EnsureSimplifiedElements() { }

    public void AplicarEstiloSimplificados() { }

    void AplicarSimplificados() { }

    void SoltarSimplificados() => _treparGesto = false;
}
