using Audio;
using KZ.Menu;
using KZ.UI;
using LV.CorePlatform.Utils;

namespace KZ.Core.UI;

// The stack of dialogs, and the canvases behind it.
public sealed partial class UIDirector
{
    /// <summary>A canvas that is never hidden behind a dialog.</summary>
    public Canvas? LevelLoadingCanvas;

    /// <summary>The template for requests without one.</summary>
    public Template? DefaultModalPrefab;

    public float blurTime = 0.5f;

    /// <summary>Whether dialogs are hidden, as they are while the platform shows one of its own.</summary>
    public bool ShowModalBlocked;

    readonly List<ModalHandler> _currentModals = [];
    readonly List<Canvas> _previousCanvases = [];
    Control? _previousSelected;
    Routine? _ReselectorHack;

    public bool ShowingModal => _currentModals.Count > 0;

    public bool AnyModalActive() => ShowingModal;

    /// <summary>The first open dialog of a type, or null.</summary>
    public T? GetCurrentModalOfType<T>() where T : ModalHandler => _currentModals.OfType<T>().FirstOrDefault();

    /// <summary>Sets the control that is selected when the last dialog closes.</summary>
    public void OverridePreviousSelected(Control? newSelectable) => _previousSelected = newSelectable;

    /// <summary>Sets the canvases that are hidden behind dialogs.</summary>
    public void ForceModalCanvasReturn(params Canvas[] newPreviousCanvases)
    {
        SetPreviousCanvasesActive(true);
        _previousCanvases.Clear();
        _previousCanvases.AddRange(newPreviousCanvases);
    }

    public void ForceClearModal(ModalType type) { }

    /// <summary>Opens a dialog for each request, unless one of its type is open.</summary>
    public void CreateNewModal(bool overrideLoading, params ModalSpawnParameters[] parameters)
    {
        if (EventSystem.Current == null) AddEventSystem();
        foreach (var request in parameters) Spawn(request);
    }

    /// <summary>Removes an answered dialog from the stack, and restores the previous selection.</summary>
    public void AlertModalEnded(ModalHandler endedModal)
    {
        if (!_currentModals.Remove(endedModal)) return;
        while (_currentModals is [.., { KillWhenOverrided: true } overridden])
        {
            _currentModals.Remove(overridden);
            overridden.DestroyModal();
        }
        DirectInputToTopDialog();
        if (_currentModals is [.., var newest])
        {
            if (!ShowModalBlocked) newest.PresentModal();
            return;
        }
        Blur(0, blurTime);
        SetPreviousCanvasesActive(true);
        // If the answer has opened another page, that page keeps its selection.
        if (SelectedControl().Live() is { } selected && selected != endedModal.SelectedBefore) _previousSelected = selected;
        EventSystem.Current.Live()?.Select(null);
        Stop(_ReselectorHack);
        _ReselectorHack = Run(Reselect());
    }

    /// <summary>Closes all dialogs without running their actions.</summary>
    public void FlushModals()
    {
        ModalHandler[] modals = [.. _currentModals];
        _currentModals.Clear();
        // From top to bottom, so that the selection from before the first dialog is restored last.
        for (var i = modals.Length - 1; i >= 0; i--) modals[i].Live()?.DestroyModal();
        DirectInputToTopDialog();
        SetPreviousCanvasesActive(true);
        Blur(0, blurTime);
    }

    public void HideCurrentModal()
    {
        for (var i = _currentModals.Count - 1; i >= 0; i--) _currentModals[i].Live()?.HideModal();
        SetPreviousCanvasesActive(true);
    }

    public void ShowCurrentModal()
    {
        if (_currentModals is not [var oldest, ..] || oldest == null) return;
        ShowModalPreStep(oldest.Transform.Parent, oldest.blurOnShow);
        PresentModals();
        SetPreviousCanvasesActive(false);
    }

    public void SetPreviousCanvasesActive(bool active)
    {
        foreach (var canvas in _previousCanvases)
            if (canvas != null) canvas.Hidden = !active;
    }

