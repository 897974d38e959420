/*
 * Fills the three option pages with rows that edit the working layout. BuildControlPage changes
 * the selected control through ChangeSelected, while the other two pages write fields of _working
 * directly. OptionRow makes the rows with arrows and lists them in _opciones, where RefreshPanel
 * asks each one for its visibility and text. A tap thus runs from the row's Step to the layout, on
 * to the controls through ApplyWorking, and back to the window through RefreshPanel. The rows keep
 * no copy of a value, so they stay right when ResetAll replaces the whole layout.
 */
using KZ.UI;
using static KZ.MobileControls.MobileTouchControls;

namespace KZ.MobileControls;

// The three pages of options: for the selected control, for the look and for the gameplay.
public sealed partial class TouchControlsLayoutEditor
{
    /// <param name="Valor">The label with the option's value.</param>
    /// <param name="Visible">Whether the option applies at the moment; null for always.</param>
    sealed record Opcion(RectArea Fila, Label Valor, Func<string> Texto, Func<bool>? Visible);

    /// <summary>A colour of the palette. In the toy gamepad's style, yellow is the artwork's own colour.</summary>
    public Colour ColorPaleta(int i) => EnXbox && i == 1 ? KZEstilosTactiles.ColorXbox : Palette[i];

    void BuildControlPage(RectArea page)
    {
        // This text stays outside _selectionRows, because RefreshPanel hides those rows when
        // nothing is selected and then uses the text to tell the player to tap a control.
        _infoText = AddLayoutText(Row(page, ThreeLines), "", HouseStyle.SmallestText, 930, Align.Centre, wrap: true);
        _selectionRows = NewRect("Selection Rows", page);
        MenuKit.Column(_selectionRows, 10);
        // The new size is rounded to hundredths before it is clamped, so float errors don't pile
        // up: 1.234 plus one step is 1.284, which becomes 1.28. RefreshPanel asks for the value
        // even while nothing is selected, hence the fallback to 1.
        OptionRow(_selectionRows, T("Tamaño", "Size"),
            T("Tamaño de este control (también pellizcando con dos dedos).", "Size of this control (you can also pinch with two fingers)."),
            d => ChangeSelected(data => data.scale =
                Math.Clamp(MathF.Round((data.scale + 0.05f * d) * 100) / 100, TouchControlsLayout.MinScale, TouchControlsLayout.MaxScale)),
            () => Percent(SelectedData?.scale ?? 1));
        OptionRow(_selectionRows, T("Opacidad", "Opacity"), T("Transparencia de este control.", "Transparency of this control."),
            d => ChangeSelected(data => data.opacity = Tenths(data.opacity, d, TouchControlsLayout.MinOpacity)),
            () => Percent(SelectedData?.opacity ?? 1));

        var colours = Row(_selectionRows, 70);
        AddLayoutText(colours, T("Color", "Color"), 30, 110, Align.Right);
        for (var i = 0; i < Palette.Count; i++)
        {
            // Each lambda needs its own copy. They would otherwise share i, which equals
            // Palette.Count after the loop and is no valid index.
            var index = i;
            _swatchRings.Add(MakeSwatch(colours, Palette[i], () => ChangeSelected(data =>
            {
                // The two styles keep separate colours, so a choice made in one leaves the other
                // as it was. EnXbox is read at the tap, because the style can change after the
                // page is built.
                if (EnXbox) data.colorXbox = ColorPaleta(index);
                else data.color = Palette[index];
            })));
        }

        var more = Row(_selectionRows, 64);
        _hideButtonText = MakeButton(more, T("Ocultar", "Hide"), 230, 58, ButtonColor, () => ChangeSelected(static data => data.hidden = !data.hidden));
        MakeButton(more, T("Restablecer este", "Reset this one"), 300, 58, ButtonColor, ResetSelected);
        MakeButton(more, T("Color a todos", "Color to all"), 280, 58, ButtonColor, ColorToAll);
    }

    void BuildLookPage(RectArea page)
    {
        // With two states both arrows do the same, so the direction is ignored. Here brings
        // returns null rather than being absent, which means that Step still calls
        // SelectModeElement, with null.
        OptionRow(page, T("Tipo de controles", "Controls type"),
            T("AVANZADOS: todos los botones del mando. SIMPLIFICADOS: dos pulgares (MANOS: toca puñetazo, mantén agarrar. GOLPE: toca patada, mantén cabezazo. SALTAR: toca saltar, mantén tumbarse).",
                "ADVANCED: every gamepad button. SIMPLIFIED: two thumbs (HANDS: tap punch, hold grab. HIT: tap kick, hold headbutt. JUMP: tap jump, hold lie down)."),
            _ => _working.simplified = !_working.simplified,
            () => _working.simplified ? T("SIMPLIFICADOS", "SIMPLIFIED") : T("AVANZADOS", "ADVANCED"),
            brings: static () => null);
        // Adding Cantidad before taking the remainder avoids a negative result: a step of -1 from
        // style 0 gives Cantidad - 1, and a step of 1 from the last style gives 0.
        OptionRow(page, T("Estilo", "Style"), T("Aspecto de los botones en pantalla.", "Look of the on-screen buttons."),
            d => _working.style = (_working.style + d + KZEstilosTactiles.Cantidad) % KZEstilosTactiles.Cantidad,
            () => T(KZEstilosTactiles.Nombre(_working.style, espanol: true), KZEstilosTactiles.Nombre(_working.style, espanol: false)).ToUpperInvariant());
        OptionRow(page, T("Opacidad general", "Overall opacity"),
            T("Transparencia de todos los controles a la vez.", "Transparency of all the controls at once."),
            d => _working.globalOpacity = Tenths(_working.globalOpacity, d, TouchControlsLayout.MinGlobalOpacity),
            () => Percent(_working.globalOpacity));
        OptionRow(page, T("Zona segura", "Safe area"),
            T("SÍ: los controles no entran en las zonas en rojo (muescas y esquinas redondeadas).",
                "ON: controls stay out of the red areas (notches and rounded corners)."),
            _ => _working.useSafeArea = !_working.useSafeArea,
            () => OnOff(_working.useSafeArea));
    }

