using KZ.Input;
using KZ.MobileControls;

namespace KZ.Movil;

/// <summary>
/// Pairs devices with players on phones: touch screen, virtual gamepad, keyboard and mouse all belong to the first player.
/// </summary>
public sealed class KZAsignadorMovil : IControllerAssigner
{
    /// <summary>Whether a device is the virtual gamepad of the touch controls, or another one that code has created.</summary>
    public static bool EsMandoVirtual(InputDevice? device) => device is Gamepad pad
        && (pad == VirtualGamepadFeed.Device || pad.Name.StartsWith(VirtualGamepadFeed.DeviceName, StringComparison.Ordinal)
            || pad.Description is { Interface: "", Product: "" });

    public IEnumerator<Wait> StartupAssignment(EngineInputSystemManager manager) => GeneralControllerAssigner.AssignPresent(this, manager);

    public bool AssignController(EngineInputSystemManager? manager, InputDevice? device)
    {
        if (device is null || manager == null) return false;
        if (KZVentanaMandos.EsMandoFisico(device)) return KZVentanaMandos.Pedir(manager, device);
        if (device is Touchscreen or Keyboard or Mouse || EsMandoVirtual(device)) manager.AddDevice(device, 0, false);
        else if (device is Gamepad or Joystick) manager.AddDevice(device, manager.FirstInputlessUser(false), false);
        else return false;
        return true;
    }

    public bool SwitchDevices(EngineInputSystemManager? manager, int from, int target) =>
        GeneralControllerAssigner.DefaultSwitchDevices(manager, from, target);
}
