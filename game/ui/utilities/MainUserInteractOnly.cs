using LV.CorePlatform;

namespace KZ.UI.Utils;

/// <summary>
/// Enables a control only while the main user, or only while another user, uses the menu. Has an effect on platforms whose users can
/// change.
/// </summary>
public sealed class MainUserInteractOnly : Component
{
    public bool _mainWanted = true;
    public Control? _selectable;

    protected override void OnEnabled()
    {
        if (BasePlatformManager.Instance.Live() is not { DynamicUsers: true }) return;
        KZUIInputHandler.OnLastInputChanged += Apply;
        if (KZUIInputHandler.Current.Live() is { } input) Apply(input.LastActiveUIPlayer);
    }

    protected override void OnDisabled() => KZUIInputHandler.OnLastInputChanged -= Apply;

    void Apply(int player)
    {
        if (_selectable != null) _selectable.Interactable = _mainWanted == (player == BasePlatformManager.Instance.MainController);
    }
}
