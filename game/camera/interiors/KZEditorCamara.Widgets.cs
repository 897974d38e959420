/*
 * Builds the panel's plates, captions, arrows and switches. Selector and Interruptor each add
 * their Refresh to _refrescos, through which Refrescar updates the values after a change;
 * Reconstruir and Cerrar empty that list.
 */
using KZ.Movil;
using static KZ.Movil.KZPanelGraficosMovil;

namespace KZ.Camara;

// The texts, buttons and rows of the panel.
partial class KZEditorCamara
{
    static void BotonRepetir(Transform parent, string arrow, Vector2 at, Action pressed) =>
        MakePressable(Texto(parent, arrow, 50, at, new(90, 66), Amarillo)).GameObject.Add<KZBotonRepetir>().Accion = pressed;

    static void Caption(Transform parent, string label, float y) =>
        Texto(parent, label, 36, new(-170, y), new(330, 64), Etiqueta, Align.Right, smallest: 20);

    RectArea Plate(string name, Vector2 anchor, Vector2 pivot, Vector2 at, Vector2 size, float opacity)
    {
        var plate = Rect(name, _raiz).Pin(anchor, pivot, at, size);
        plate.GameObject.Add<Image>().Colour = new Colour(0, 0, 0, opacity);
        return plate;
    }

    /// <summary>Adds a row with a value between two arrows, which call the change with -1 and 1.</summary>
    void Selector(Transform parent, string label, float y, Func<string> read, Action<int> change, bool refreshesAll = true)
    {
        Caption(parent, label, y);
        var value = Texto(parent, "", 36, new(170, y), new(190, 64), Amarillo, smallest: 20);
        BotonRepetir(parent, "<", new(45, y), () => Press(-1));
        BotonRepetir(parent, ">", new(295, y), () => Press(1));
        _refrescos.Add(Refresh);
        Refresh();

        void Press(int sign)
        {
            change(sign);
            if (refreshesAll) Refrescar();
            // Needed even without refreshesAll: the selector of the edited camera stays while
            // Reconstruir clears _refrescos, so from then on only its own press updates its text.
            Refresh();
        }

        // The change may have destroyed this very row, as the section selector does, so the label
        // is checked first.
        void Refresh() => value.Live()?.Text = read();
    }

    void Interruptor(string label, float y, Func<bool> isOn, Action<bool> set)
    {
        Caption(_filas, label, y);
        KZTextoBoton? button = null;
        button = BotonTexto(_filas, "", 38, new(170, y), new(300, 64), () =>
        {
            set(!isOn());
            Refresh();
        });
        // The button starts with an empty text, which is filled when Reconstruir calls Refrescar
        // at its end.
        _refrescos.Add(Refresh);

        void Refresh() => (button!.Texto!.Text, button.Normal) = isOn()
            ? (T("Sí", "On"), Amarillo) : (T("No", "Off"), Amarillo.WithAlpha(0.45f));
    }
}
