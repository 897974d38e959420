using Audio;
using Wire;

/// <summary>The boat's crane. Pushed aside, the left lever swings the crane, and the right one raises or lowers its arm.</summary>
public sealed class Trawler_Crain : Component
{
    public enum ArmAngle { low, medium, high, none }

    /// <summary>Range of the arm to each side, as the x of a quaternion whose w is 1.</summary>
    const float Travel = 0.4f;

    public Trawler_Mechanics? trawlerMechanics;
    public ConfigurableJoint crainArmJoint = null!;
    public Body crainAxle = null!, crainArm = null!, crainHook = null!;

    /// <summary>Cables, a metre long along their z axis, and stretched to reach <see cref="cableTarget"/>.</summary>
    public GameObject? upperCable, lowerCable;
    public Transform cableTarget = null!;

    public Transform leftJoystick = null!, leftJoystickOrigin = null!, rightJoystick = null!, rightJoystickOrigin = null!;
    public float leftJoystickAngle, rightJoystickAngle, armAngle;
    public float horizontalMoveSpeed = 10, verticalMoveSpeed = 0.1f, joystickTriggerAngle = 5;
    public GeneralAudioData? movementAudioData;
    public Joint? hookedObjectJoint;

    /// <summary>Free for stages and tools; the crane does not read them.</summary>
    public ArmAngle angle = ArmAngle.none, lastAngle = ArmAngle.none;
    public Vector3 upperCableOffset, lowerCableOffset;
    public Transform? crainTip;
    public float armAlignmentForce;
    public bool hasSunk, hasLostObject, _hasObject;
    public int _collidersFound;

    readonly Collider[] _hitColliders = new Collider[8];
    bool movedLastFrame;
    float triggerDelay;

    public void UpdateJoystick()
    {
        leftJoystickAngle = Maths.AngleBetween(leftJoystick.EulerAngles.Y, leftJoystickOrigin.EulerAngles.Y);
        rightJoystickAngle = Maths.AngleBetween(rightJoystick.EulerAngles.Y, rightJoystickOrigin.EulerAngles.Y);
        if (Pushed(leftJoystickAngle) is not 0 and var swing)
            (crainAxle.Spin, movedLastFrame) = (crainAxle.Spin with { Y = swing * horizontalMoveSpeed }, true);
        AimArm(armAngle + Pushed(rightJoystickAngle) * Clock.Step * verticalMoveSpeed);

        int Pushed(float degrees) => MathF.Abs(degrees) > joystickTriggerAngle ? -MathF.Sign(degrees) : 0;
    }

    public void UpdateCables()
    {
        foreach (var cable in (ReadOnlySpan<GameObject?>)[upperCable, lowerCable])
        {
            if (cable == null) continue;
            cable.Transform.LocalScale = new Vector3(1, 1, Vector3.Distance(cable.Transform.Position, cableTarget.Position));
            cable.Transform.LookAt(cableTarget.Position);
        }
    }

    /// <summary>Makes the load on the hook breakable, so that it can be torn off.</summary>
    public void DelayedWeaken()
    {
        if (hookedObjectJoint != null) hookedObjectJoint.BreakForce = hookedObjectJoint.BreakTorque = 18_000;
    }

    protected override void OnStarted()
    {
        if (!NetworkServer.active) return;
        var isLoaded = Physics.OverlapSphere(crainHook.Position - crainHook.Transform.Up * 0.6f, 0.1f, _hitColliders) > 0;
        AimArm(isLoaded ? Travel : Dice.Shared.Range(-Travel, Travel));
        upperCableOffset = upperCable.Live()?.Transform.Position ?? default;
    }

    protected override void OnStep()
    {
        if (!NetworkServer.active) return;
        crainAxle.Spin = crainAxle.Spin with { Y = movedLastFrame ? 0 : crainAxle.Spin.Y / 2 };
        movedLastFrame = false;
        UpdateJoystick();
    }

    protected override void OnFrame()
    {
        UpdateCables();
        if (triggerDelay <= 0 && crainArm.Spin.LengthSquared() is > 0.01f and var speed
            && movementAudioData.PlayAt(Transform, volume: speed / 2).Live() is { } clip) triggerDelay = clip.Length;
        triggerDelay = Math.Max(triggerDelay - Clock.Delta, 0);
    }

    void AimArm(float to)
    {
        armAngle = Math.Clamp(to, -Travel, Travel);
        crainArmJoint.TargetRotation = new Quaternion(armAngle, 0, 0, 1);
    }
}
