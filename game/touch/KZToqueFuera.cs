namespace KZ.Movil;

/// <summary>Calls an action when it is touched: behind a window to close it, on a cell to make it a button.</summary>
public sealed class KZToqueFuera : Component, ITakesPointerDown, ITakesPointerClick
{
    public Action? alTocar, alPulsar;

    public void OnPointerDown(PointerEvent e) => alTocar?.Invoke();
    public void OnPointerClick(PointerEvent e) => alPulsar?.Invoke();
}
