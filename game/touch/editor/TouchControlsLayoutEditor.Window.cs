/*
 * Builds the options window and keeps it in step with the layout and the selection. BuildWindow
 * must run before RefreshPanel, which reads the labels and lists that it fills. Tabs, their names
 * and their pages are in three lists with a shared index, and _pestana holds the index of the open
 * one. After a change, RefreshPanel works out the window again from _working, the selection,
 * _pestana and _ayuda, so callers needn't know which labels are affected. The static helpers
 * towards the end make the rows, texts and buttons that the pages consist of.
 */
using Audio;
using KZ.Movil;
using KZ.UI;
using static KZ.MobileControls.MobileTouchControls;

namespace KZ.MobileControls;

// The window with the options. Its title bar moves and collapses it.
public sealed partial class TouchControlsLayoutEditor
{
    /// <summary>The smallest side of a touch target.</summary>
    const float Fingertip = 80;

    /// <summary>The height of three lines in the smallest text that is legible on a phone, which the longest translation needs.</summary>
    const float ThreeLines = 104;

    readonly List<Opcion> _opciones = [];
    readonly List<RectArea> _paginas = [];
    readonly List<KZTextoBoton> _pestanas = [];
    /// <summary>
    /// Kept apart from the tabs' labels, because RefreshPanel wraps the open tab's text in
    /// underline markup.
    /// </summary>
    readonly List<string> _nombresPestanas = [];
    /// <summary>
    /// RefreshPanel compares ring i with ColorPaleta(i), so the swatches must be made in the
    /// palette's order.
    /// </summary>
    readonly List<Image> _swatchRings = [];
    RectArea _window = null!, _body = null!, _selectionRows = null!;
    Label _collapseText = null!, _infoText = null!, _hideButtonText = null!, _ayudaText = null!;
    int _pestana;
    /// <summary>
    /// The help of the option that was changed last. It is null before the first step and after a
    /// change of tab, and RefreshPanel then falls back on a general hint.
    /// </summary>
    string? _ayuda;

    /// <summary>The colours that a player can choose.</summary>
    public static IReadOnlyList<Colour> Palette { get; } =
    [
        new(1, 1, 1), new(1, 0.83f, 0.1f), new(1, 0.55f, 0.1f), new(0.94f, 0.27f, 0.27f), new(1, 0.45f, 0.75f),
        new(0.62f, 0.35f, 0.95f), new(0.23f, 0.51f, 0.96f), new(0.2f, 0.85f, 0.9f), new(0.13f, 0.77f, 0.37f), new(0.15f, 0.15f, 0.15f),
    ];

    static Colour PanelColor => new(0, 0, 0, 0.62f);
    static Colour ButtonColor => KZPanelGraficosMovil.Amarillo;
    static Colour SaveColor => KZPanelGraficosMovil.Amarillo;
    static Colour CancelColor => KZPanelGraficosMovil.Amarillo;
    static Colour LabelColor => new(1, 1, 1, 0.95f);
    static Colour PestanaInactiva => new(1, 1, 1, 0.45f);
    static Colour AyudaColor => new(1, 1, 1, 0.75f);

    void BuildWindow()
    {
        _window = NewRect("Window", _root).Pin(new(0.5f), new(0.5f, 1), new(0, 380), new(980, 100));
        AddImage(_window, PanelColor, takesHits: true, MobileControlsSprites.Rounded);
        MenuKit.Column(_window, 10).Padding = new Padding(22, 22, 14, 20);
        _window.GameObject.Add<FitContent>().Height = true;

        var title = Row(_window, 56);
        // This all but invisible image is there to take touches along the whole title row for the
        // drag handle.
        AddImage(title, new Colour(1, 1, 1, 0.001f), takesHits: true);
        title.GameObject.Add<TouchControlsEditorDragHandle>().Target = _window;
        AddLayoutText(title, T("CONTROLES TÁCTILES", "TOUCH CONTROLS"), 48, 760, Align.Left).Colour = KZPanelGraficosMovil.Amarillo;
        _collapseText = MakeButton(title, "-", 90, 50, ButtonColor, ToggleCollapse);

        _body = NewRect("Body", _window);
        MenuKit.Column(_body, 10);
        var tabs = Row(_body, 60);
        Pestana(tabs, T("CONTROL", "CONTROL"));
        Pestana(tabs, T("APARIENCIA", "LOOK"));
        Pestana(tabs, T("JUGABILIDAD", "GAMEPLAY"));
        var separator = NewRect("Separator", _body);
        AddImage(separator, new Colour(1, 0.75f, 0, 0.5f), takesHits: false);
        MenuKit.Sized(separator, height: 3);

        // Pagina numbers the pages by the order of these calls, which must match the order of the
        // tabs above: tab 1, LOOK, opens the second page made.
        BuildControlPage(Pagina(_body));
        BuildLookPage(Pagina(_body));
        BuildGameplayPage(Pagina(_body));

        _ayudaText = AddLayoutText(Row(_body, ThreeLines), "", HouseStyle.SmallestText, 930, Align.Centre, wrap: true);
        _ayudaText.Colour = AyudaColor;
        // The hints contain << and >>, which must appear as typed and not be read as tags.
        _ayudaText.Markup = false;
        var commands = Row(_body, 74);
        MakeButton(commands, T("Guardar", "Save"), 260, 68, SaveColor, SaveAndClose);
        MakeButton(commands, T("Restablecer todo", "Reset all"), 300, 68, ButtonColor, ResetAll);
        MakeButton(commands, T("Cancelar", "Cancel"), 260, 68, CancelColor, CancelAndClose);
    }

