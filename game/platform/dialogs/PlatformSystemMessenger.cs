using Lumbervane.Platform.Systems.UI;

namespace LV.CorePlatform.Utils;

/// <summary>Queues dialogs, and shows one after the other. Subclasses draw the active one.</summary>
public abstract class PlatformSystemMessenger : Component
{
    /// <summary>A question or notice with one or two answers.</summary>
    public sealed record MessageInfo(
        string messageBody, string optionAText, Action? optionAAction, string? optionBText = null, Action? optionBAction = null)
    {
        public bool HasOptionB => !string.IsNullOrEmpty(optionBText);
    }

    /// <summary>The captions of the answers. The game sets them in its language.</summary>
    public static string SYSTEM_MESSAGE_YES = "YES", SYSTEM_MESSAGE_NO = "NO", SYSTEM_MESSAGE_OK = "OK";

    readonly Queue<MessageInfo> _waitingMessages = new();
    int _optionChosen = -1;

    /// <summary>A dialog has opened (true) or closed (false).</summary>
    public static event Action<bool>? OnMessageChange;

    /// <summary>The dialog on the screen, or null.</summary>
    protected MessageInfo? _activeMessage { get; private set; }

    public bool ShowingMessage => _activeMessage is not null;

    /// <summary>The number of dialogs that wait behind the one on the screen.</summary>
    public int WiatingMessage => _waitingMessages.Count;

    public void ShowYESNO(string body, Action? yes, Action? no) =>
        ShowMessage(new MessageInfo(body, SYSTEM_MESSAGE_YES, yes, SYSTEM_MESSAGE_NO, no));

    public void ShowOK(string body, Action? action) => ShowMessage(new MessageInfo(body, SYSTEM_MESSAGE_OK, action));

    /// <summary>Does nothing: dialogs with captions of their own are not offered.</summary>
    public void ShowYESNO(string body, Action? yes, Action? no, string yesMessage, string noMessage) { }

    /// <summary>Does nothing: dialogs with captions of their own are not offered.</summary>
    public void ShowOK(string body, Action? action, string messageCode) { }

    /// <summary>
    /// Shows a question or notice of a back-end in a later frame, and reports the answer to it. May be called from any thread.
    /// </summary>
    public virtual void Show(IDisplayTask taskResult) => BasePlatformManager.Instance.AddToNextUpdate(() =>
    {
        if (taskResult.YesNo) ShowYESNO(taskResult.Message, () => Answer(true), () => Answer(false));
        else ShowOK(taskResult.Message, () => Answer(true));

        void Answer(bool result) => (taskResult.Result, taskResult.Closed) = (result, true);
    });

    /// <summary>Does nothing here.</summary>
    public virtual void Closed() { }

    public string? DebugDataStoreInfo() => null;

    public void ShowMessage(MessageInfo newMessage)
    {
        _waitingMessages.Enqueue(newMessage);
        if (!ShowingMessage) ShowMessage();
    }

    /// <summary>
    /// Answers the active dialog: 0 is the first option, 1 the second. Only the first call counts; the option's action runs in a later
    /// frame.
    /// </summary>
    public void ActivateOption(int options)
    {
        if (_optionChosen >= 0 || !ShowingMessage) return;
        _optionChosen = options;
        BasePlatformManager.Instance.AddToNextUpdate(DoAction);
    }

    /// <summary>Shows the next waiting dialog, if any.</summary>
    protected virtual void ShowMessage()
    {
        if (!_waitingMessages.TryDequeue(out var next)) return;
        _activeMessage = next;
        SafeCall.Raise(OnMessageChange, true);
    }

    /// <summary>Closes the active dialog and shows the next one.</summary>
    protected virtual void DiscardMessage()
    {
        _optionChosen = -1;
        if (ShowingMessage)
        {
            _activeMessage = null;
            SafeCall.Raise(OnMessageChange, false);
        }
        if (!ShowingMessage) ShowMessage();
    }

    void DoAction()
    {
        if (_activeMessage is not { } message) return;
        try
        {
            if (_optionChosen != 0 && message.HasOptionB) message.optionBAction?.Invoke();
            else message.optionAAction?.Invoke();
        }
        finally
        {
            DiscardMessage();
        }
    }

    internal static void ResetStatics()
    {
        OnMessageChange = null;
        SYSTEM_MESSAGE_YES = "YES";
        SYSTEM_MESSAGE_NO = "NO";
        SYSTEM_MESSAGE_OK = "OK";
    }
}
