using KZ.Gamemodes;
using KZ.Networking.Utils;
using Wire;

/// <summary>On the trigger round a cabin door: in one game mode the latch is open while anything is in it.</summary>
public sealed class TrawlerDoors : Component
{
    public GameModeEnum validGameMode = GameModeEnum.Waves;

    /// <summary>The door's leaf, for stages and tools.</summary>
    public Body? target;

    /// <summary>The latch.</summary>
    public ConfigurableJoint joint = null!;

    public bool doorOpen, isActive;

    /// <summary>The number of colliders inside.</summary>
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
