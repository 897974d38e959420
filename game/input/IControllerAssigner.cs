namespace KZ.Input;

/// <summary>Decides which player a device belongs to.</summary>
public interface IControllerAssigner
{
    /// <summary>Pairs the devices that are connected at the start. Input begins when the routine has ended.</summary>
    IEnumerator<Wait> StartupAssignment(EngineInputSystemManager manager);

    /// <summary>Pairs one device; false when it stays without a player.</summary>
    bool AssignController(EngineInputSystemManager? manager, InputDevice? device);

    /// <summary>Swaps the devices of two users.</summary>
    bool SwitchDevices(EngineInputSystemManager? manager, int from, int target);
}
