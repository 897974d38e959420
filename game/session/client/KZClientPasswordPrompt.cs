using KZ.Core;
using KZ.Core.UI;
using KZ.Data;
using Skein.Components;
using Skein.Components.Client;
using Skein.Model;
using Skein.Objects;

namespace KZ.Networking.Components.Client;

/// <summary>
/// Answers a server that asks for a password: with the player's input, or without a window with that of the command line.
/// </summary>
public sealed class KZClientPasswordPrompt : NetComponent
{
    /// <summary>The key of the dialog's template.</summary>
    public const string ModalKey = "ModalPassword";

    ModalPasswordInput? modal;

    protected override void OnAttached()
    {
        base.OnAttached();
        NetClientMemberManager.OnPasswordRequest += Ask;
        NetClientExit.OnClientDisconnected += OnSentAway;
        Model.Subscribe<NetConnection>(NetModelKeys.SERVER_CONNECTION, OnServerConnection);
    }

    protected override void OnDestroyed()
    {
        NetClientMemberManager.OnPasswordRequest -= Ask;
        NetClientExit.OnClientDisconnected -= OnSentAway;
        Model.Unsubscribe<NetConnection>(NetModelKeys.SERVER_CONNECTION, OnServerConnection);
        Close();
    }

    void Ask()
    {
        if (Application.Headless || UIDirector.Current.Live() is not { } director)
        {
            Send(CommandLineParser.Instance.GetValueForKey(CommandLineParser.PasswordKey));
            return;
        }
        if (modal != null) return;
        List<object?> parameters =
            [(ModalPasswordInput.UsePasswordDel)Answer, true, StringLoader.LoadString("MENU_CANCEL"), (Action)GiveUp];
        director.CreateNewModal(false, new ModalSpawnParameters(null, null, StringLoader.LoadString("MODAL_PASSWORD_JOIN"), parameters)
        {
            ModalPrefab = director.TemplateOf(ModalKey),
            // Other open dialogs must not block this one.
            typeFlag = 0,
        });
        modal = director.GetCurrentModalOfType<ModalPasswordInput>();
        modal.Live()?.passwordField.Live()?.Select();
    }

    // The dialog has removed the loading screen, so it is shown again first.
    void Answer(string password) => Global.Instance.LevelLoadSystem!.WhenCovered(() => Send(password));

    void Send(string password) => Get<NetClientMemberManager>().Live()?.SendAuth(true, password);

    static void GiveUp() => Global.Instance.SceneLoader!.LoadMainMenuWithLoadingScreen();

    void OnSentAway(string reason) => Close();

    // A lost server is not reported while a dialog is open, so this closes it.
    void OnServerConnection(NetConnection? server)
    {
        if (server is null) Close();
    }

    void Close()
    {
        if (modal == null) return;
        modal.DestroyModal();
        UIDirector.Current.Live()?.AlertModalEnded(modal);
    }
}
