using Lumbervane.Platform.Systems.Online;
using Lumbervane.Platform.Systems.User;
using LV.CorePlatform.Server;

namespace LV.CorePlatform;

// The answers of a machine without any platform services: one signed-in user, nobody online, nothing to unlock.
// Only what a platform really does differently is abstract, and what one with services would answer is virtual.
public abstract partial class BasePlatformManager
{
    // Shop, forum and support are one page; without an address they do nothing.
    const string GameAddress = "";

    // Users

    /// <summary>The main user's number; below 0 nobody would be signed in, and no menu screen would close.</summary>
    public virtual int MainUserID => 0;
    public virtual bool MainUserSignedIn => true;
    public virtual int MainController => -1;
    public virtual bool DynamicUsers => false;
    public OnlineID GetUserID => 0;
    public abstract int MaxLocalPlayers { get; }
    public abstract PlatformKeys GetKey();
    public abstract BaseUserInfo GetUserBaseInfo();
    public string GetUserName() => "";
    public virtual string GetUserName(int controller) => "";
    public virtual OnlineID GetUserOnlineID(int controller) => GetUserID;
    public int UserLocalID(int controlller) => controlller;
    public bool UserActive(int controlller) => true;
    public bool UserJoined(int controller) => true;
    public virtual void UserLeave(int controller) { }
    public void ClearMainUser() => StopGame();
    public void OpenUserProfile(BaseUserInfo userInfo) { }
    public void GuestJoin(int localID) { }
    public void GuestLeave(int localID) { }
    public BaseUserInfo[]? FriendsList => null;

    /// <summary>The answer comes as an event, with no list.</summary>
    public bool UpdateFriendsList()
    {
        AddToNextUpdate(static () => PlatformEvents.FriendsListUpdated(null));
        return true;
    }

    /// <summary>Whether the picture comes; there is none here, and the texture stays.</summary>
    public bool SetToLocalUserImage(int localID, ref Texture? terxtureSetting) => true;
    public bool SetToUserImage(BaseUserInfo userInfo, ref Texture? terxtureSetting) => false;

    // Saved files: storing and reading work in memory, the disk is a matter of SendSavedData and LoadSavedData.

    /// <summary>Whether saving and loading pass the disk by, because the player said so.</summary>
    public abstract bool StorageDisabled { get; set; }
    public abstract bool IsLocalSaving { get; }
    public abstract bool IsLocalLoading { get; }

    /// <summary>The names of the files held; null during a load.</summary>
    public abstract string[]? Loaded();

    /// <summary>The number of bytes held for a file.</summary>
    public abstract int Loaded(string file);

    /// <summary>The bytes of a file and their number; null when there is no such file, or during a load.</summary>
    public abstract int Load(string file, out byte[]? data, bool copy = false);

    /// <summary>The text of a file and its length; null when there is no such file, or during a load.</summary>
    public abstract int Load(string file, out string? data);

    /// <summary>Stores a whole file; without <paramref name="copy"/> the caller must not change the bytes afterwards.</summary>
    public abstract bool Save(string file, byte[]? data, int size = 0, bool copy = false);

    /// <summary>Stores a whole file; an empty text deletes it.</summary>
    public abstract bool Save(string file, string? data);

    /// <summary>Writes what has changed to the disk, some frames later.</summary>
    public abstract void SendSavedData();

    /// <summary>Reads files from the disk; without a list all that the game keeps.</summary>
    public abstract void LoadSavedData(string[]? files = null);

    /// <summary>Drops a file from memory; on the disk it stays.</summary>
    public abstract void ForgetFile(string file);

    /// <summary>Copies an unreadable file of the disk to "NAME.broken", before something new takes its place.</summary>
    /// <returns>False when no copy could be made: then the file is never written in this run.</returns>
    public abstract bool KeepBroken(string file);

    // Dialogs: the answer comes a frame later or more. False when nobody could see the question.

    public abstract bool GUIActive { get; }
    public abstract bool ShowSystemMessageYESNO(string body, Action? yesAction, Action? noAction);
    public abstract bool ShowSystemMessageOK(string body, Action? action);

    // Online

    public abstract bool IsOnlineAllowed { get; }
    public abstract TryOnlineResult TryToGoOnline(bool showMessage);
    public abstract TryOnlineResult TryToGoOnline(int controller, bool showMessage);

    /// <summary>The answer comes as an event.</summary>
    public abstract void UpdateOnlinePermistion(int controller);
    public bool ShowOnlineFailReason(int controller) => false;
    public void OnlineUpdate() { }
    public virtual void SetOnlineState(int controller, bool active) { }
    public bool RequestNetwork() => true;
    public bool IsNetworkRequestInProgress() => false;
    public bool IsNetworkAvailable() => true;
    public bool IsLocalWirelessNetworkAvailable() => false;
    public void ResetNetworkSettings(Action f) => f();
    public void ShutdownNetwork() { }
    public bool IsCrossplayEnabled() => false;
    public void SetCrossplayEnabled(bool value) { }

