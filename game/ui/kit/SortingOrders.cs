/*
 * Fixes which canvas covers which: the larger number lies in front, so a new layer needs a value
 * between its two neighbours. While edited, the touch controls rise from 200 to 999, just between
 * their backdrop at 998 and the editor at 1000.
 */
namespace KZ.UI;

/// <summary>The sorting orders of the game's canvases, from back to front.</summary>
public static class SortingOrders
{
    public const int Hud = 10;
    public const int Menus = 50;
    public const int Pause = 100;
    public const int TouchControls = 200;
    public const int SummonMenu = 300;
    public const int Rooms = 500;
    public const int LoadingScreen = 550;
    public const int Dialogs = 600;
    public const int SystemDialogs = 650;
    public const int Prompts = 700;
    public const int SaveIcon = 750;
    public const int TouchEditorBackdrop = 998;
    public const int TouchControlsWhileEdited = 999;
    public const int TouchEditor = 1000;
    public const int GraphicsPanel = 1050;
    public const int CameraEditor = 1060;
    public const int FrameCounter = 1100;
    public const int ControllerWindow = 4000;
    public const int StartNotice = 5000;
    public const int MouseFingers = 6000;
}
