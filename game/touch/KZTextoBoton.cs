namespace KZ.Movil;

/// <summary>A text button, which turns orange and shrinks a little while it is held.</summary>
public sealed class KZTextoBoton : Component, ITakesPointerDown, ITakesPointerUp, ITakesPointerExit
{
    public Label? Texto;

    Colour _normal = new(1, 0.75f, 0);
    bool _pulsado;

    /// <summary>The colour while the button is not held.</summary>
    public Colour Normal
    {
        get => _normal;
        set
        {
            _normal = value;
            if (!_pulsado && Texto != null) Texto.Colour = value;
        }
    }

    public void OnPointerDown(PointerEvent e) => Mostrar(true, new Colour(0.78f, 0.33f, 0), 0.94f);
    public void OnPointerUp(PointerEvent e) => Soltar();
    public void OnPointerExit(PointerEvent e) => Soltar();

    // Another finger may hide the button while it is held, and no event for the release follows.
    protected override void OnDisabled() => Soltar();

    void Soltar() => Mostrar(false, _normal, 1);

    void Mostrar(bool pulsado, Colour colour, float scale)
    {
        _pulsado = pulsado;
        if (Texto != null) Texto.Colour = colour;
        Transform.LocalScale = new Vector3(scale, scale, 1);
    }
}
