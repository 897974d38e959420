/*
 * While enabled it redraws the user panel on three platform events, and once at the start because
 * they may have fired earlier. Check works out from MainUserID whether there is a main user, and
 * Show draws the picture and the name.
 */
using LV.CorePlatform;

namespace KZ.UI.Utils;

/// <summary>Shows the picture and the name of the platform's main user.</summary>
public sealed class ActiveUserInfo : Component
{
    public Image? _userIconPlace;
    public Label? _userName;

    Texture? _userIcon;

    protected override void OnEnabled()
    {
        PlatformEvents.OnMainUserStateEvent += Show;
        PlatformEvents.OnPlatformInitializedEvent += Check;
        PlatformEvents.OnMainUserClearedEvent += Check;
        Check();
    }

    protected override void OnDisabled()
    {
        PlatformEvents.OnMainUserStateEvent -= Show;
        PlatformEvents.OnPlatformInitializedEvent -= Check;
        PlatformEvents.OnMainUserClearedEvent -= Check;
    }

    void Check()
    {
        // Without a platform nothing is drawn; the initialised event leads back here.
        if (BasePlatformManager.Instance != null) Show(BasePlatformManager.Instance.MainUserID >= 0);
    }

    void Show(bool present)
    {
        var platform = BasePlatformManager.Instance;
        if (_userIconPlace != null)
        {
            if (present) platform.SetToLocalUserImage(platform.MainUserID, ref _userIcon);
            else _userIcon = null;
            (_userIconPlace.Enabled, _userIconPlace.Texture) = (present, _userIcon);
        }
        // Escaping makes markup characters in a name show as plain text.
        if (_userName != null) _userName.Text = platform.GetUserName() is { Length: > 0 } name ? Markup.Escape(name) : "?";
    }
}
