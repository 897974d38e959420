namespace Skein.StateSync.Routers;

/// <summary>Synchronises a pose with its rotation as a quaternion, for things that turn all the time: ten channels.</summary>
public class RotatingTransformSyncRouter() : PoseSyncRouter(rotationChannels: 4, rotationRange: 1, Names)
{
    [KeptOnReset("constant")] static readonly Signatures Names = new(typeof(RotatingTransformSyncRouter));

    public short RotationW { get => this[Rotation + 3]; set => this[Rotation + 3] = value; }

    protected override void CalculateRotationMappings(Quaternion rotation)
    {
        for (var i = 0; i < 4; i++) Sample(Rotation + i, rotation[i], _RotationMapping, RotationThreshold ?? DeltaThreshold);
    }

    protected override Quaternion GetRecontructedRotation()
    {
        var rotation = new Quaternion(Upcast(Rotation, _RotationMapping), _RotationMapping.Upcast(RotationW));
        return rotation.LengthSquared() == 0 ? Quaternion.Identity : Quaternion.Normalize(rotation);
    }
}
