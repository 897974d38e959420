namespace KZ.Movil;

/// <summary>Catches taps: behind a window it closes the window, on a cell it makes the cell a button.</summary>
public sealed class KZToqueFuera : Component, ITakesPointerDown, ITakesPointerClick
{
    public Action? alTocar, alPulsar;

    public void OnPointerDown(PointerEvent e) => alTocar?.Invoke();
    public void OnPointerClick(PointerEvent e) => alPulsar?.Invoke();
}
