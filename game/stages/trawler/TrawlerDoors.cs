using KZ.Gamemodes;
using KZ.Networking.Utils;
using Wire;

/// <summary>Trigger of a cabin door, which unlatches the door while anything is inside. Works in one game mode only.</summary>
public sealed class TrawlerDoors : Component
{
    public GameModeEnum validGameMode = GameModeEnum.Waves;

    /// <summary>The door itself, for stages and tools.</summary>
    public Body? target;

    /// <summary>Joint that serves as the latch.</summary>
    public ConfigurableJoint joint = null!;

    public bool doorOpen, isActive;

    /// <summary>Number of colliders inside the trigger.</summary>
    public int hasTriggered;

    public float _waitOpenTime = 0.5f;

    Wait _waitTime;
    Routine? _closeCheck;

    public void StartCloseCheck()
    {
        Stop(_closeCheck);
        _closeCheck = Run(CloseDoor());
    }

    protected override void OnStarted()
    {
        _waitTime = _waitOpenTime;
        Enabled = NetworkServer.active;
        isActive = Enabled && KZNetUtils.GetCurrentMode() == validGameMode;
    }

    protected override void OnStep() => joint.MoveX = joint.MoveY = joint.MoveZ = doorOpen ? JointMotion.Free : JointMotion.Locked;

    protected override void OnTriggerEntered(Collider other)
    {
        if (!isActive) return;
        doorOpen = ++hasTriggered > 0;
        StartCloseCheck();
    }

    protected override void OnTriggerExited(Collider other)
    {
        if (!isActive) return;
        hasTriggered--;
        if (GameObject.Active) StartCloseCheck();
    }

    IEnumerator<Wait> CloseDoor()
    {
        yield return _waitTime;
        doorOpen = hasTriggered > 0;
    }
}
