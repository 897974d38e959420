using System.Globalization;
using System.Text.Json;
using KZ.Config;
using KZ.Core;
using KZ.Data;
using LV.CorePlatform;

namespace KZ.Input;

/// <summary>Stores what players choose for their controls in "Input.txt": own bindings, rumble, and the picture of the controls.</summary>
public sealed class InputUserDataStorage : Component
{
    public const string kInputFilename = "Input.txt", VibrationKey = @"Input\use vibration", MapLayoutKey = @"Input\map layout";

    const string InputVersionKey = "InputVersion";

    /// <summary>The stored values. The settings pages write rumble and picture straight into them.</summary>
    public readonly KeyValueFileIO inputData = new();

    /// <summary>The prefix of the version's key and of every binding's key.</summary>
    public string playerPrefsBaseKey = @"Input\";

    string? lastRead;

    /// <summary>The storage of the global object, or null.</summary>
    public static InputUserDataStorage? Current => Global.HasInstance ? Global.Instance.InputStorage.Live() : null;

    static EngineInputSystemManager? Manager => EngineInputSystemManager.HasInstance ? EngineInputSystemManager.Instance : null;
    static int UserCount => Manager.Live()?.GetNumUsers() ?? 0;

    string VersionKey => GetBasePlayerPrefsKey() + InputVersionKey;

    /// <summary>Reads the file and applies it. Bindings that were made for another version of the controls are dropped.</summary>
    public void LoadPref()
    {
        // The platform raises this event for every file that it loads.
        if (BasePlatformManager.Instance.Live() is { } platform && platform.Load(kInputFilename, out string? text) > 0 && text != lastRead
            && !inputData.InitialiseWithFile(lastRead = text)) platform.KeepBroken(kInputFilename);
        if (KZConfigResourceLoader.ConfigData.Live() is not { } config) return;
        if (inputData.GetValueAsInt(VersionKey, 0) != config.InputVersion)
        {
            // A first start has no bindings to drop, and must not write a file.
            ResetAllInputs(save: inputData.Keys.Any(IsBindingKey));
            Store(VersionKey, config.InputVersion);
        }
        ReadInputPlayerPrefs();
        UpdateVibration(feedback: false);
        UpdateMapLayout();
    }

    public string GetBasePlayerPrefsKey() => playerPrefsBaseKey + @"\";

    /// <summary>
    /// The key under which a user's bindings are stored: the layout of the first device, and its number among all devices of that layout.
    /// Null without a device.
    /// </summary>
    public string? GetInputUserBindingsPlayerPrefsKey(InputUser user) => user.Devices is [{ Layout: var layout }, ..]
        ? $@"{playerPrefsBaseKey}\{layout}\{Manager!.GetUserDeviceTypeIndex(user, layout)}"
        : null;

    /// <summary>Applies the bindings that are stored for a user's device, if there are any. Invalid ones are logged and dropped.</summary>
    public void LoadBinding(InputUser user)
    {
        if (GetInputUserBindingsPlayerPrefsKey(user) is not { } key || inputData.GetValueAsString(key) is not { } overrides) return;
        try
        {
            user.Actions?.LoadOverrides(overrides);
        }
        catch (Exception error) when (error is JsonException or ArgumentException or InvalidOperationException)
        {
            LogLV.LogFormatE("[INPUT] LoadBinding@ Exception | Message: {0} | Site: {1}", error.Message, error.TargetSite);
            inputData.Remove(key);
        }
    }

    public void ReadInputPlayerPrefs()
    {
        for (var i = 0; i < UserCount; i++) LoadBinding(Manager!.GetUser(i));
    }

    /// <summary>Stores the bindings of a user; a user without a device is skipped.</summary>
    public void SaveBindings(InputUser user, bool saveNow)
    {
        if (GetInputUserBindingsPlayerPrefsKey(user) is not { } key || user.Actions is not { } actions) return;
        inputData.AddElement(key, actions.SaveOverrides());
        if (saveNow) SaveInputData();
    }

    public void SaveBindings(int userIndex, bool saveNow)
    {
        if (Manager != null && Manager.TryGetUser(userIndex, out var user)) SaveBindings(user, saveNow);
    }

    public void SaveAllBindings(bool saveNow)
    {
        for (var i = 0; i < UserCount; i++) SaveBindings(i, saveNow: false);
        if (saveNow) SaveInputData();
    }

    public void SaveAll(bool saveNow)
    {
        SaveAllBindings(saveNow);
        SaveInputData();
    }

    public void ResetPlayer(int playerID) => Manager.Live()?.ResetUser(playerID);

    /// <summary>Removes everybody's own bindings, also those stored for gamepads that are not connected.</summary>
    public void ResetAllInputs(bool save)
    {
        for (var i = 0; i < UserCount; i++) ResetPlayer(i);
        foreach (var key in inputData.Keys.Where(IsBindingKey).ToArray()) inputData.Remove(key);
        if (save) SaveAllBindings(saveNow: true);
    }

    /// <param name="feedback">Lets every gamepad rumble briefly if rumble is on.</param>
    public void UpdateVibration(bool feedback) =>
        Manager.Live()?.SetVibrationEnabled(inputData.GetValueAsInt(VibrationKey, 1) == 1, feedback);

    public void UpdateMapLayout() => Manager.Live()?.SetMapLayout(Math.Max(inputData.GetValueAsInt(MapLayoutKey, 0), 0));

    /// <summary>Hands the values to the platform, which writes them with its next save.</summary>
    public void PrepSaveInputData() => BasePlatformManager.Instance.Live()?.Save(kInputFilename, inputData.GetAllDataAsString());

    public void SaveInputData()
    {
        PrepSaveInputData();
        BasePlatformManager.Instance.Live()?.SendSavedData();
    }

    public void OnControllerConnected(ref InputDevice device, int userIndex)
    {
        if (Manager != null && Manager.TryGetUser(userIndex, out var user)) LoadBinding(user);
    }

    public void OnNewControllerUser(InputUser user) => LoadBinding(user);

    /// <summary>Sets a stored number. This neither applies nor saves it.</summary>
    public void Store(string key, int value) => inputData.AddElement(key, value.ToString(CultureInfo.InvariantCulture));

    protected override void OnCreated()
    {
        PlatformEvents.OnLoadLocalCompleteEvent += LoadPref;
        if (PrefManager.Initialised) LoadPref();
    }

    protected override void OnStarted()
    {
        if (Manager == null) return;
        Manager.OnControllerReconnectedDelegate += OnControllerConnected;
        Manager.OnNewUserDelegate += OnNewControllerUser;
        Manager.OnFirstDevicePaired += TakeOverUser;
    }

    protected override void OnDestroyed()
    {
        PlatformEvents.OnLoadLocalCompleteEvent -= LoadPref;
        if (Manager == null) return;
        Manager.OnControllerReconnectedDelegate -= OnControllerConnected;
        Manager.OnNewUserDelegate -= OnNewControllerUser;
        Manager.OnFirstDevicePaired -= TakeOverUser;
    }

    bool IsBindingKey(string key) => key.StartsWith(GetBasePlayerPrefsKey(), StringComparison.Ordinal) && key != VersionKey;

    // Bindings belong to a device: a new one must not inherit those of the device before it.
    void TakeOverUser(InputUser user)
    {
        user.Actions?.RemoveOverrides();
        LoadBinding(user);
    }
}
