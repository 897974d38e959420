/*
 * A press calls Accion at once and sets the time of the next call; OnFrame then repeats it until
 * release, exit or disabling clears the flag.
 */
namespace KZ.Camara;

/// <summary>Runs an action when it is pressed, and repeats it while it is held.</summary>
public sealed class KZBotonRepetir : Component, ITakesPointerDown, ITakesPointerUp, ITakesPointerExit
{
    const double FirstRepeat = 0.4, Repeats = 0.07;

    public Action? Accion;

    bool _pulsado;
    double _siguiente;

    public void OnPointerDown(PointerEvent e)
    {
        _pulsado = true;
        _siguiente = Clock.RealNow + FirstRepeat;
        Accion?.Invoke();
    }

    public void OnPointerUp(PointerEvent e) => _pulsado = false;

    public void OnPointerExit(PointerEvent e) => _pulsado = false;

    protected override void OnFrame()
    {
        if (!_pulsado || Clock.RealNow < _siguiente) return;
        // Counts from now, so a slow frame gives one call and missed repeats are dropped.
        _siguiente = Clock.RealNow + Repeats;
        Accion?.Invoke();
    }

    protected override void OnDisabled() => _pulsado = false;
}
