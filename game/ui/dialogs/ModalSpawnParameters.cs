namespace KZ.Core.UI;

/// <summary>The type of a dialog. A request is dropped while a dialog of its type is open, except for type 0.</summary>
public enum ModalType { General = 1, Disconnect = 2 }

/// <summary>A request for a dialog. Its texts are already localised; an empty one keeps the template's text.</summary>
public sealed class ModalSpawnParameters(string? title = "Title", string? body = "Modal text goes here", string? confirm = "Confirm")
{
    public string? TitleText = title, BodyText = body, ConfirmText = confirm;

    /// <summary>The dialog's template; null for the default one.</summary>
    public Template? ModalPrefab;

    /// <summary>The dialog's parent; null for the director's own canvas.</summary>
    public Transform? DesiredParent;

    public bool allowAnyKeyDismiss, cancelDismisses, showBlur;
    public ModalType typeFlag = ModalType.General;

    /// <summary>Parameters for <see cref="ModalHandler.PreInitialise"/>. Each kind of dialog documents its own.</summary>
    public List<object?>? StartupActionParameters;

    public Action?[]? ConfirmActions;

    public ModalSpawnParameters(
        string? title, string? body, string? confirm, List<object?>? startupParameters, params Action?[]? confirmActions)
        : this(title, body, confirm) => (StartupActionParameters, ConfirmActions) = (startupParameters, confirmActions);

    public ModalSpawnParameters(
        ModalType type, string? title, string? body, string? confirm, List<object?>? startupParameters, params Action?[]? confirmActions)
        : this(title, body, confirm, startupParameters, confirmActions) => typeFlag = type;
}