    void BuildGameplayPage(RectArea page)
    {
        OptionRow(page, T("Joystick", "Joystick"),
            T("FIJO: siempre en su sitio. FLOTANTE: aparece donde pongas el pulgar dentro de su zona (la zona solo se ve aquí).",
                "FIXED: always in place. FLOATING: appears under your thumb inside its area (the area is only shown here)."),
            _ => _working.floatingStick = !_working.floatingStick,
            () => _working.floatingStick ? T("FLOTANTE", "FLOATING") : T("FIJO", "FIXED"),
            brings: () => _working.floatingStick ? "Stick Zone" : null);
        OptionRow(page, T("Correr", "Run"),
            T("POR TIEMPO: mantén el joystick empujado. POR ÁREA: lleva el dedo hasta el aro exterior.",
                "BY TIME: keep the joystick pushed. BY AREA: move your finger out to the outer ring."),
            _ => _working.runByArea = !_working.runByArea,
            () => _working.runByArea ? T("POR ÁREA", "BY AREA") : T("POR TIEMPO", "BY TIME"));
        // The row disappears with the simplified controls, but triggerZones keeps its value for
        // when the player switches back.
        OptionRow(page, "LT / RT",
            T("BOTONES: dos botones para agarrar. ZONAS: toca la mitad izquierda o derecha de la pantalla.",
                "BUTTONS: two grab buttons. ZONES: touch the left or right half of the screen."),
            _ => _working.triggerZones = !_working.triggerZones,
            () => _working.triggerZones ? T("ZONAS", "ZONES") : T("BOTONES", "BUTTONS"),
            () => !_working.simplified,
            brings: () => _working.triggerZones ? "LT Zone" : null);
        // Cycles through 0, 1 and 2: a step back from 0 gives (0 - 1 + 3) % 3 = 2. The row needs
        // both the advanced controls and the zones.
        OptionRow(page, T("Ver zonas LT/RT", "Show LT/RT zones"),
            T("Cuándo se ven las zonas LT/RT durante la partida.", "When the LT/RT zones are shown during the match."),
            d => _working.zoneFeedback = (_working.zoneFeedback + d + 3) % 3,
            () => _working.zoneFeedback switch
            {
                0 => T("SIEMPRE", "ALWAYS"),
                1 => T("AL TOCAR", "WHEN PRESSED"),
                _ => T("NUNCA", "NEVER"),
            },
            () => !_working.simplified && _working.triggerZones);
        // The layout stores the opposite of what the row shows: slideButtonsOff is false for ON,
        // so the text negates it.
        OptionRow(page, T("Deslizar dedo", "Finger slide"),
            T("SÍ: pasa el dedo de un botón a otro sin levantarlo (A/B/X/Y y LT/RT).",
                "ON: slide your finger from one button to another without lifting it (A/B/X/Y and LT/RT)."),
            _ => _working.slideButtonsOff = !_working.slideButtonsOff,
            () => OnOff(!_working.slideButtonsOff),
            () => !_working.simplified);
    }

    /// <summary>Adds an option with an arrow on either side. A tap on its value selects the next value too.</summary>
    /// <param name="onStep">Changes the layout. The argument is -1 or 1.</param>
    /// <param name="brings">For an option that shows and hides controls: returns the control that it has shown, if any.</param>
    void OptionRow(RectArea parent, string title, string help, Action<int> onStep, Func<string> value, Func<bool>? visible = null,
        Func<string?>? brings = null)
    {
        var row = Row(parent, 62);
        AddLayoutText(row, title, 30, 360, Align.Left);
        Flecha(row, "<<", () => Step(-1));
        var shown = MakeButton(row, "", 330, 58, ButtonColor, () => Step(1));
        Flecha(row, ">>", () => Step(1));
        _opciones.Add(new Opcion(row, shown, value, visible));

        // The order matters: the layout changes first, the controls take it over, and then brings
        // reads the new state. The help is set before RefreshPanel, which displays it. Rows that
        // use ChangeSelected have already refreshed the window once by then, but with the earlier
        // help.
        void Step(int direction)
        {
            onStep(direction);
            ApplyWorking();
            if (brings is not null) SelectModeElement(brings());
            _ayuda = help;
            RefreshPanel();
        }
    }

    static string OnOff(bool on) => on ? T("SÍ", "ON") : T("NO", "OFF");
    static string Percent(float value) => $"{(int)MathF.Round(value * 100)}%";
    /// <summary>
    /// Lands on whole tenths from any starting value: 0.72 with one step up gives 0.82, then 0.8.
    /// The clamp comes last, so the result stays between least and 1.
    /// </summary>
    static float Tenths(float value, int steps, float least) => Math.Clamp(MathF.Round((value + 0.1f * steps) * 10) / 10, least, 1);
}
