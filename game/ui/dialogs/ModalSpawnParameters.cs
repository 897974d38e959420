namespace KZ.Core.UI;

/// <summary>A request is dropped while a modal of its type is up; 0 stands for no type, which is never dropped.</summary>
public enum ModalType { General = 1, Disconnect = 2 }

/// <summary>The request for one modal. Its texts are localised already; an empty one leaves the template's.</summary>
public sealed class ModalSpawnParameters(string? title = "Title", string? body = "Modal text goes here", string? confirm = "Confirm")
{
    public string? TitleText = title, BodyText = body, ConfirmText = confirm;

    /// <summary>Null for the director's plain one.</summary>
    public Template? ModalPrefab;

    /// <summary>Null for the director's own canvas.</summary>
    public Transform? DesiredParent;

    public bool allowAnyKeyDismiss, cancelDismisses, showBlur;
    public ModalType typeFlag = ModalType.General;

    /// <summary>Read by position; each kind of modal says what it takes.</summary>
    public List<object?>? StartupActionParameters;

    public Action?[]? ConfirmActions;

    public ModalSpawnParameters(
        string? title, string? body, string? confirm, List<object?>? startupParameters, params Action?[]? confirmActions)
        : this(title, body, confirm) => (StartupActionParameters, ConfirmActions) = (startupParameters, confirmActions);

    public ModalSpawnParameters(
        ModalType type, string? title, string? body, string? confirm, List<object?>? startupParameters, params Action?[]? confirmActions)
        : this(title, body, confirm, startupParameters, confirmActions) => typeFlag = type;
}
