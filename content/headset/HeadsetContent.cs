using KZ.Content.Interface;
using KZ.Core;
using KZ.UI;
using KZ.Utils;
using KZ.View;
using KZ.View.UI;

namespace KZ.Content;

/// <summary>
/// Registers what only a headset needs: a camera for the interface, the monitoring of its devices, and the picture of the controls.
/// </summary>
static class HeadsetContent
{
    /// <summary>The distance in metres from the eye at which the view controller puts things that follow it.</summary>
    const float OverlayDistance = 1.6f;

    public static void Register()
    {
        if (!VRUtils.IsVR) return;
        foreach (var path in (string[])[KZCamera.FadePath, KZCamera.GuiPath])
            BuiltIn.Register(path, () => new Template(path, () => new GameObject(path)));
        GlobalObject.AddChild("Headset", static node =>
        {
            node.Add<KZCamera>();
            InterfaceEye.Build(node.Transform);
            Alert(node);
            ControlOverlay(node.Transform);
        });
    }

    static void Alert(GameObject node)
    {
        var canvas = RectArea.Create("Alert", node.Transform);
        canvas.Size = new Vector2(1920, 1080);
        canvas.LocalScale = new Vector3(5 * HeadsetPanel.UnitAtOneMetre);
        canvas.GameObject.Layer = PeripheralHandler.Layer;
        PausePages.Picture(canvas, Modals.UnpluggedKey, new Vector2(460)).Area!.AnchoredPosition = new Vector2(0, 170);
        var text = MenuKit.Label(canvas, "", HouseStyle.TitleSize, Align.Top).Fitted();
        text.Area!.Stretch(250, 120, 250, 640);

        // A player without a gamepad uses the keyboard, so a missing gamepad is no alert.
        var monitor = node.Add<PeripheralMonitoring>(static monitor => monitor.useFakeContPresent = InputDevices.Gamepads.Count == 0);
        node.Add<PeripheralHandler>(alert =>
        {
            alert._monitor = monitor;
            alert.AlertUIRef = text;
            alert.AlertBackgroundColour = HouseStyle.Well;
            alert._uiRoot = canvas.GameObject.Add<Canvas>(static canvas => canvas.Mode = CanvasMode.World);
        });
    }

    static void ControlOverlay(Transform node)
    {
        var canvas = MenuKit.Canvas("Control overlay", SortingOrders.Pause, node);
        canvas.GameObject.Layer = VRUtils.PanelLayer;
        HeadsetPanel.Scale(canvas, OverlayDistance);
        canvas.GameObject.Add<UIController>();
        var picture = PausePages.Controls(canvas);
        picture.GameObject.SetActive(false);
        var dismiss = MenuKit.Button(picture.Area!, "OK", () => { });
        dismiss.Area!.Pin(new Vector2(0.5f, 0), new Vector2(0.5f, 1), new Vector2(0, -20), new Vector2(360, 90));
        node.GameObject.Add<ControlOverlayController>(overlay => (overlay.ControlOverlayRef, overlay.ControlOverlayDismiss) = (picture, dismiss));
    }
}
