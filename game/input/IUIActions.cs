namespace KZ.Input;

/// <summary>Callbacks for the <see cref="UIActions"/>: each action calls its own when it is started, performed and canceled.</summary>
public interface IUIActions
{
    void OnNavigate(ActionContext context);
    void OnSubmit(ActionContext context);
    void OnCancel(ActionContext context);
    void OnPoint(ActionContext context);
    void OnClick(ActionContext context);
    void OnScrollWheel(ActionContext context);
    void OnMiddleClick(ActionContext context);
    void OnRightClick(ActionContext context);
    void OnTrackedDevicePosition(ActionContext context);
    void OnTrackedDeviceOrientation(ActionContext context);
    void OnColourChangeUp(ActionContext context);
    void OnColourChangeDown(ActionContext context);
    void OnRotateBruiser(ActionContext context);
    void OnCostume_Reset(ActionContext context);
    void OnCostume_Tint(ActionContext context);
    void OnMain_User_Change(ActionContext context);
    void OnShowPlayerNames(ActionContext context);
    void OnSystemButton(ActionContext context);
    void OnSystemMessengerGamepadA(ActionContext context);
    void OnSystemMessengerGamepadB(ActionContext context);
    void OnSystemMessengerKeyboardA(ActionContext context);
    void OnSystemMessengerKeyboardB(ActionContext context);
    void OnSystemMessengerSwitchA(ActionContext context);
    void OnSystemMessengerSwitchB(ActionContext context);
    void OnDebugGUIColor(ActionContext context);
    void OnSwitch_ChangeControllers(ActionContext context);
    void OnMenu_Lobby_Kick(ActionContext context);
    void OnToggle_Public_Private(ActionContext context);
    void OnInvite_Friend(ActionContext context);
    void OnPlatform_ShowInfo(ActionContext context);
    void OnPS4_SafeArea(ActionContext context);
    void OnSwitchCostume_Reset(ActionContext context);
    void OnSwitchCostume_Tint(ActionContext context);
}
