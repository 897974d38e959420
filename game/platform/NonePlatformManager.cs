using LV.CorePlatform.Base.Client.Part;
using LV.CorePlatform.Utils;

namespace LV.CorePlatform.None.Client;

/// <summary>The platform manager of a machine without an online platform: one user, files in a folder, the game's own dialogs.</summary>
public class NonePlatformManager : BasePlatformManager
{
    bool _guiActive;

    /// <summary>The store of saved files.</summary>
    public BaseStorage Storage { get; private set; } = null!;

    /// <summary>Shows the dialogs.</summary>
    public PlatformSystemMessenger Dialog { get; private set; } = null!;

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
    public override bool GUIActive => _guiActive;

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

    public override bool IsOnlineAllowed => false;
    public override TryOnlineResult TryToGoOnline(bool showMessage) => TryOnlineResult.FAIL;
    public override TryOnlineResult TryToGoOnline(int controller, bool showMessage) => TryOnlineResult.FAIL;
    public override void UpdateOnlinePermistion(int controller) =>
        AddToNextUpdate(() => PlatformEvents.OnlineCheckComplete(controller, TryOnlineResult.FAIL));

    protected override void OnAttached()
    {
        base.OnAttached();
        if (Instance != this) return;
        Storage = new BaseStorage(this);
        Dialog = Utils.Random.CreateGameBasedUI(GameObject)!;
        PlatformSystemMessenger.OnMessageChange += OnMessageChange;
        Initialized = true;
    }

    protected override void OnDestroyed()
    {
        if (Instance == this)
        {
            PlatformSystemMessenger.OnMessageChange -= OnMessageChange;
            Guard.Run(null, KZ.Data.PrefManager.SaveData);
            Storage.Close();
        }
        base.OnDestroyed();
    }

    void OnMessageChange(bool showing)
    {
        var covered = showing || (Dialog != null && Dialog.ShowingMessage);
        if (covered == _guiActive) return;
        _guiActive = covered;
        PlatformEvents.PlatformGamePause(covered);
    }
}
