using Lumbervane.Platform.Systems.User;
using LV.CorePlatform.Server;

namespace LV.CorePlatform;

// Defaults for a machine without platform services: one signed-in user, nobody online, nothing to unlock. A platform overrides what it does
// differently.
public abstract partial class BasePlatformManager
{
    // Shop, forum and support are one page; without an address they do nothing.
    const string GameAddress = "";

    // Users

    /// <summary>The main user's number. Below 0 nobody would be signed in, and no menu screen would close.</summary>
    public virtual int MainUserID => 0;
    public virtual bool MainUserSignedIn => true;
    public virtual int MainController => -1;
    public virtual bool DynamicUsers => false;
    public virtual OnlineID GetUserID => 0;
    public virtual int MaxLocalPlayers => 8;
    public abstract PlatformKeys GetKey();
    public abstract BaseUserInfo GetUserBaseInfo();
    public virtual string GetUserName() => "";
    public virtual string GetUserName(int controller) => "";
    public virtual OnlineID GetUserOnlineID(int controller) => GetUserID;
    public virtual int UserLocalID(int controlller) => controlller;
    public virtual bool UserActive(int controlller) => true;
    public virtual bool UserJoined(int controller) => true;
    public virtual void UserLeave(int controller) { }
    public virtual void ClearMainUser() => StopGame();
    public virtual void OpenUserProfile(BaseUserInfo userInfo) { }
    public virtual void GuestJoin(int localID) { }
    public virtual void GuestLeave(int localID) { }
    public virtual BaseUserInfo[]? FriendsList => null;

    /// <summary>Asks for the list of friends. The answer comes as an event, here without a list.</summary>
    public virtual bool UpdateFriendsList()
    {
        AddToNextUpdate(static () => PlatformEvents.FriendsListUpdated(null));
        return true;
    }

    /// <summary>Loads a user's picture into a texture. There are no pictures here, so the texture stays as it is.</summary>
    public virtual bool SetToLocalUserImage(int localID, ref Texture? terxtureSetting) => true;
    public virtual bool SetToUserImage(BaseUserInfo userInfo, ref Texture? terxtureSetting) => true;

    // Saved files. Storing and reading work in memory; only SendSavedData and LoadSavedData use the disk.

    /// <summary>Whether saving and loading skip the disk, because the player has chosen to go on without it.</summary>
    public virtual bool StorageDisabled { get => true; set { } }
    public virtual bool IsLocalSaving => false;
    public virtual bool IsLocalLoading => false;

    /// <summary>The names of the files in memory; null during a load.</summary>
    public virtual string[]? Loaded() => null;

    /// <summary>The size in bytes of a file in memory; 0 when there is no such file.</summary>
    public virtual int Loaded(string file) => 0;

    /// <summary>The bytes of a file and their number; null when there is no such file, or during a load.</summary>
    public virtual int Load(string file, out byte[]? data, bool copy = false)
    {
        data = null;
        return 0;
    }

    /// <summary>The text of a file and its length; null when there is no such file, or during a load.</summary>
    public virtual int Load(string file, out string? data)
    {
        data = null;
        return 0;
    }

    /// <summary>Stores a whole file. Without <paramref name="copy"/> the caller must not change the bytes afterwards.</summary>
    public virtual bool Save(string file, byte[]? data, int size = 0, bool copy = false) => true;

    /// <summary>Stores a whole file; an empty text deletes it.</summary>
    public virtual bool Save(string file, string? data) => true;

    /// <summary>Writes the changed files to the disk, some frames later.</summary>
    public virtual void SendSavedData() { }

    /// <summary>Reads files from the disk; without a list, all files of the game.</summary>
    public virtual void LoadSavedData(string[]? files = null) => AddToNextUpdate(PlatformEvents.LoadLocalComplete);

    /// <summary>Removes a file from memory, but not from the disk.</summary>
    public virtual void ForgetFile(string file) { }

    /// <summary>Backs up an unreadable file as "NAME.broken", before a new one replaces it.</summary>
    /// <returns>False when the backup failed. The file is then never written in this run.</returns>
    public virtual bool KeepBroken(string file) => false;

    // Dialogs. The answer comes in a later frame. False when nobody could see the question.

    public virtual bool GUIActive => false;
    public virtual bool ShowSystemMessageYESNO(string body, Action? yesAction, Action? noAction) => false;
    public virtual bool ShowSystemMessageYESNO(string body, Action? yesAction, Action? noAction, string yesMessage, string noMessage) => false;
    public virtual bool ShowSystemMessageOK(string body, Action? action) => false;
    public virtual bool ShowSystemMessageOK(string body, Action? action, string okMessage) => false;

    // Online