    // Presence, achievements, statistics, web pages

    public void SetRichPresenceDetails(string? presenceKey, string[]? parameter) { }
    public void SetRichPresenceStatus(string? statusKey) { }
    public void SetRichPresenceLargeImage(string? imageKey) { }
    public void SetRichPresenceSmallImage(string? imageKey) { }
    public void SendRichPresence() { }
    public void ClearPresence() { }
    public void UnlockAchievement(string achievementName) { }
    public bool IsAchievementUnlocked(string achievementName) => false;

    /// <summary>Whether all of these are unlocked; empty names do not count.</summary>
    public bool IsAchievementUnlocked(IEnumerable<string>? achievementNames) =>
        achievementNames is null || achievementNames.All(name => string.IsNullOrEmpty(name) || IsAchievementUnlocked(name));

    public void IncrementStatistic(string statisticName, float amount) { }
    public void SetStatistic(string statisticName, float value) { }
    public float GetStatistic(string statisticName) => 0;
    public void ShowWebsite(string address) => Application.OpenAddress(address);
    public void ShowGameStore() => ShowWebsite(GameAddress);
    public void ShowGameForum() => ShowWebsite(GameAddress);
    public void ShowGameSupport() => ShowWebsite(GameAddress);

    // Lobbies

    public ILobbyID? CurrentLobbyID => null;
    public virtual bool IsInLobby => false;
    public virtual bool IsLobbyHost => false;
    public virtual bool IsJoiningLobby => false;
    public bool IsJoinable { get => false; set { } }
    public bool IsLAN { get => false; set { } }
    public int TotalInLobby => 0;
    public virtual bool HasLobbyInvite => false;
    public string LobbyInviteHostName => "";
    public void CreateLobby(LOBBY_TYPE lobbyType, uint maxSlots) { }
    public virtual void LeaveLobby() { }
    public void JoinLobby(ILobbyID id) { }
    public void JoinLobbyViaCode(string joinCode) { }
    public void GatherLobbies(List<LobbyInformation> info) { }
    public void SendLobbyData() { }
    public bool SetLobbyData(string dataKey, string dataIn) => false;

    public bool GetLobbyData(string dataKey, out string? dataOut)
    {
        dataOut = null;
        return false;
    }

    public virtual BaseUserInfo LobbyHost() => default;

    public bool GetLobbyInfo(out LobbyInformation lobbyInfo)
    {
        lobbyInfo = new LobbyInformation { lobbyType = LOBBY_TYPE.PRIVATE };
        return false;
    }

    public bool GetLobbyUser(OnlineID userID, out BaseUserInfo userData)
    {
        userData = default;
        return false;
    }

    public bool GetLobbyUser(int index, out BaseUserInfo userData)
    {
        userData = default;
        return false;
    }

    public bool LobbyKickUser(BaseUserInfo info) => false;
    public bool UserIsInLobby(BaseUserInfo user) => false;
    public bool UserIsLobbyHost(BaseUserInfo user) => false;
    public bool InviteUserToLobby(BaseUserInfo user) => false;
    public bool JoinInviteLobby() => false;
    public bool ShowPlatformLobbyMenu() => false;
    public virtual bool SendLobbyMessage(BaseUserInfo userInfo, PlatformMessageBase message) => false;
    public virtual bool SendLobbyMessage(PlatformMessageBase message) => false;

    // Voice

    public bool VoiceEnabled { get => false; set { } }
    public float DefaultVoiceVolume { get => 1; set { } }
    public bool DefaultVoiceMute { get => true; set { } }
    public void AddVoiceConnection(BaseUserInfo userInfo) { }
    public void RemoveVoiceConnection(BaseUserInfo userInfo) { }
    public void ClearVoiceConectionsClear() { }
    public bool MicPresent(int controller) => true;
    public bool VoiceActive(int controller) => false;
    public void StartVoice(int controller) { }
    public void StopVoice(int controller) { }
    public void SetVoiceMuted(BaseUserInfo userInfo, bool mute) { }
    public bool GetVoiceMuted(BaseUserInfo userInfo) => false;
    public void SetVoiceMutes(bool mute) { }
    public void SetVoiceVolumes(float volume) { }
    public float GetVoiceVolume(BaseUserInfo userInfo) => 1;
    public void SetVoiceVolume(BaseUserInfo userInfo, float volume) { }

    // Game servers, messages between players, controllers

    public void JoinGameServer(ServerInfo info) { }
    public void UpdateGameServer(ServerInfo info) { }
    public void LeftGameServer() { }
    public void SetPlayedWith(BaseUserInfo userInfo) { }
    public bool SendMessage(BaseUserInfo userInfo, PlatformMessageBase message, bool reliable) => false;
    public bool MessageConnectionReady(BaseUserInfo userInfo) => false;
    public void MessageStartConnecting(BaseUserInfo userInfo) { }
    public void MessageDiconnect(BaseUserInfo userInfo) { }
    public void MessageDiconnectAll() { }
    public bool SetControllerColour(int controllerID, Colour colour) => false;
}