    /// <summary>Updates the window from the layout and the selection.</summary>
    void RefreshPanel()
    {
        // Either can be missing: no control may have the selected id, or the layout may have no
        // entry for it. The last part of the method needs both.
        var element = SelectedElement;
        var data = SelectedData;
        var selected = element is not null && data is not null;
        _selectionRows.GameObject.SetActive(selected);
        for (var i = 0; i < _paginas.Count; i++)
        {
            _paginas[i].GameObject.SetActive(i == _pestana);
            _pestanas[i].Texto!.Text = i == _pestana ? $"<u>{_nombresPestanas[i]}</u>" : _nombresPestanas[i];
            _pestanas[i].Normal = i == _pestana ? ButtonColor : PestanaInactiva;
        }
        foreach (var option in _opciones)
        {
            // An option without a condition is shown at all times. The text of a hidden one isn't
            // computed; the refresh that shows it again brings it up to date.
            var visible = option.Visible?.Invoke() ?? true;
            option.Fila.GameObject.SetActive(visible);
            if (visible) option.Valor.Text = option.Texto();
        }
        // The help of the last option wins, then the hint for the other tabs. On the control tab
        // the hint needs a selection, since its rows are hidden without one.
        _ayudaText.Text = _ayuda ?? (_pestana != 0 ? T("Usa << y >> (o toca el valor) para cambiar cada opción.", "Use << and >> (or tap the value) to change each option.")
            : selected ? T("Usa << y >> para cambiar cada valor.", "Use << and >> to change each value.") : "");
        // Returning here leaves the rings and the hide button as they were, which doesn't show
        // because their rows are hidden.
        if (!selected)
        {
            _infoText.Text = _working.simplified
                ? T("Toca un control en pantalla para editarlo.\nMANOS: toca puñetazo, mantén agarrar. GOLPE: toca patada, mantén cabezazo. SALTAR: toca saltar, mantén tumbarse.",
                    "Tap an on-screen control to edit it.\nHANDS: tap punch, hold grab. HIT: tap kick, hold headbutt. JUMP: tap jump, hold lie down.")
                : T("Toca un control en pantalla para editarlo y arrástralo para moverlo.\nEn rojo: zonas NO seguras de la pantalla (muescas y bordes).",
                    "Tap an on-screen control to edit it and drag it to move it.\nIn red: screen areas that are NOT safe (notches and rounded corners).");
            return;
        }
        _selectionLabel.Text = element!.DisplayName;
        _infoText.Text = $"<color=#FFBF00>{element.DisplayName}</color>\n" + T(
            "Arrástralo para moverlo. Pellizca con dos dedos para cambiar su tamaño.", "Drag it to move it. Pinch with two fingers to resize it.");
        _hideButtonText.Text = data!.hidden ? T("Mostrar", "Show") : T("Ocultar", "Hide");
        var colour = EnXbox ? data.colorXbox : data.color;
        for (var i = 0; i < _swatchRings.Count; i++) _swatchRings[i].Enabled = Alike(ColorPaleta(i), colour);

        // A tolerance makes up for small float differences: 0.83 and 0.84 match, 0.83 and 0.86
        // don't. Alpha is ignored, and a colour that is close to none in the palette leaves all
        // rings off.
        static bool Alike(Colour a, Colour b) => MathF.Abs(a.R - b.R) < 0.02f && MathF.Abs(a.G - b.G) < 0.02f && MathF.Abs(a.B - b.B) < 0.02f;
    }

    /// <summary>Collapses the window to its title bar, or expands it.</summary>
    public void ToggleCollapse()
    {
        _body.GameObject.SetActive(!_body.GameObject.ActiveSelf);
        _collapseText.Text = _body.GameObject.ActiveSelf ? "-" : "+";
    }

    public void CambiarPestana(int indice)
    {
        _pestana = indice;
        _ayuda = null;
        RefreshPanel();
    }

    void Pestana(RectArea parent, string nombre)
    {
        // Read before the tab is added, so the first tab gets 0. As a local of this call, it stays
        // fixed for the lambda below.
        var index = _pestanas.Count;
        _nombresPestanas.Add(nombre);
        // MakeButton returns the label, but RefreshPanel also sets the button component's colour,
        // so that component is looked up among the label's parents.
        _pestanas.Add(MakeButton(parent, nombre, 300, 56, PestanaInactiva, () => CambiarPestana(index)).GetInParents<KZTextoBoton>()!);
    }

