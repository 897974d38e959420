/// <summary>Trigger of a hinged door: unlocks the hinge while something is inside, and locks it once the door has swung back.</summary>
public sealed class OnTriggerStayUnlockRotation : Component
{
    /// <summary>Limits of the unlocked hinge, in degrees.</summary>
    public float MinRotation, MaxRotation;
    public bool StartLocked = true;
    public HingeJoint? TargetJoint;

    /// <summary>Seconds to wait before locking, after anything has entered or left.</summary>
    public float _waitOpenTime = 0.5f;
    public bool doorUnlocked;

    float targetStartRotation;
    int hasTriggered;
    Routine? _closeCheck;

    HingeLimits targetLimits => hasTriggered > 0 ? new(MinRotation, MaxRotation) : default;

    protected override void OnStarted()
    {
        if (TargetJoint == null) return;

        targetStartRotation = TargetJoint.Transform.LocalEulerAngles.Y;
        if (StartLocked) TargetJoint.Limits = default;
    }

    protected override void OnTriggerEntered(Collider other)
    {
        doorUnlocked = ++hasTriggered > 0;
        if (TargetJoint == null) return;

        TargetJoint.Limits = targetLimits;
        CheckAgain();
    }

    protected override void OnTriggerExited(Collider other)
    {
        hasTriggered--;
        CheckAgain();
    }

    void CheckAgain()
    {
        Stop(_closeCheck);
        _closeCheck = GameObject.Active ? Run(Relock()) : null;
    }

    IEnumerator<Wait> Relock()
    {
        yield return _waitOpenTime;
        while (TargetJoint != null && MathF.Abs(MathF.IEEERemainder(TargetJoint.Transform.LocalEulerAngles.Y - targetStartRotation, 360)) >= 1)
            yield return Wait.NextFrame;
        TargetJoint.Live()?.Limits = targetLimits;
    }
}
