/// <summary>Scales its object up or down, and can rotate it. The direction flips in every frame in which Enter is held.</summary>
public sealed class TransitionTest : Component
{
    public float startScale, endScale = 100, scaleSpeed = 1;
    public bool toggle, rotate;

    /// <summary>In degrees for each frame.</summary>
    public float rotateSpeed = 1;

    public float currentScale;

    Transform thisTransform = null!;

    protected override void OnStarted() => thisTransform = Transform;

    protected override void OnFrame()
    {
        if (toggle ? currentScale < endScale : currentScale > startScale)
            currentScale = Math.Clamp(currentScale + (toggle ? scaleSpeed : -scaleSpeed) * Clock.Delta, startScale, endScale);
        thisTransform.LocalScale = new Vector3(currentScale);
        if (rotate) thisTransform.Rotation *= Maths.AxisAngle(Vector3.UnitZ, rotateSpeed);
        if (InputDevices.Keyboard is { } keys && keys[Key.Enter].Held) toggle = !toggle;
    }
}
