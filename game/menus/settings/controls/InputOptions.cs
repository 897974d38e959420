/*
 * Passes rumble and map choices to the input storage as soon as they are made, and keeps the old
 * values beside them for rejecting. Widget events go through SetVibration and SetMap, which record
 * the value, store it and make the input system take it up. Applying therefore needs just a new
 * snapshot and a save. The resets of bindings stand apart: they go straight to the storage, and
 * HaveSettingsChanged doesn't report them.
 */
using KZ.Input;

namespace KZ.UI.Utils.Settings;

/// <summary>The settings page for controls: rumble, the picture of the controls, and resets of the bindings.</summary>
public sealed class InputOptions : OptionsMenu
{
    public BoolOptionHandler? vibrationOpt;
    public IntOptionHandler? mapOpt;
    public Button? vibrationButton;

    /// <summary>The list of bindings, which is refreshed after a reset.</summary>
    public RebindScreen? _rebindScreen;

    public InputMapHandler? _mapImage;
    public LocalizedInputMapHandeler? _LocalizedMapImage;

    /// <summary>
    /// The temp fields hold the old values, the others the current ones. isStartComplete is false
    /// while the page is being filled.
    /// </summary>
    bool isStartComplete, vibrationVal, tempVibration;
    int controllerMapVal, tempControllerMap;

    static InputUserDataStorage? Storage => InputUserDataStorage.Current;

    /// <summary>
    /// Filling the page raises this event too, and then no feedback is wanted.
    /// </summary>
    public void ControllerVibrationChanged(bool value) => SetVibration(value, feedback: isStartComplete);

    public void ControllerMapChanged()
    {
        if (mapOpt != null) SetMap(mapOpt.GetValue());
    }

    public void ResetAllInputs(bool save)
    {
        Storage.Live()?.ResetAllInputs(save);
        Storage.Live()?.ReadInputPlayerPrefs();
    }

    /// <summary>Resets the bindings of the player whose list is open.</summary>
    public void ResetPlayerInput() => ResetPlayerInputs(_rebindScreen.Live()?.PlayerID ?? -1, save: true);

    /// <summary>
    /// If no user is found for the player, no bindings are reset, but the list is still rebuilt and
    /// the input data saved if asked.
    /// </summary>
    public void ResetPlayerInputs(int player, bool save)
    {
        if (Storage == null) return;
        if (EngineInputSystemManager.Instance.TryGetUser(player, out var user))
        {
            Storage.ResetPlayer(player);
            // Writing is put off to SaveInputData below, so a caller that passes false for save
            // can do it later.
            Storage.SaveBindings(user, saveNow: false);
        }
        _rebindScreen.Live()?.RegenList();
        if (save) Storage.SaveInputData();
    }

    public override void SetupSettings()
    {
        if (!EngineInputSystemManager.HasInstance) return;
        isStartComplete = false;
        vibrationVal = tempVibration = EngineInputSystemManager.Instance.GetVibrationEnabled();
        var map = EngineInputSystemManager.Instance.GetMapLayout();
        // A stored map beyond the widget's range falls back to 0: with a maximum of 2, map 3
        // becomes 0. Without a widget, the map is kept as it is.
        controllerMapVal = tempControllerMap = mapOpt != null && map > mapOpt.maximumValue ? 0 : map;
        _mapImage.Live()?.LoadMap(controllerMapVal);
        vibrationOpt.Live()?.Initialise(vibrationVal);
        mapOpt.Live()?.Initialise(controllerMapVal);
        isStartComplete = true;
    }

    public override void ApplySettings()
    {
        (tempVibration, tempControllerMap) = (vibrationVal, controllerMapVal);
        Storage.Live()?.SaveInputData();
    }

    public override void RejectSettings()
    {
        // The values are restored directly rather than through the widgets, so this also works
        // when a widget is missing.
        SetVibration(tempVibration, feedback: false);
        SetMap(tempControllerMap);
        vibrationOpt.Live()?.Initialise(tempVibration);
        mapOpt.Live()?.SetValue(tempControllerMap);
    }

    public override bool HaveSettingsChanged() => vibrationVal != tempVibration || controllerMapVal != tempControllerMap;

    void SetVibration(bool on, bool feedback)
    {
        vibrationVal = on;
        // Stored before UpdateVibration, which isn't given the new value. SetMap keeps the same
        // order.
        Storage.Live()?.Store(InputUserDataStorage.VibrationKey, on ? 1 : 0);
        Storage.Live()?.UpdateVibration(feedback);
    }

    void SetMap(int index)
    {
        controllerMapVal = index;
        Storage.Live()?.Store(InputUserDataStorage.MapLayoutKey, index);
        Storage.Live()?.UpdateMapLayout();
        _mapImage.Live()?.LoadMap(index);
    }
}
