using Skein.StateSync.Parameters;
using Skein.StateSync.Routers;
using Wire;

namespace Skein.StateSync.Syncs;

/// <summary>
/// Synchronises a ragdoll with little traffic. Only the root's pose and the rotations of the other parts travel, by a router each, and
/// the client puts the figure together along its joints. Carried parts have no router: they follow the part on which they hang.
/// </summary>
/// <remarks>The component itself sends the <see cref="RestCorrection"/>s of the welded parts, with a dirty bit each.</remarks>
public sealed class RagdollSync : NetworkBehaviour
{
    const float RootThreshold = 0.01f, StretchThreshold = 0.02f, AngleThreshold = 2;

    /// <summary>A welded part turns with the one on which it hangs, and its rest pose is corrected.</summary>
    const float WeldedAngleThreshold = 8;

    /// <summary>Each part comes after the one on which it hangs.</summary>
    readonly List<RagdollPart> parts = [];

    readonly List<RestCorrection> corrections = [];
    double nextSample;

    /// <summary>
    /// Gives a figure its routers, in a recipe. A body hangs on the one to which its first joint connects it; without one it is a root.
    /// </summary>
    /// <param name="carried">Parts that need no router: welded ones that bear no load, and spheres that only spin about their centre.</param>
    public static void AddTo(GameObject figure, Predicate<Body> carried)
    {
        var ragdoll = figure.Add<RagdollSync>();
        var bodies = figure.GetAllInChildren<Body>(inactive: true);
        foreach (var root in bodies.FindAll(static body => HangsOn(body) == null)) Add(root, null);

        void Add(Body body, RagdollPart? upper)
        {
            var part = new RagdollPart(body, upper);
            ragdoll.parts.Add(part);
            if (upper != null) upper.Lowers++;
            if (upper != null && IsWelded(body) && body.Get<Collider>() != null) ragdoll.corrections.Add(new RestCorrection(part));
            if (upper is null || !carried(body)) part.Sync = Route(figure, body);
            foreach (var lower in bodies.FindAll(other => HangsOn(other) == body)) Add(lower, part);
        }
    }

    public override bool OnSerialize(NetworkWriter writer, bool initialState)
    {
        var dirty = initialState ? uint.MaxValue : syncVarDirtyBits;
        if (!initialState) writer.WritePackedUInt32(dirty);
        for (var i = 0; i < corrections.Count; i++)
            if ((dirty & 1u << i) != 0) corrections[i].Write(writer);
        return dirty != 0;
    }

    public override void OnDeserialize(NetworkReader reader, bool initialState)
    {
        var dirty = initialState ? uint.MaxValue : reader.ReadPackedUInt32();
        for (var i = 0; i < corrections.Count; i++)
            if ((dirty & 1u << i) != 0) corrections[i].Read(reader);
    }

    // After the syncs have played back. The bodies arrive in the next physics step.
    protected override void OnLateFrame()
    {
        if (NetworkServer.active) DetectRest();
        else if (NetworkClient.active) Show();
    }

    /// <summary>On a client: puts the figure together from the received state.</summary>
    internal void Show()
    {
        foreach (var part in parts) part.Follow();
        foreach (var correction in corrections) correction.Apply();
        foreach (var part in parts) part.Move();
    }

    void DetectRest()
    {
        if (!isServer || Clock.RealNow < nextSample) return;
        nextSample = SyncParams.NextSampleTime(Clock.RealNow);
        for (var i = 0; i < corrections.Count; i++)
            if (corrections[i].Detect()) SetDirtyBit(1u << i);
    }

    static Body? HangsOn(Body body) => body.Get<Joint>()?.Connected;
    static bool IsWelded(Body body) => body.Get<Joint>() is FixedJoint;

    static LimbSync Route(GameObject figure, Body body)
    {
        var sync = body.GameObject.Add<LimbSync>();
        var upper = HangsOn(body);
        if (upper != null)
        {
            sync.Upper = upper.Transform;
            sync.Anchor = body.Get<Joint>()!.Anchor;
            sync.UpperAnchor = upper.Transform.PointToLocal(body.Transform.PointToWorld(sync.Anchor));
        }
        figure.Add<RigidbodySyncRouter>(router =>
        {
            router.TargetChild = body.GameObject;
            router.DeltaThreshold = upper == null ? RootThreshold : StretchThreshold;
            (router.RotationThreshold, router.CompactRotation) = (IsWelded(body) ? WeldedAngleThreshold : AngleThreshold, true);
        });
        return sync;
    }
}
