namespace KZ.Input;

/// <summary>Decides which player a device belongs to.</summary>
public interface IControllerAssigner
{
    /// <summary>Pairs the devices that are there at the start; the manager waits for its end.</summary>
    IEnumerator<Wait> StartupAssignment(EngineInputSystemManager manager);

    /// <summary>Pairs one device; says whether it was taken.</summary>
    bool AssignController(EngineInputSystemManager? manager, InputDevice? device);

    /// <summary>Exchanges the devices of two users.</summary>
    bool SwitchDevices(EngineInputSystemManager? manager, int from, int target);
}
