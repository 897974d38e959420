using KZ.Movil;
using KZ.UI;

namespace KZ.MobileControls;

/// <summary>
/// The editor in which players arrange the touch controls over the blurred game: a tap selects a control, a drag moves it, a pinch resizes
/// it, and a window has further options. Changes are visible at once, but are kept only when they are saved.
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

    /// <summary>Whether the layout has the toy gamepad's style.</summary>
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

    /// <summary>Opens the editor, unless it is open or there are no touch controls.</summary>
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
        // A newly connected gamepad can open a window in front, which then gets the touches and the wheel.
        if (TopWindows.HasInput(this))
        {
            Pinch();
            Wheel();
        }
        else
        {
            _pinching = false;
        }
        if (TopWindows.IsEscapePressed(this))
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

    // However the editor is closed, the menus get their input back and the blur ends.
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

    /// <summary>Closes the editor and applies a layout.</summary>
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

    /// <summary>Applies the edited layout to the controls, including hidden ones.</summary>
    public void ApplyWorking() => _working.ApplyTo(_controls, showHidden: true);

    /// <summary>Changes the selected control's part of the layout.</summary>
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

    /// <summary>Applies the colours of the selected control to all of them, in both styles.</summary>
    public void ColorToAll() => ChangeSelected(data =>
    {
        foreach (var element in _working.elements) (element.color, element.colorXbox) = (data.color, data.colorXbox);
    });

    internal static void ResetStatics() => _open = null;
}
