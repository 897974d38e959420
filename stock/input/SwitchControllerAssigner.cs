namespace KZ.Input;

/// <summary>For a console whose system seats the players itself: it pairs nothing and swaps nothing.</summary>
public sealed class SwitchControllerAssigner : IControllerAssigner
{
    public IEnumerator<Wait> StartupAssignment(EngineInputSystemManager manager)
    {
        yield break;
    }

    public bool AssignController(EngineInputSystemManager? manager, InputDevice? device) => false;
    public bool SwitchDevices(EngineInputSystemManager? manager, int from, int target) => false;
}