    public virtual bool IsOnlineAllowed => true;
    public virtual TryOnlineResult TryToGoOnline(bool showMessage) => TryOnlineResult.PASS;
    public virtual TryOnlineResult TryToGoOnline(int controller, bool showMessage) => TryOnlineResult.PASS;

    /// <summary>Asks whether a controller's user may go online. The answer comes as an event.</summary>
    public virtual void UpdateOnlinePermistion(int controller) =>
        AddToNextUpdate(() => PlatformEvents.OnlineCheckComplete(controller, TryOnlineResult.PASS));
    public virtual bool ShowOnlineFailReason(int controller) => false;
    public virtual void OnlineUpdate() { }
    public virtual void SetOnlineState(int controller, bool active) { }
    public virtual bool RequestNetwork() => true;
    public virtual bool IsNetworkRequestInProgress() => false;
    public virtual bool IsNetworkAvailable() => true;
    public virtual bool IsLocalWirelessNetworkAvailable() => Loopback != null && Loopback.Wireless;
    public virtual void ResetNetworkSettings(Action f) => f();
    public virtual void ShutdownNetwork() { }
    public bool IsCrossplayEnabled() => false;
    public void SetCrossplayEnabled(bool value) { }

    // Presence, achievements, statistics, web pages

    public virtual void SetRichPresenceDetails(string? presenceKey, string[]? parameter) { }
    public virtual void SetRichPresenceStatus(string? statusKey) { }
    public virtual void SetRichPresenceLargeImage(string? imageKey) { }
    public virtual void SetRichPresenceSmallImage(string? imageKey) { }
    public virtual void SendRichPresence() { }

    public void ClearPresence()
    {
        SetRichPresenceDetails(null, null);
        SetRichPresenceStatus(null);
        SetRichPresenceLargeImage(null);
        SetRichPresenceSmallImage(null);
    }
    public virtual void UnlockAchievement(string achievementName) { }
    public virtual bool IsAchievementUnlocked(string achievementName) => false;

    /// <summary>Whether all achievements of a list are unlocked; empty names do not count.</summary>
    public bool IsAchievementUnlocked(IEnumerable<string>? achievementNames) =>
        achievementNames is null || achievementNames.All(name => string.IsNullOrEmpty(name) || IsAchievementUnlocked(name));

    public virtual void IncrementStatistic(string statisticName, float amount) { }
    public virtual void SetStatistic(string statisticName, float value) { }
    public virtual float GetStatistic(string statisticName) => 0;
    public virtual void ShowWebsite(string address) => Application.OpenAddress(address);
    public virtual void ShowGameStore() => ShowWebsite(GameAddress);
    public virtual void ShowGameForum() => ShowWebsite(GameAddress);
    public virtual void ShowGameSupport() => ShowWebsite(GameAddress);

    // Voice

    public virtual bool VoiceEnabled { get => Loopback != null && Loopback.VoiceEnabled; set => Loopback.Live()?.VoiceEnabled = value; }
    public virtual float DefaultVoiceVolume { get => 1; set { } }
    public virtual bool DefaultVoiceMute { get => true; set { } }
    public virtual void AddVoiceConnection(BaseUserInfo userInfo) { }
    public virtual void RemoveVoiceConnection(BaseUserInfo userInfo) { }
    public virtual void ClearVoiceConectionsClear() { }
    public virtual bool MicPresent(int controller) => true;
    public virtual bool VoiceActive(int controller) => false;
    public virtual void StartVoice(int controller) { }
    public virtual void StopVoice(int controller) { }
    public virtual void SetVoiceMuted(BaseUserInfo userInfo, bool mute) => Loopback.Live()?.SetVoiceMuted(userInfo, mute);
    public virtual bool GetVoiceMuted(BaseUserInfo userInfo) => Loopback != null && Loopback.GetVoiceMuted(userInfo);
    public virtual void SetVoiceMutes(bool mute) { }
    public virtual void SetVoiceVolumes(float volume) { }
    public virtual float GetVoiceVolume(BaseUserInfo userInfo) => 1;
    public virtual void SetVoiceVolume(BaseUserInfo userInfo, float volume) { }

    // Game servers, messages between players, controllers

    public virtual void JoinGameServer(ServerInfo info) { }
    public virtual void UpdateGameServer(ServerInfo info) { }
    public virtual void LeftGameServer() { }
    public virtual void SetPlayedWith(BaseUserInfo userInfo) { }
    public virtual bool SendMessage(BaseUserInfo userInfo, PlatformMessageBase message, bool reliable) => false;
    public virtual bool MessageConnectionReady(BaseUserInfo userInfo) => false;
    public virtual void MessageStartConnecting(BaseUserInfo userInfo) { }
    public virtual void MessageDiconnect(BaseUserInfo userInfo) { }
    public virtual void MessageDiconnectAll() { }
    public virtual bool SetControllerColour(int controllerID, Colour colour) => false;
}
