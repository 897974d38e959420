using Skein.StateSync.Routers;
using Wire;

namespace Skein.StateSync.Syncs;

/// <summary>
/// Shows a jointed figure on remote clients with little traffic. The root part's pose and the rotations of the others travel, and
/// the client puts the figure together along its joints. Carried parts have no router: they follow the part that they hang on.
/// </summary>
public sealed partial class RagdollSync : NetworkBehaviour
{
    const float RootThreshold = 0.01f, StretchThreshold = 0.02f, AngleThreshold = 2;

    /// <summary>A welded part turns with the one that it hangs on, and is put right as soon as it rests.</summary>
    const float WeldedAngleThreshold = 8;

    /// <summary>Each part comes after the one that it hangs on.</summary>
    readonly List<Part> parts = [];

    /// <summary>Gives a figure its routers, in a recipe. Each body below the root, but one, hangs on another by its first joint.</summary>
    /// <param name="carried">Parts that need no router: welded ones that bear no load, and spheres that only spin about their centre.</param>
    public static void AddTo(GameObject figure, Predicate<Body> carried)
    {
        var ragdoll = figure.Add<RagdollSync>();
        var bodies = figure.GetAllInChildren<Body>(inactive: true);
        foreach (var root in bodies.FindAll(static body => HangsOn(body) == null)) Add(root, null);

        void Add(Body body, Part? upper)
        {
            var part = new Part(body, upper);
            ragdoll.parts.Add(part);
            if (upper != null) upper.Lowers++;
            if (upper != null && IsWelded(body) && body.Get<Collider>() != null) ragdoll.welded.Add(part);
            if (upper is null || !carried(body)) part.Sync = Route(figure, body);
            foreach (var lower in bodies.FindAll(other => HangsOn(other) == body)) Add(lower, part);
        }
    }

    // After the syncs have played back. The bodies arrive in the next physics step.
    protected override void OnLateFrame()
    {
        if (NetworkServer.active) NoticeRest();
        else if (NetworkClient.active) Show();
    }

    /// <summary>Puts the figure together from what has come.</summary>
    internal void Show()
    {
        foreach (var part in parts) part.Follow();
        foreach (var part in welded) part.Rest();
        foreach (var part in parts) part.Move();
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
            (router.RotationThreshold, router.ThriftyTurns) = (IsWelded(body) ? WeldedAngleThreshold : AngleThreshold, true);
        });
        return sync;
    }

    sealed partial class Part(Body body, Part? upper)
    {
        // Where a carried part lies in the space of the one that carries it.
        readonly Vector3 offset = upper?.Transform.PointToLocal(body.Transform.Position) ?? default;
        readonly Quaternion turn = Quaternion.Inverse(upper?.Transform.Rotation ?? Quaternion.Identity) * body.Transform.Rotation;

        Vector3 position;
        Quaternion rotation;
        bool driven, wasDriven;

        Part? Upper => upper;

        /// <summary>How many parts hang on this one.</summary>
        public int Lowers { get; set; }

        /// <summary>Null for a carried part.</summary>
        public LimbSync? Sync { get; set; }

        Transform Transform => body.Transform;

        public void Follow()
        {
            if (body == null) return;
            wasDriven = driven;
            driven = Sync != null ? Sync.HasPose : upper is { driven: true };
            if (Sync == null && driven != wasDriven) body.Kinematic = driven;

            if (!driven) (position, rotation) = (Transform.Position, Transform.Rotation);
            else if (Sync != null) (position, rotation) = Sync.PoseBelow(upper?.position ?? default, upper?.rotation ?? default);
            else (position, rotation) = upper!.Carry(offset, turn);
        }

        public void Move()
        {
            if (!driven || body == null) return;
            if (!wasDriven) body.Teleport(position, rotation);
            body.MoveTo(position);
            body.TurnTo(rotation);
        }

        (Vector3, Quaternion) Carry(Vector3 localPosition, Quaternion localRotation) =>
            (position + Vector3.Transform(localPosition * Transform.WorldScale, rotation), rotation * localRotation);
    }
}
