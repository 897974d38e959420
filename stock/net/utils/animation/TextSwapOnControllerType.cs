namespace Skein.Utils.Animation;

/// <summary>Shows one text if a controller is connected, and another for keyboard and mouse.</summary>
public sealed class TextSwapOnControllerType : Component
{
    public string xBoxControllerText = "", keyboardMouseText = "";
    public Label? textMesh;

    protected override void OnStarted()
    {
        if (textMesh != null)
            textMesh.Text = InputDevices.All.Any(static device => device is Gamepad) ? xBoxControllerText : keyboardMouseText;
    }
}
