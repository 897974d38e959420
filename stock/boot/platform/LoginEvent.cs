using KZ.Input;
using LV.CorePlatform;
using static LV.CorePlatform.Utils.Random;

namespace KZ.Platform.Utils;

/// <summary>Behind a login button: goes on once a main user is signed in. An invitation to a lobby presses it by itself.</summary>
public sealed class LoginEvent : Component
{
    public Bindable OnLogin { get; } = new();

    static BasePlatformManager Manager => BasePlatformManager.Instance;

    /// <summary>Signs in whoever gave the last input, where the platform asks for that.</summary>
    public void TryLogin()
    {
        if (Manager == null) return;
        if (!Manager.DynamicUsers) OnMainUserState(true);
        else if (LogMainUserIn(EngineInputSystemManager.Instance.GetLastDetectedInputUserIndex())) OnMainUserState(Manager.MainUserID >= 0);
    }

    public void LogoutMain()
    {
        Manager.ClearMainUser();
        KZPlatformUtils.SignoutAll();
    }

    protected override void OnEnabled()
    {
        PlatformEvents.OnMainUserStateEvent += OnMainUserState;
        if (Manager != null && Manager.DynamicUsers) OnMainUserState(Manager.MainUserID >= 0);
    }

    protected override void OnFrame()
    {
        if (Manager != null && Manager.HasLobbyInvite && !Manager.IsJoiningLobby) TryLogin();
    }

    protected override void OnDisabled() => PlatformEvents.OnMainUserStateEvent -= OnMainUserState;

    void OnMainUserState(bool signedIn)
    {
        if (signedIn && LogMainUserIn(0)) OnLogin.Raise();
    }
}
