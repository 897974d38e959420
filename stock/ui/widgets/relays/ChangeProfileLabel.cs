/*
 * While enabled, three platform events and one direct call all end in the same rewrite of the
 * prompt, which asks for the user name afresh each time.
 */
using KZ.Menu;
using LV.CorePlatform;

namespace KZ.UI.Widgets;

/// <summary>Keeps the name of the signed-in user on the prompt that changes the user.</summary>
public sealed class ChangeProfileLabel : Component
{
    public void CheckMainUser()
    {
        if (BasePlatformManager.Instance != null) OnMainUserStated(true);
    }

    public void OnMainUserStated(bool state)
    {
        // The state argument is not read; the name alone decides the text.
        var name = BasePlatformManager.Instance.GetUserName();
        var nameless = string.IsNullOrEmpty(name);
        // Without a name the menu key is shown, localised and in upper case; a real name goes
        // through untranslated.
        PersistantButtonController.Current.Live()?.UpdateButtonText(
            InputMapActions.Change_Main_User, nameless ? "MENU_CHANGE_ACTIVE_USER" : name, upperCase: nameless, shouldLocalise: nameless);
    }

    protected override void OnEnabled()
    {
        PlatformEvents.OnMainUserStateEvent += OnMainUserStated;
        PlatformEvents.OnPlatformInitializedEvent += CheckMainUser;
        PlatformEvents.OnMainUserClearedEvent += CheckMainUser;
        CheckMainUser();
    }

    protected override void OnDisabled()
    {
        PlatformEvents.OnMainUserStateEvent -= OnMainUserStated;
        PlatformEvents.OnPlatformInitializedEvent -= CheckMainUser;
        PlatformEvents.OnMainUserClearedEvent -= CheckMainUser;
    }
}
