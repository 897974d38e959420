namespace KZ.UI.Menu;

/// <summary>The menu of an online lobby.</summary>
public sealed class OnlineMenuController : LobbyMenuController
{
    public Label? joinCodeDisplayText;
    public string JoinCodeInput = "";

    public override void CreateLobby()
    {
        if (!Platform.IsJoiningLobby) Platform.ResetNetworkSettings(CreateLobbyInternal);
    }

    // Without effect: no platform provides codes to join by.
    public void JoinLobbyViaCode() { }
    public void JoinLobbyViaCodeInternal() { }
    public void OnJoinCodeInputChanged(string code) { }
    public void UpdateLobbyCodeText() { }
}
