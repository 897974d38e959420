using KZ.Movil;
using KZ.UI;

namespace KZ.MobileControls;

/// <summary>
/// Lets a player arrange the touch controls over the blurred game: a tap selects one, a drag moves it, two fingers resize it, and a
/// window has the rest. Every change shows at once on the live controls; only saving keeps it.
/// </summary>
public sealed partial class TouchControlsLayoutEditor : Component
{
    static TouchControlsLayoutEditor? _open;

    MobileTouchControls _controls = null!;
    TouchControlsLayout _working = null!, _original = null!;
    List<TouchControlElement> _elements = [];
    string? _selectedId;
    GameObject? _previousSelection;

    public static bool IsOpen => _open != null;
    public static bool Spanish => KZIdioma.EsEspanol;

    /// <summary>The layout has the look of a toy pad.</summary>
    public bool EnXbox => _working.style == KZEstilosTactiles.Xbox;

    public TouchControlElement? SelectedElement
    {
        get
        {
            foreach (var element in _elements)
                if (element.Id == _selectedId) return element;
            return null;
        }
    }

    public TouchControlsLayout.Element? SelectedData => _selectedId is null ? null : _working.Find(_selectedId);

    /// <summary>Opens the editor, if there are controls and it is not open yet.</summary>
    public static void Open()
    {
        if (IsOpen || MobileTouchControls.Instance.Live() is not { } controls) return;
        var area = MenuKit.PersistentCanvas("Touch Controls Layout Editor", SortingOrders.TouchEditor);
        _open = area.GameObject.Add<TouchControlsLayoutEditor>();
        _open.Build(controls);
    }

    public static string T(string spanish, string english) => KZIdioma.T(spanish, english);

    void Build(MobileTouchControls controls)
    {
        _controls = controls;
        _original = TouchControlsLayout.Capture(controls);
        _working = _original.Clone();
        _elements = TouchControlElement.Collect(controls);
        controls.BeginEdit();
        ApplyWorking();

        _previousSelection = EventSystem.Current.Live()?.Selected;
        EventSystem.Current.Live()?.Select(null);
        TopWindows.Open(this);
        GameObject.Add<MenuCurtain>();
        KZPanelGraficosMovil.Difuminar(true);

        BuildLayers();
        BuildWindow();
        RefreshPanel();
    }

    protected override void OnFrame()
    {
        if (_controls == null)
        {
            GameObject.Destroy();
            return;
        }
        _controls.BeginEdit();
        // Under the question that a new pad brings up, fingers and wheel are that window's.
        if (TopWindows.Hears(this))
        {
            Pinch();
            Wheel();
        }
        else
        {
            _pinching = false;
        }
        if (TopWindows.Escaped(this))
        {
            CancelAndClose();
            return;
        }
        UpdateSafeAreaView(force: false);
    }

    protected override void OnLateFrame()
    {
        if (_controls == null) return;
        ShowSelection();
        ShowHiddenTags();
    }

    // However it ends, the menus get their devices and the game its sharp picture back.
    protected override void OnDestroyed()
    {
        TopWindows.Close(this);
        if (!ReferenceEquals(_open, this)) return;
        _open = null;
        KZPanelGraficosMovil.Difuminar(false);
        if (_controls == null) return;
        _controls.EndEdit();
        _original.ApplyTo(_controls, showHidden: false);
    }

    public void SaveAndClose()
    {
        _working.Save();
        Close(_working);
    }

    public void CancelAndClose() => Close(_original);

    /// <summary>Ends the editor and leaves the controls with a layout.</summary>
    public void Close(TouchControlsLayout final)
    {
        if (_controls != null)
        {
            _controls.EndEdit();
            final.ApplyTo(_controls, showHidden: false);
        }
        TopWindows.Close(this);
        if (_previousSelection != null) EventSystem.Current.Live()?.Select(_previousSelection);
        if (ReferenceEquals(_open, this)) _open = null;
        KZPanelGraficosMovil.Difuminar(false);
        GameObject.Destroy();
    }

    /// <summary>Shows the edited layout on the live controls, with what it hides.</summary>
    public void ApplyWorking() => _working.ApplyTo(_controls, showHidden: true);

    /// <summary>Changes what belongs to the selected control.</summary>
    public void ChangeSelected(Action<TouchControlsLayout.Element> change)
    {
        if (SelectedData is not { } data) return;
        change(data);
        ApplyWorking();
        RefreshPanel();
    }

    public void ResetAll()
    {
        if (_controls.DefaultLayout is not { } usual) return;
        _working = usual.Clone();
        ApplyWorking();
        RefreshPanel();
    }

    public void ResetSelected()
    {
        if (_controls.DefaultLayout?.Find(_selectedId) is not { } usual) return;
        ChangeSelected(data =>
        {
            data.position = usual.position;
            data.scale = usual.scale;
            data.opacity = usual.opacity;
            data.color = usual.color;
            data.colorXbox = usual.colorXbox;
            data.hidden = usual.hidden;
        });
    }

    /// <summary>Gives all controls the colours of the selected one, for both looks.</summary>
    public void ColorToAll() => ChangeSelected(data =>
    {
        foreach (var element in _working.elements) (element.color, element.colorXbox) = (data.color, data.colorXbox);
    });

    internal static void ResetStatics() => _open = null;
}
