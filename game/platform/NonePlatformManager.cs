using LV.CorePlatform.Base.Client.Part;
using LV.CorePlatform.None.Client.Part;
using LV.CorePlatform.Utils;

namespace LV.CorePlatform.None.Client;

/// <summary>The platform manager of a machine without an online platform: one user, files in a folder, the game's own dialogs.</summary>
public class NonePlatformManager : BasePlatformManager
{
    public BaseStorage Storage { get; private set; } = null!;

    public PlatformSystemMessenger Dialog { get; private set; } = null!;

    public NoneUtils? Utils { get; private set; }

    public override bool SetToUserImage(BaseUserInfo userInfo, ref Texture? terxtureSetting) => false;
    public override int MaxLocalPlayers => IsRunning2D ? 8 : 1;
    public override PlatformKeys GetKey() => PlatformKeys.None;
    public override BaseUserInfo GetUserBaseInfo() => new(0, PlatformKeys.None, "PLAYER");

    public override bool StorageDisabled
    {
        get => Storage.StorageDisabled;
        set => Storage.StorageDisabled = value;
    }

    public override bool IsLocalSaving => Storage.IsSaving;
    public override bool IsLocalLoading => Storage.IsLoading;
    public override string[]? Loaded() => Storage.LoadedFiles();
    public override int Loaded(string file) => Storage.HasData(file);
    public override int Load(string file, out byte[]? data, bool copy = false) => Storage.GetLoadedData(file, out data, copy);
    public override int Load(string file, out string? data) => Storage.GetLoadedData(file, out data);
    public override bool Save(string file, byte[]? data, int size = 0, bool copy = false) => Storage.AddSaveData(file, data, size, copy);
    public override bool Save(string file, string? data) => Storage.AddSaveData(file, data);
    public override void SendSavedData() => Storage.StartSaveData();
    public override void LoadSavedData(string[]? files = null) => Storage.StartLoadData(files);
    public override void ForgetFile(string file) => Storage.Forget(file);
    public override bool KeepBroken(string file) => Storage.KeepBroken(file);

    /// <summary>Whether a dialog covers the game.</summary>
    public override bool GUIActive => Utils != null && Utils.GUIActive;

    // A dialog that nobody can see would pause a headless host for good.
    public override bool ShowSystemMessageYESNO(string body, Action? yesAction, Action? noAction)
    {
        if (Dialog == null || !Application.CanDraw) return false;
        Dialog.ShowYESNO(body, yesAction, noAction);
        return true;
    }

    public override bool ShowSystemMessageOK(string body, Action? action)
    {
        if (Dialog == null || !Application.CanDraw) return false;
        Dialog.ShowOK(body, action);
        return true;
    }

    public override bool IsOnlineAllowed => HasLobbies;
    public override TryOnlineResult TryToGoOnline(bool showMessage) => IsOnlineAllowed ? TryOnlineResult.PASS : TryOnlineResult.FAIL;
    public override TryOnlineResult TryToGoOnline(int controller, bool showMessage) => TryToGoOnline(showMessage);
    public override void UpdateOnlinePermistion(int controller) =>
        AddToNextUpdate(() => PlatformEvents.OnlineCheckComplete(controller, TryToGoOnline(controller, showMessage: false)));

    // Saves before the base class unregisters this manager, because the preferences are stored through the running one.
    public override void Shutdown()
    {
        if (Instance == this && Storage is not null)
        {
            SafeCall.Run(null, KZ.Data.PrefManager.SaveData);
            Storage.Close();
        }
        base.Shutdown();
    }

    protected override void OnAttached()
    {
        base.OnAttached();
        if (_InitializedPlatformAPI)
        {
            Debug.LogError("[CorePlatform] We're trying to initialise the 'None' platform when a platform has already been initialised... "
                + "we shouldnt be doing this!");
            return;
        }
        if (Instance == this && !Initialized)
        {
            Storage = new BaseStorage(this);
            Dialog = CorePlatform.Utils.Random.CreateGameBasedUI(GameObject);
            Utils = GameObject.Add<NoneUtils>();
            Initialized = _InitializedPlatformAPI = true;
        }
        if (!Initialized) Debug.LogError("[NonePlatform] Initialize() failed");
    }
}
