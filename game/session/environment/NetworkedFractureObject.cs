using Skein.Environment.Fracturing;
using Wire;

namespace KZ.Networking.Environment;

/// <summary>A piece that takes the place of a broken object, and its offset from it.</summary>
public sealed record FracturePieceInfo(GameObject FracturePiece, Vector3 WorldSpaceOffset);

/// <summary>
/// Breaks away on the server when a bruiser hits it hard enough. With a <see cref="NetFractureSync"/> it leaves fragments behind.
/// </summary>
public sealed class NetworkedFractureObject : Component
{
    /// <summary>The kinetic energy of the part that hits it, in joules.</summary>
    public float ForceThreshold = 300;

    public FracturePieceInfo[] FracturePieces = [];
    public List<ushort> AssignedSyncIDs = [];
    public bool hasInitialised;

    public bool hasFractured { get; private set; }

    static Vector3 OutOfSight => new(0, -500, 0);

    public void PrepareAllocation() => AssignedSyncIDs = [];

    public void AssignNetworkSyncID(ushort id) => AssignedSyncIDs.Add(id);

    /// <summary>Without effect: nothing needs preparing.</summary>
    public void InitialiseFractureSync() { }

    public void OnFracture(Vector3 collisionPoint)
    {
        if (!hasInitialised) Log.Warning("NetworkedFracture object was not yet initialised! Forcing init...", this);
        Get<NetFractureSync>().Live()?.Break(collisionPoint, 0);
        Get<FixedJoint>().Live()?.Destroy();
        Grips.Release(GameObject);
        Transform.Position = OutOfSight;
        if (Get<Body>() is { } body) body.Kinematic = true;
        hasFractured = true;
    }

    protected override void OnContactBegan(Contact contact)
    {
        if (!NetworkServer.active || hasFractured || contact.OtherBody == null || contact.OtherObject.Layer != Layers.Find("Actor")) return;
        if (0.5f * contact.OtherBody.Mass * contact.RelativeVelocity.LengthSquared() < ForceThreshold) return;
        OnFracture(contact.Points.Length > 0 ? contact.Points[0].Position : Transform.Position);
    }
}