    RectArea Pagina(RectArea parent)
    {
        var page = NewRect("Page", parent);
        MenuKit.Column(page, 8);
        _paginas.Add(page);
        return page;
    }

    static void SetAnchors(RectArea rect, Vector2 min, Vector2 max)
    {
        (rect.AnchorMin, rect.AnchorMax) = (min, max);
        rect.OffsetMin = rect.OffsetMax = Vector2.Zero;
    }

    /// <summary>Adds a text to a row. It shrinks if a translation needs more room.</summary>
    static Label AddLayoutText(RectArea parent, string text, float size, float width, Align alignment, bool wrap = false)
    {
        var area = NewRect("Text", parent);
        var label = AddText(area, text, size, LabelColor, alignment);
        label.Wrap = wrap;
        label.FitBetween(HouseStyle.SmallestText, size);
        // The text asks for no height of its own and takes up that of its row. Its width is a
        // preference, with 0 as the minimum, so a crowded row can narrow it.
        area.GameObject.Add<LayoutSize>(wish =>
        {
            wish.MinimumWidth = 0;
            wish.PreferredWidth = width;
            wish.MinimumHeight = 0;
            wish.PreferredHeight = 0;
            wish.FlexibleHeight = 1;
        });
        return label;
    }

    static RectArea Row(RectArea parent, float height)
    {
        var row = NewRect("Row", parent);
        row.GameObject.Add<Row>(static line => (line.Spacing, line.Align) = (12, Align.Centre));
        MenuKit.Sized(row, height: height);
        return row;
    }

    static void Line(RectArea parent, Vector2 anchorMin, Vector2 anchorMax, Vector2 size)
    {
        var line = NewRect("Line", parent);
        SetAnchors(line, anchorMin, anchorMax);
        // SetAnchors resets the offsets, so the size and position have to be set after it.
        line.SizeDelta = size;
        line.AnchoredPosition = Vector2.Zero;
        AddImage(line, SafeFrameColor, takesHits: false);
    }

    /// <summary>Adds a text button. Its touch target is larger than the text.</summary>
    static Label MakeButton(RectArea parent, string text, float width, float height, Colour color, Action onClick)
    {
        var area = NewRect("Button", parent);
        AddImage(area, new Colour(1, 1, 1, 0.001f), takesHits: true);
        Pressable(area, width, height, onClick);
        var label = AddText(Stretch(NewRect("Text", area)), text, 34, color, Align.Centre);
        label.Style = label.Style with { Margins = new Padding(8, 8, 0, 0) };
        label.FitBetween(HouseStyle.SmallestText, 34);
        area.GameObject.Add<UIButtonSFX>();
        area.GameObject.Add<KZTextoBoton>(button => (button.Texto, button.Normal) = (label, color));
        return label;
    }

    static void Flecha(RectArea row, string text, Action onClick)
    {
        var label = MakeButton(row, text, 84, 58, ButtonColor, onClick);
        label.Style = label.Style with { Bold = true };
        // Without this, the angle brackets of the arrows could be taken for tags.
        label.Markup = false;
    }

    static Image MakeSwatch(RectArea parent, Colour color, Action onClick)
    {
        var area = NewRect("Swatch", parent);
        AddImage(area, color, takesHits: true).Sprite = MobileControlsSprites.Circle;
        Pressable(area, 60, 60, onClick);
        // The ring reaches 8 beyond the swatch on each side: 60 + 2 * 8 = 76, the figure passed
        // for its sprite. It stays off until RefreshPanel finds that its colour is the selected
        // control's.
        var ring = AddImage(NewRect("Ring", area).Stretch(-8, -8, -8, -8), SelectionColor, takesHits: false);
        ring.Sprite = MobileControlsSprites.CircleRing(5, 76);
        ring.Enabled = false;
        return ring;
    }

    static void Pressable(RectArea area, float width, float height, Action onClick)
    {
        AddButton(area, onClick);
        area.GameObject.Add<LayoutSize>(size => (size.PreferredWidth, size.PreferredHeight) = (width, height));
        // Extends the touch target to at least Fingertip on both axes without changing the layout
        // size. An arrow of 84 by 58 lacks 0 and 22, so its margins are 0 and 11 and the target
        // measures 84 by 80. Max keeps larger buttons from getting a negative margin.
        area.GameObject.Add<HitBox>(box => box.Margin = Vector2.Max(new Vector2(Fingertip) - new Vector2(width, height), Vector2.Zero) / 2);
    }

    static void AddSpacer(RectArea parent, float width) =>
        NewRect("Spacer", parent).GameObject.Add<LayoutSize>(size => size.PreferredWidth = width);
}
