/*
 * Shares with the lobby which local controllers are talking and records the same for its members.
 * A microphone change runs SendVoice, which refills one reused message and broadcasts it. An
 * incoming message goes through OnVoiceRecieved into the sender's list of flags, where Set raises
 * OnStateChange for each flag that differs. Members enter the table on joining and are silenced
 * and removed on leaving, so flags from a user outside the table are dropped.
 */
using KZ.Platform.Lobby.Messages;
using LV.CorePlatform;
using Wire;

namespace KZ.Platform.Lobby;

/// <summary>Sends the state of the local microphones to the lobby, and keeps those of all members.</summary>
public sealed class LobbyVoiceStates : LobbyPart
{
    /// <summary>
    /// The index in a list is the controller. A list starts empty and grows to the longest message
    /// received from that user.
    /// </summary>
    readonly Dictionary<BaseUserInfo, List<bool>> _activeMics = [];
    readonly BoolListMessage _voipMessage = new() { MessageType = MessageTypes.LOBBY_USER_MESSAGE, Type = LobbyMessageFlags.PLAYER_VOIP_SEND };

    /// <summary>Raised with a user, one of their controllers, and whether it talks now.</summary>
    public static event Action<BaseUserInfo, int, bool>? OnStateChange;

    /// <summary>Sends the local microphones' state. During a match all are silent here, because the session transmits the voices.</summary>
    public void SendVoice()
    {
        for (var controller = 0; controller < Platform.MaxLocalPlayers; controller++) _voipMessage.SetPoint(controller, Talks(controller));
        Platform.SendLobbyMessage(_voipMessage);
    }

    public bool GetVoiceState(BaseUserInfo user, int controller) =>
        _activeMics.TryGetValue(user, out var mics) && controller >= 0 && controller < mics.Count && mics[controller];

    /// <summary>
    /// Removes members one by one through OnPlayerLeft, so listeners hear that each talking
    /// controller went silent; the loop ends because every pass removes its key.
    /// </summary>
    public override void ClearData()
    {
        while (_activeMics.Count > 0) OnPlayerLeft(_activeMics.Keys.First());
    }

    public override void DrawInspector()
    {
        DrawRow("Local", Talks(0));
        DrawRow("User", "Active");
        foreach (var (user, mics) in _activeMics) DrawRow([user.userName, .. mics]);
    }

    protected override void OnCreated()
    {
        LobbyPlayerManager.OnPlayerJoined += OnPlayerJoined;
        LobbyPlayerManager.OnPlayerLeft += OnPlayerLeft;
        PlatformEvents.OnVoiceMicChangeEvent += PlatformEvents_OnVoiceMicChangeEvent;
        LobbyPostBox.AddUserEvent<BoolListMessage>(LobbyMessageFlags.PLAYER_VOIP_SEND, OnVoiceRecieved);
        LobbyPostBox.AddUserEvent<LobbyMessage>(LobbyMessageFlags.PLAYER_VOIP_REQUEST, OnVoiceRequested);
    }

    protected override void OnDestroyed()
    {
        ClearData();
        LobbyPlayerManager.OnPlayerJoined -= OnPlayerJoined;
        LobbyPlayerManager.OnPlayerLeft -= OnPlayerLeft;
        PlatformEvents.OnVoiceMicChangeEvent -= PlatformEvents_OnVoiceMicChangeEvent;
        LobbyPostBox.RemoveUserEvent<BoolListMessage>(LobbyMessageFlags.PLAYER_VOIP_SEND, OnVoiceRecieved);
        LobbyPostBox.RemoveUserEvent<LobbyMessage>(LobbyMessageFlags.PLAYER_VOIP_REQUEST, OnVoiceRequested);
    }

    static bool Talks(int controller) => !NetworkClient.active && Platform.VoiceActive(controller);

    /// <summary>
    /// Needs a controller within the list. The flag is stored before the event, so a handler that
    /// calls GetVoiceState already reads the new value.
    /// </summary>
    static void Set(BaseUserInfo user, List<bool> mics, int controller, bool active)
    {
        if (mics[controller] == active) return;
        mics[controller] = active;
        SafeCall.Raise(OnStateChange, user, controller, active);
    }

    void OnPlayerJoined(BaseUserInfo user, int firstPlayerID) => _activeMics.TryAdd(user, []);

    void OnPlayerLeft(BaseUserInfo user)
    {
        if (!_activeMics.TryGetValue(user, out var mics)) return;
        for (var controller = 0; controller < mics.Count; controller++) Set(user, mics, controller, false);
        _activeMics.Remove(user);
    }

    void PlatformEvents_OnVoiceMicChangeEvent(bool active, int controller) => SendVoice();
    /// <summary>
    /// Answers only the sender, with the flags as SendVoice last filled them.
    /// </summary>
    void OnVoiceRequested(BaseUserInfo sender, LobbyMessage request) => Platform.SendLobbyMessage(sender, _voipMessage);

    void OnVoiceRecieved(BaseUserInfo sender, BoolListMessage message)
    {
        if (!_activeMics.TryGetValue(sender, out var mics)) return;
        while (mics.Count < message.Total) mics.Add(false);
        // Runs over the stored list, not the message, because a message may be shorter and
        // GetPoint gives false past its end. With [true, true] stored and [true] received,
        // controller 1 turns silent and raises the event.
        for (var controller = 0; controller < mics.Count; controller++) Set(sender, mics, controller, message.GetPoint(controller));
    }

    internal static void ResetStatics() => OnStateChange = null;
}