    // Pages may change the selection while a dialog is open; the top dialog takes it back.
    protected override void OnLateFrame()
    {
        // A dialog that was destroyed by other means, for instance with its parent, must not block the game.
        for (var i = _currentModals.Count - 1; i >= 0; i--)
            if (i < _currentModals.Count && _currentModals[i] == null) AlertModalEnded(_currentModals[i]);
        if (_currentModals is not [.., { TakesAnswers: true } top]) return;
        if (EventSystem.Current.Live()?.Selected.Live()?.Transform.IsBelow(top.Transform) != true) top.ForceSelectConfirm();
    }

    static Control? SelectedControl() => EventSystem.Current.Live()?.Selected.Live()?.Get<Control>();

    void Spawn(ModalSpawnParameters request)
    {
        var parent = request.DesiredParent != null ? request.DesiredParent : Transform;
        ShowModalPreStep(parent, request.showBlur);
        if (request.typeFlag != 0 && _currentModals.Exists(other => other.TypeFlag == request.typeFlag)) return;
        if ((Instantiate(request.ModalPrefab, parent).Live() ?? Instantiate(DefaultModalPrefab, parent)).Live() is not { } modal) return;

        SetPreviousCanvasesActive(!ShowModalBlocked);
        modal.blurOnShow = request.showBlur;
        modal.anyKeyDismiss = request.allowAnyKeyDismiss;
        modal.cancelDismisses = request.cancelDismisses;
        modal.PreInitialise(request.StartupActionParameters);
        modal.Initialise(request.TitleText, request.BodyText, request.ConfirmText, !ShowModalBlocked,
            [.. request.ConfirmActions ?? [], () => AlertModalEnded(modal)]);
        _currentModals.Add(modal);
        DirectInputToTopDialog();
        InterfaceSounds.Play(InterfaceSound.Dialog);

        if (modal.Area.Live() is not { } area) return;
        area.OffsetMin = area.OffsetMin with { Y = modal.DesiredEdgeOffset };
        area.OffsetMax = area.OffsetMax with { Y = -modal.DesiredEdgeOffset };
    }

    static ModalHandler? Instantiate(Template? template, Transform parent)
    {
        if (template.Live()?.Instantiate(parent: parent) is not { } made) return null;
        if (made.Get<ModalHandler>() is { } modal) return modal;
        Log.Error($"The template \"{template!.Name}\" is no modal.");
        made.Destroy();
        return null;
    }

    void PresentModals()
    {
        foreach (var modal in _currentModals) modal.Live()?.PresentModal();
    }

    /// <summary>Tells the input module which dialog gets all input.</summary>
    void DirectInputToTopDialog()
    {
        if (KZUIInputHandler.Current.Live() is { } input) input.Dialog = _currentModals.LastOrDefault().Live()?.GameObject;
    }

    void ShowModalPreStep(Transform? parent, bool showBlur)
    {
        if (!ShowingModal)
        {
            // Until the selection has been restored after the last dialog, nothing is selected.
            if (_ReselectorHack is not { Finished: false }) _previousSelected = SelectedControl();
            SetPreviousCanvasesActive(true);
            _previousCanvases.Clear();
        }
        Stop(_ReselectorHack);
        foreach (var canvas in Find.All<Canvas>())
            if (LiesBehindModals(canvas, parent) && !_previousCanvases.Contains(canvas)) _previousCanvases.Add(canvas);
        if (showBlur) Blur(1, blurTime);
    }

    // The button prompts stay visible: they hold the answers of the platform's dialogs.
    bool LiesBehindModals(Canvas canvas, Transform? parent) =>
        canvas != LevelLoadingCanvas && canvas.Name is not ("UIRenderer" or "LVPerfStats")
        && (parent == null || !parent.IsBelow(canvas.Transform)) && !canvas.Transform.IsBelow(Transform)
        && canvas.GetInParents<PlatformSystemMessenger>() == null && canvas.Get<PersistantButtonController>() == null
        && canvas.GetInParents<Loading.LoadScreenSystem>() == null;

    // Waits for two frames, so that the press that answered the dialog doesn't reach the page behind it.
    IEnumerator<Wait> Reselect()
    {
        yield return Wait.NextFrame;
        if (_previousSelected == null || !_previousSelected.ActiveAndEnabled)
        {
            if (SelectedControl() == null)
                Control.All.OfType<Button>().FirstOrDefault(static button => button.IsInteractable).Live()?.Select();
            yield break;
        }
        yield return Wait.NextFrame;
        _previousSelected.Live()?.Select();
        Log.Info("ReselectHack");
    }
}
