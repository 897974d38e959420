/*
 * A press shows the pressed colour at 92 percent of the size, and Soltar undoes both on release,
 * on leaving the button and on disabling. Until Configurar has supplied a background, only the
 * scale changes.
 */
namespace KZ.Movil;

/// <summary>Tints a button's background and shrinks the button while it is held.</summary>
public sealed class KZRespuestaBoton : Component, ITakesPointerDown, ITakesPointerUp, ITakesPointerExit
{
    Image? _fondo;
    Colour _normal, _pulsado;

    public void Configurar(Image? fondo, Colour normal, Colour pulsado)
    {
        _fondo = fondo;
        _normal = normal;
        _pulsado = pulsado;
    }

    public void OnPointerDown(PointerEvent e) => Mostrar(_pulsado, 0.92f);
    public void OnPointerUp(PointerEvent e) => Soltar();
    public void OnPointerExit(PointerEvent e) => Soltar();

    /// <summary>
    /// Otherwise a button that is hidden while held would come back tinted and shrunk.
    /// </summary>
    protected override void OnDisabled() => Soltar();

    void Soltar() => Mostrar(_normal, 1);

    void Mostrar(Colour colour, float scale)
    {
        if (_fondo != null) _fondo.Colour = colour;
        Transform.LocalScale = new Vector3(scale, scale, 1);
    }
}
