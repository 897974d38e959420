/*
 * Routes the game's platform calls to five parts: users, lobby, storage, network state and the
 * servers played on. Most members just forward, so behaviour is changed by giving a subclass other
 * parts; some user queries are answered here with fixed values and never reach a part.
 * PlatformUpdate drives the library, and results come back through the parts, such as
 * LVLoadCarrier's completion methods. On destruction the user part must be released, since it
 * listens to events of the library.
 */
using Lumbervane.Platform.Systems.Online;
using Lumbervane.Platform.Systems.User;
using LV.CorePlatform.Server;
using LV.CorePlatform.Utils;

namespace LV.CorePlatform.LVPlatform;

/// <summary>A platform manager that hands its work to the platform library's back-end, through one part for each concern.</summary>
/// <remarks>A template for a back-end of this kind. As it stands it saves nothing, and the game never creates one.</remarks>
public class LVtoCorePlatform : BasePlatformManager
{
    /// <summary>
    /// Set here because the store needs this manager, and a property initialiser cannot refer to
    /// it.
    /// </summary>
    public LVtoCorePlatform() => Storage = new LVLoadCarrier(this);

    public PlatformSystemMessenger? Dialog { get; protected set; }
    /// <summary>
    /// The init accessors let a subclass choose its parts while it is constructed; afterwards they
    /// stay fixed.
    /// </summary>
    public LVUserEvents Users { get; protected init; } = new LVSingleUserEvents();
    public LVOnline Online { get; protected init; } = new();
    public LVLoadCarrier Storage { get; protected init; }
    public LVNetworkStatus Network { get; } = new();
    public LVPlayWith PlayWith { get; } = new();
    public LVLocConverter Loc { get; } = new();

    /// <summary>Whether a window of the platform covers the game.</summary>
    protected bool _lastPopup;

    /// <summary>
    /// Nothing here sets the flag, so this stays false until a subclass does.
    /// </summary>
    public override bool GUIActive => _lastPopup;

    // Users: there are none.
    public override bool MainUserSignedIn => false;
    public override OnlineID GetUserID => default;
    public override int MaxLocalPlayers => 0;
    public override bool IsOnlineAllowed => false;
    public override PlatformKeys GetKey() => PlatformKeyUtils.GetKey(Lumbervane.Platform.Core.PlatformID);
    public override BaseUserInfo GetUserBaseInfo() => BaseUserInfo.Nobody;
    public override int UserLocalID(int controlller) => 0;
    /// <summary>
    /// Answered here without asking the Users part, so overriding UserJoined there has no effect on
    /// this call; UserLeave below is forwarded.
    /// </summary>
    public override bool UserJoined(int controller) => false;
    public override void ClearMainUser() { }
    public override bool SetToUserImage(BaseUserInfo userInfo, ref Texture? terxtureSetting) => false;
    public override void UserLeave(int controller) => Users.UserLeave(controller);
    public override void UpdateOnlinePermistion(int controller) => Users.UpdateOnlinePermistion(controller);
    /// <summary>
    /// The default part answers PASS without any check.
    /// </summary>
    public override TryOnlineResult TryToGoOnline(bool showMessage) => Users.TryToGoOnline(showMessage);
    public override TryOnlineResult TryToGoOnline(int controller, bool showMessage) => Users.TryToGoOnline(controller, showMessage);
    public override bool ShowOnlineFailReason(int controller) => Users.ShowOnlineFailReason(controller);
    /// <summary>
    /// Unwraps the library's own user, the form that the part works with.
    /// </summary>
    public override void SetPlayedWith(BaseUserInfo userInfo) => Users.SetPlayedWith(userInfo.LVInfo);

    // Storage
    public override bool StorageDisabled { get => Storage.StorageDisabled; set => Storage.StorageDisabled = value; }
    public override bool IsLocalSaving => Storage.IsSaving;
    public override bool IsLocalLoading => Storage.IsLoading;
    public override string[]? Loaded() => Storage.LoadedFiles();
    public override int Loaded(string file) => Storage.HasData(file);
    public override int Load(string file, out byte[]? data, bool copy = false) => Storage.GetLoadedData(file, out data, copy);
    public override int Load(string file, out string? data) => Storage.GetLoadedData(file, out data);
    public override bool Save(string file, byte[]? data, int size = 0, bool copy = false) => Storage.AddSaveData(file, data, size, copy);
    public override bool Save(string file, string? data) => Storage.AddSaveData(file, data);
    /// <summary>
    /// The store's own SaveData and LoadData are empty, so a back-end has to do the transfer and
    /// report it through SaveComplete or LoadComplete.
    /// </summary>
    public override void SendSavedData() => Storage.StartSaveData();
    public override void LoadSavedData(string[]? files = null) => Storage.StartLoadData(files);
    public override void ForgetFile(string file) => Storage.Forget(file);

    // Lobby and network
    public override ILobbyID? CurrentLobbyID => Online.CurrentLobbyID;
    public override bool IsInLobby => Online.IsInLobby;
    public override bool IsLobbyHost => Online.IsLobbyHost;
    public override bool IsJoiningLobby => Online.IsJoiningLobby;
    public override int TotalInLobby => Online.TotalInLobby;
    public override bool GetLobbyInfo(out LobbyInformation lobbyInfo) => Online.GetLobbyInfo(out lobbyInfo);
    public override bool GetLobbyUser(OnlineID userID, out BaseUserInfo userData) => Online.GetLobbyUser(userID, out userData);
    public override bool UserIsInLobby(BaseUserInfo user) => Online.UserIsInLobby(user);
    public override bool UserIsLobbyHost(BaseUserInfo user) => Online.UserIsLobbyHost(user);
    public override BaseUserInfo LobbyHost() => Online.LobbyHost();
    public override bool ShowPlatformLobbyMenu() => Online.ShowPlatformLobbyMenu();
    /// <summary>
    /// False until OnConnectionChange first reports a connection, since HasConnection starts that
    /// way.
    /// </summary>
    public override bool IsNetworkAvailable() => Network.HasConnection;
    public override void JoinGameServer(ServerInfo info) => PlayWith.JoinedServer(info);

    /// <summary>For a back-end; these do nothing.</summary>
    public virtual void OnInitializeComplete() { }

    /// <inheritdoc cref="OnInitializeComplete"/>
    public virtual void CheckUIEvent() { }

    /// <summary>
    /// Hands the manager's update on to the library; a subclass that overrides this without calling
    /// the base cuts it off.
    /// </summary>
    protected override void PlatformUpdate() => Lumbervane.Platform.Core.Update();

    protected override void OnDestroyed()
    {
        // The part subscribed to static events in its constructor; without this they would keep it
        // alive and go on calling it after the manager is gone.
        Users.Dispose();
        base.OnDestroyed();
    }
}
