using KZ.Input;
using KZ.UI;

namespace KZ.Core.UI;

/// <summary>A dialog with a title, a body and a confirm button, and the base of all others. It works in a stopped game too.</summary>
public class ModalHandler : Component, ITakesCancel
{
    public delegate void OnModalDestroyed(ModalHandler modal);

    /// <summary>Real seconds in which a new dialog takes no press: the one that opened it must not answer it.</summary>
    protected const float Delay = 0.1f;

    protected const string WrongParameters = "Failed to cast pre-init parameters - were the values correct?";

    public ModalType _typeFlag = ModalType.General;
    public Label? SelfTitleReference, SelfBodyReference;
    public Button? SelfConfirmReference;
    public OnModalDestroyed? OnDestroyDelegate;

    /// <summary>The modal does not come back when one on top of it ends.</summary>
    public bool _KillWhenOverrided;

    /// <summary>The inset from the parent's upper and lower edge.</summary>
    public int DesiredEdgeOffset = 30;

    public bool anyKeyDismiss, blurOnShow;

    /// <summary>The Cancel button gives no answer: it only closes the modal.</summary>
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

    /// <summary>The modal has been in view long enough to be answered.</summary>
    public bool TakesAnswers => !ended && GameObject.Active && Clock.RealNow - presentedAt >= Delay;

    /// <summary>What was selected when the modal came up.</summary>
    internal Control? SelectedBefore => _lastSelectedUI;

    /// <summary>The first frame of a press of anything.</summary>
    protected bool AnyInput => TakesAnswers && EngineInputSystemManager.HasInstance && EngineInputSystemManager.Instance.AnyInputDetected();

    /// <summary>Takes the request's start-up parameters, before <see cref="Initialise"/>.</summary>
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
        // An answer that has opened another page keeps that page's selection.
        var movedOn = EventSystem.Current.Live()?.Selected.Live() is { } selected && !selected.Transform.IsBelow(Transform);
        if (_lastSelectedUI != null && !movedOn) _lastSelectedUI.Select();
        GameObject.SetActive(false);
    }

    /// <summary>Takes the modal away without running its actions or telling the director.</summary>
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

    /// <summary>Replaces what confirming does, besides closing the modal.</summary>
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

    /// <summary>What the Cancel button does: with one answer only, it gives that.</summary>
    protected virtual void Cancel() => Confirm();

    /// <summary>Closes the modal and runs its actions, once. One that fails does not keep the modal on the stack.</summary>
    protected void Confirm() => Answer(totalAction);

    protected void Answer(Action? chain)
    {
        if (!ended) SafeCall.Raise(chain);
    }

    /// <summary>Closes the modal without running its actions.</summary>
    protected void Dismiss()
    {
        DestroyModal();
        TellDirector();
    }

    protected void TellDirector() => UIDirector.Current.Live()?.AlertModalEnded(this);

    /// <summary>Joins the parameters from a place on, which must all be actions or null.</summary>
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

    /// <summary>Puts a finished text in place of the template's, unless it is empty.</summary>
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
