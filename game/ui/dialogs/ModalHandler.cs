using KZ.Input;
using KZ.UI;

namespace KZ.Core.UI;

/// <summary>Base of all dialogs, with a title, a body and a confirm button. Dialogs also work while the game is paused.</summary>
public class ModalHandler : Component, ITakesCancel
{
    public delegate void OnModalDestroyed(ModalHandler modal);

    /// <summary>Real seconds before a new dialog accepts input, so that the press that opened it doesn't answer it.</summary>
    protected const float Delay = 0.1f;

    protected const string WrongParameters = "Failed to cast pre-init parameters - were the values correct?";

    public ModalType _typeFlag = ModalType.General;
    public Label? SelfTitleReference, SelfBodyReference;
    public Button? SelfConfirmReference;
    public OnModalDestroyed? OnDestroyDelegate;

    /// <summary>Removes the dialog when another one on top of it closes, instead of showing it again.</summary>
    public bool _KillWhenOverrided;

    /// <summary>The distance from the upper and lower edge of the parent.</summary>
    public int DesiredEdgeOffset = 30;

    public bool anyKeyDismiss, blurOnShow;

    /// <summary>Makes Cancel close the dialog without an answer.</summary>
    public bool cancelDismisses;

    Control? _lastSelectedUI;
    Action? totalAction;
    double presentedAt;
    bool ended;

    public ModalType TypeFlag
    {
        get => _typeFlag;
        set => _typeFlag = value;
    }

    public bool KillWhenOverrided => _KillWhenOverrided;

    /// <summary>Whether the dialog has been visible long enough to be answered.</summary>
    public bool TakesAnswers => !ended && GameObject.Active && Clock.RealNow - presentedAt >= Delay;

    /// <summary>The control that was selected before the dialog opened.</summary>
    internal Control? SelectedBefore => _lastSelectedUI;

    /// <summary>Whether any input began in this frame.</summary>
    protected bool AnyInput => TakesAnswers && EngineInputSystemManager.HasInstance && EngineInputSystemManager.Instance.AnyInputDetected();

    /// <summary>Reads the start-up parameters of the request. Called before <see cref="Initialise"/>.</summary>
    public virtual void PreInitialise(List<object?>? parameters) { }

    public virtual void Initialise(
        string? title, string? body, string? confirm, bool showModalImmedietly, params Action?[]? additionalConfirmActions)
    {
        Show(SelfTitleReference, title);
        Show(SelfBodyReference, body);
        Caption(SelfConfirmReference, confirm);
        totalAction = DestroyModal;
        AddCompleteAction(additionalConfirmActions);
        SelfConfirmReference.Live()?.Clicked.Add(Confirm);
        if (showModalImmedietly) PresentModal();
        else HideModal();
    }

    public void PresentModal()
    {
        if (ended) return;
        if (EventSystem.Current.Live()?.Selected.Live() is { } selected && !selected.Transform.IsBelow(Transform))
            _lastSelectedUI = selected.Get<Control>();
        foreach (var canvas in GetAllInChildren<Canvas>(inactive: true)) canvas.GameObject.SetActive(true);
        GameObject.SetActive(true);
        presentedAt = Clock.RealNow;
    }

    public void HideModal()
    {
        // If the answer has opened another page, that page keeps its selection.
        var movedOn = EventSystem.Current.Live()?.Selected.Live() is { } selected && !selected.Transform.IsBelow(Transform);
        if (_lastSelectedUI != null && !movedOn) _lastSelectedUI.Select();
        GameObject.SetActive(false);
    }

    /// <summary>Closes the dialog without running its actions or telling the director.</summary>
    public void DestroyModal()
    {
        if (ended) return;
        ended = true;
        HideModal();
        OnDestroyDelegate?.Invoke(this);
        GameObject.Destroy();
    }

    public void ForceConfirm() => SelfConfirmReference.Live()?.Clicked.Raise();
    public void ForceSelectConfirm() => SelfConfirmReference.Live()?.Select();

    /// <summary>Replaces the actions that confirming runs.</summary>
    public void ChangeCompleteAction(params Action?[]? additionalConfirmActions)
    {
        totalAction = DestroyModal;
        AddCompleteAction([.. additionalConfirmActions ?? [], TellDirector]);
    }

    public void AddCompleteAction(params Action?[]? additionalConfirmActions)
    {
        foreach (var action in additionalConfirmActions ?? []) totalAction += action;
    }

    public void OnCancel(InterfaceEvent e)
    {
        if (!TakesAnswers) return;
        if (cancelDismisses) Dismiss();
        else Cancel();
    }

    /// <summary>Called for Cancel. By default it confirms, since that is the only answer.</summary>
    protected virtual void Cancel() => Confirm();

    /// <summary>Closes the dialog and runs its actions, once. An action that throws doesn't keep the dialog open.</summary>
    protected void Confirm() => Answer(totalAction);

    protected void Answer(Action? chain)
    {
        if (!ended) SafeCall.Raise(chain);
    }

    /// <summary>Closes the dialog without running its actions.</summary>
    protected void Dismiss()
    {
        DestroyModal();
        TellDirector();
    }

    protected void TellDirector() => UIDirector.Current.Live()?.AlertModalEnded(this);

    /// <summary>Combines the parameters from an index on, which must all be actions or null.</summary>
    protected static bool TryJoinActions(List<object?> parameters, int from, out Action? joined)
    {
        joined = null;
        foreach (var parameter in parameters.Skip(from))
        {
            if (parameter is not (Action or null)) return false;
            joined += (Action?)parameter;
        }
        return true;
    }

    protected static void ReportWrongParameters() => LogLV.LogFormatI(WrongParameters);

    protected static void Caption(Button? button, string? text) => Show(button.Live()?.GetInChildren<Label>(inactive: true), text);

    /// <summary>Replaces the text of the template, unless the new text is empty.</summary>
    protected static void Show(Label? label, string? text)
    {
        if (label == null || string.IsNullOrEmpty(text)) return;
        if (label is LocalisedText localised) (localised.useCode, localised.LastCode) = (false, text);
        label.Text = text;
    }

    protected override void OnFrame()
    {
        if (anyKeyDismiss && AnyInput) Confirm();
    }
}
