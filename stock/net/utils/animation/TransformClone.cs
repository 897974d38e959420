namespace Skein.Utils.Animation;

/// <summary>Copies position, rotation or scale of another transform after each frame.</summary>
public sealed class TransformClone : Component
{
    public Transform? targetTransform;
    public bool clonePosition, cloneRotation, cloneScale;

    /// <summary>Whether the position keeps its offset from the start.</summary>
    public bool includeInitialPositionOffset;

    Vector3 initialPositionOffset;

    protected override void OnStarted()
    {
        if (includeInitialPositionOffset && targetTransform != null) initialPositionOffset = Transform.Position - targetTransform.Position;
    }

    protected override void OnLateFrame()
    {
        if (targetTransform == null) return;
        if (clonePosition) Transform.Position = targetTransform.Position + initialPositionOffset;
        if (cloneRotation) Transform.Rotation = targetTransform.Rotation;
        if (cloneScale) Transform.LocalScale = targetTransform.LocalScale;
    }
}
