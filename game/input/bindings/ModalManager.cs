using KZ.Utils;

namespace KZ.Input;

/// <summary>Shows the windows of the controls page, one at a time.</summary>
/// <param name="backgroundFader">The page below, which is disabled while a window is open.</param>
/// <param name="onOpen">Called when a window opens, with true if it has no buttons.</param>
public sealed class ModalManager(Transform? parentTransform, ControlGroup? backgroundFader,
    IEnumerable<(ModalManager.ModalType Type, Template Template)> prefabs, Action<bool>? onOpen, Action? onClose)
{
    public enum ModalType { NoButtons, Okay, ConfirmCancel }

    readonly Dictionary<ModalType, Template> modalPrefabs = prefabs.ToDictionary();
    ModalWindow? currentModal;

    public bool isOpen { get; set; }

    /// <param name="message">A text with localisation keys in angle brackets.</param>
    /// <param name="hider">Made transparent while the window is open.</param>
    public void OpenModal(ModalType type, string? message, Action<UserResponse>? responseCallback = null, Transform? parent = null,
        ControlGroup? hider = null)
    {
        if (isOpen) CloseModal();
        if (backgroundFader != null) backgroundFader.Interactive = false;
        if (!modalPrefabs.TryGetValue(type, out var template))
        {
            Log.Error($"Invalid modal type ({type})!");
            return;
        }
        var made = template.Instantiate(parent: parent != null ? parent : parentTransform)!;
        if (hider != null) hider.Opacity = 0;
        if (made.Get<ModalWindow>() is not { } window)
        {
            Log.Error("ModalWindow component is missing on modal window prefab!");
            made.Destroy();
            return;
        }
        made.Transform.LocalPosition = default;
        made.Transform.LocalScale = Vector3.One;
        made.Transform.LocalRotation = Quaternion.Identity;
        made.SetActive(true);
        if (message is not null) window.SetText(KZUtils.StringConvert(message));
        window.SetResponseCallback(responseCallback);
        currentModal = window;
        isOpen = true;
        onOpen?.Invoke(type == ModalType.NoButtons);
    }

    public void CloseModal()
    {
        if (backgroundFader != null) backgroundFader.Interactive = true;
        currentModal.Live()?.GameObject.Destroy();
        isOpen = false;
        onClose?.Invoke();
    }

    public void AddPrefab(ModalType type, Template template) => modalPrefabs[type] = template;

    public void UserCancelPressed()
    {
        if (isOpen) currentModal.Live()?.OnCancel();
    }

    public void Reset() => CloseModal();
}
