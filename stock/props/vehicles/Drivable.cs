/*
 * Holds references to a vehicle's parts, its driver and the joints between them as plain data; the
 * three methods have empty bodies, so calling them changes nothing.
 */
using Voriz;

/// <summary>Settings of a vehicle that scenes may name, without behaviour.</summary>
public sealed class Drivable : Component
{
    public bool hasUser;
    public Transform? hipsAttachmentPoint, leftHandAttachmentPoint, rightHandAttachmentPoint;
    public Body? vehicle;
    public Transform? leftAxle, rightAxle, stearingWheel, camera;
    public Transform?[] wheels = [];
    public Actor? actor;
    public Joint? hipJoint, leftHandJoint, rightHandJoint;
    public Vector3 lastVelocity;

    public void ResetCar() { }
    public void MakeWeak() { }
    public void Launch() { }
}
