/*
 * Writes a "taken / maximum" text into a label and rewrites it whenever a local player's state or
 * a slot's permission changes. Both events are static, so the handlers added on enabling must come
 * off on disabling, or a disabled counter would go on being called.
 */
using KZ.Online;
using KZ.Platform.Lobby;
using Lumbervane.Platform.Systems.User;
using LV.CorePlatform;
using static KZ.UI.Bruisers.BruiserUtils;

namespace KZ.UI.Utils;

/// <summary>Shows how many places are taken of how many: those of the platform's lobby, or else this machine's.</summary>
public sealed class PlayerCounter : Component
{
    public Label _textField = null!;

    public void UpdateInfo()
    {
        // Without a live lobby the label keeps its previous text.
        if (LobbyManager.Instance.Live() is not { } lobby) return;
        _textField.Text = BasePlatformManager.Instance.Live() is { IsInLobby: true }
            ? $"{lobby.Players.TotalCache} / {lobby.Players.MaxAllawed}"
            : $"{KZConexionDirecta.JugadoresLocales} / {lobby.LocalBruisers.TotalPlayers}";
    }

    protected override void OnEnabled()
    {
        LocalBruiserSetupTracker.OnStateChange += OnStateChange;
        LobbyPlayerManager.OnAllawanceChange += OnAllawanceChange;
        // Changes raised while the component was disabled were missed, so the text is brought up
        // to date here.
        UpdateInfo();
    }

    protected override void OnDisabled()
    {
        LocalBruiserSetupTracker.OnStateChange -= OnStateChange;
        LobbyPlayerManager.OnAllawanceChange -= OnAllawanceChange;
    }

    void OnStateChange(LocalPlayerInfomationCache player, PlayerState old) => UpdateInfo();
    void OnAllawanceChange(BaseUserInfo user, int playerID, bool allowed, OnlineID id) => UpdateInfo();
}
