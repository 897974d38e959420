/*
 * Gives typed access to the actions of one player's "UI" map and pairs them with the methods of an
 * IUIActions. KerfuffleZooInputControls passes in the map that it finds by name, and each property
 * keeps the action that was looked up in it. Callbacks reads those properties, so it relies on the
 * lookups made at construction and does no search of its own.
 */
namespace KZ.Input;

/// <summary>The actions of menus, the costume editor and the pointer.</summary>
public sealed class UIActions(ActionMap map) : ActionsView<IUIActions>(map)
{
    /// <summary>
    /// Property initialisers run before the base constructor, so these lookups can use the map
    /// parameter but nothing that ActionsView sets up. The string is what selects the action; the
    /// compiler does not compare it with the property's name.
    /// </summary>
    public InputAction Navigate { get; } = map.Get("Navigate");
    public InputAction Submit { get; } = map.Get("Submit");
    public InputAction Cancel { get; } = map.Get("Cancel");
    public InputAction Point { get; } = map.Get("Point");
    public InputAction Click { get; } = map.Get("Click");
    public InputAction ScrollWheel { get; } = map.Get("ScrollWheel");
    public InputAction MiddleClick { get; } = map.Get("MiddleClick");
    public InputAction RightClick { get; } = map.Get("RightClick");
    public InputAction TrackedDevicePosition { get; } = map.Get("TrackedDevicePosition");
    public InputAction TrackedDeviceOrientation { get; } = map.Get("TrackedDeviceOrientation");
    public InputAction ColourChangeUp { get; } = map.Get("ColourChangeUp");
    public InputAction ColourChangeDown { get; } = map.Get("ColourChangeDown");
    public InputAction RotateBruiser { get; } = map.Get("RotateBruiser");
    public InputAction Costume_Reset { get; } = map.Get("Costume_Reset");
    public InputAction Costume_Tint { get; } = map.Get("Costume_Tint");
    public InputAction Main_User_Change { get; } = map.Get("Main_User_Change");
    public InputAction ShowPlayerNames { get; } = map.Get("ShowPlayerNames");
    public InputAction SystemButton { get; } = map.Get("SystemButton");
    /// <summary>
    /// The six messenger actions are looked up and handled separately; nothing here chooses among
    /// them by device.
    /// </summary>
    public InputAction SystemMessengerGamepadA { get; } = map.Get("SystemMessengerGamepadA");
    public InputAction SystemMessengerGamepadB { get; } = map.Get("SystemMessengerGamepadB");
    public InputAction SystemMessengerKeyboardA { get; } = map.Get("SystemMessengerKeyboardA");
    public InputAction SystemMessengerKeyboardB { get; } = map.Get("SystemMessengerKeyboardB");
    public InputAction SystemMessengerSwitchA { get; } = map.Get("SystemMessengerSwitchA");
    public InputAction SystemMessengerSwitchB { get; } = map.Get("SystemMessengerSwitchB");
    public InputAction DebugGUIColor { get; } = map.Get("DebugGUIColor");
    public InputAction Switch_ChangeControllers { get; } = map.Get("Switch_ChangeControllers");
    public InputAction Menu_Lobby_Kick { get; } = map.Get("Menu_Lobby_Kick");
    public InputAction Toggle_Public_Private { get; } = map.Get("Toggle_Public_Private");
    public InputAction Invite_Friend { get; } = map.Get("Invite_Friend");
    public InputAction Platform_ShowInfo { get; } = map.Get("Platform_ShowInfo");
    public InputAction PS4_SafeArea { get; } = map.Get("PS4_SafeArea");
    /// <summary>
    /// Independent of Costume_Reset and Costume_Tint: this pair has its own names and handlers, so
    /// a change to one pair does not reach the other.
    /// </summary>
    public InputAction SwitchCostume_Reset { get; } = map.Get("SwitchCostume_Reset");
    public InputAction SwitchCostume_Tint { get; } = map.Get("SwitchCostume_Tint");

    /// <summary>
    /// The tuple alone links an action to its handler: (Submit, to.OnSubmit) would still compile
    /// with OnCancel in second place, as the handlers share one signature. The order of the pairs
    /// need not match that of the properties. A new action needs a name in the map, a property, a
    /// method in IUIActions and a pair here.
    /// </summary>
    protected override (InputAction, Action<ActionContext>)[] Callbacks(IUIActions to) =>
    [
        (Navigate, to.OnNavigate), (Submit, to.OnSubmit), (Cancel, to.OnCancel), (Point, to.OnPoint), (Click, to.OnClick),
        (ScrollWheel, to.OnScrollWheel), (MiddleClick, to.OnMiddleClick), (RightClick, to.OnRightClick),
        (TrackedDevicePosition, to.OnTrackedDevicePosition), (TrackedDeviceOrientation, to.OnTrackedDeviceOrientation),
        (ColourChangeUp, to.OnColourChangeUp), (ColourChangeDown, to.OnColourChangeDown), (RotateBruiser, to.OnRotateBruiser),
        (Costume_Reset, to.OnCostume_Reset), (Costume_Tint, to.OnCostume_Tint), (Main_User_Change, to.OnMain_User_Change),
        (ShowPlayerNames, to.OnShowPlayerNames), (SystemButton, to.OnSystemButton),
        (SystemMessengerGamepadA, to.OnSystemMessengerGamepadA), (SystemMessengerGamepadB, to.OnSystemMessengerGamepadB),
        (SystemMessengerKeyboardA, to.OnSystemMessengerKeyboardA), (SystemMessengerKeyboardB, to.OnSystemMessengerKeyboardB),
        (SystemMessengerSwitchA, to.OnSystemMessengerSwitchA), (SystemMessengerSwitchB, to.OnSystemMessengerSwitchB),
        (DebugGUIColor, to.OnDebugGUIColor), (Switch_ChangeControllers, to.OnSwitch_ChangeControllers),
        (Menu_Lobby_Kick, to.OnMenu_Lobby_Kick), (Toggle_Public_Private, to.OnToggle_Public_Private),
        (Invite_Friend, to.OnInvite_Friend), (Platform_ShowInfo, to.OnPlatform_ShowInfo), (PS4_SafeArea, to.OnPS4_SafeArea),
        (SwitchCostume_Reset, to.OnSwitchCostume_Reset), (SwitchCostume_Tint, to.OnSwitchCostume_Tint),
    ];
}
