using KZ.Gamemodes;
using KZ.Networking.Utils;
using Wire;

/// <summary>Trigger of a door: pushes a leaf open while anything is inside, and shut otherwise. Runs on the server.</summary>
/// <remarks>Counts all colliders, so the trigger must ignore the door's own leaves.</remarks>
public sealed class OnTriggerStayApplyForce : Component
{
    public enum ForceType { Linear, Torque }

    /// <summary>Names of parents under which the leaf stays movable in game modes without the door's mechanism.</summary>
    public const string SlidingDoor = "Door (DoubleSliding)", ShutterDoor = "Shutter Door";

    /// <summary>Change of velocity or of spin in each physics step.</summary>
    public Vector3 openForce, closeForce;

    public ForceType forceType;
    public GameModeEnum validGameMode = GameModeEnum.Waves;
    public Body? target;

    /// <summary>Seconds for which the door stays open after the trigger has emptied.</summary>
    public float _waitOpenTime = 0.5f;

    bool doorOpen, isActive;
    int hasTriggered;
    double _closeCheck, _kzForzarHasta;

    public bool KZAbierta => doorOpen || Clock.Now < _kzForzarHasta;
    public Body? KZHoja => target;

    /// <summary>Keeps the door open for at least this many seconds.</summary>
    public void KZForzarAbrir(float seconds) => _kzForzarHasta = Math.Max(_kzForzarHasta, Clock.Now + seconds);

    protected override void OnStarted()
    {
        Enabled = NetworkServer.active;
        isActive = Enabled && (KZNetUtils.GetCurrentMode() & ~validGameMode) == 0;
        if (target != null && Transform.Parent.Live() is { Name: not (SlidingDoor or ShutterDoor) }) target.Kinematic = !isActive;
    }

    protected override void OnStep()
    {
        if (doorOpen && Clock.Now >= _closeCheck) doorOpen = hasTriggered > 0;
        if (target == null) return;
        var push = KZAbierta ? openForce : closeForce;
        if (forceType == ForceType.Linear) target.Push(push, PushKind.Velocity);
        else target.Twist(push, PushKind.Velocity);
    }

    protected override void OnTriggerEntered(Collider other)
    {
        if (isActive) doorOpen = Count(1);
    }

    protected override void OnTriggerExited(Collider other)
    {
        if (isActive) Count(-1);
    }

    bool Count(int change)
    {
        _closeCheck = Clock.Now + _waitOpenTime;
        return (hasTriggered += change) > 0;
    }
}
