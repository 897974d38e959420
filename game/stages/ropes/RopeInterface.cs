using System.Diagnostics.CodeAnalysis;
using KZ.Core;
using Skein.StateSync.Dominance;
using Skein.StateSync.Routers;
using Utils;

/// <summary>
/// Builds a rope of jointed segments between two anchors. In a segment's local space, y runs from 0 to 1 towards the rope's end.
/// </summary>
public sealed class RopeInterface : Component
{
    public const string SEGMENT_PATH = "Ropes/SegmentRoot", HANDLE_PATH = "Handles/RopeHandle";

    public int SegmentCount = 7, SegmentSides = 6;

    /// <summary>Metres by which each segment overlaps the next.</summary>
    public float SegmentOverlap = 0.2f;

    /// <summary>Thickness of the segments.</summary>
    public float SegmentWidthRatio = 0.2f;

    public int HandlesPerSegment = 2;
    public Material? Material;

    /// <summary>Objects whose components are copied onto each segment, and onto the last segment.</summary>
    public GameObject? Template, EndsTemplate;

    public RopeAnchor? RopeStart, RopeEnd;

    /// <summary>Not used by the game.</summary>
    public float _TotalLength;

    readonly List<Body> _Rigidbodies = [];
    Vector3 _SegmentInterval;

    [MemberNotNullWhen(true, nameof(RopeStart), nameof(RopeEnd))]
    public bool RopeAnchorsSetUp() => RopeStart != null && RopeEnd != null;

    public bool TemplateIsValid() => Template != null && Template.Get<Body>() != null && Template.Get<ConfigurableJoint>() != null;

    public void Init()
    {
        if (!RopeAnchorsSetUp()) Log.Error("Rope Anchors not set up in RopeBuilder", this);
    }

    public void BuildRope()
    {
        Init();
        CreateSegments();
    }

    /// <summary>Creates the segments, up to the first one that fails.</summary>
    public void CreateSegments()
    {
        if (!RopeAnchorsSetUp() || SegmentCount < 1) return;
        _SegmentInterval = (RopeEnd.Transform.Position - RopeStart.Transform.Position) / SegmentCount;
        GameObject? previous = null;
        for (var i = 0; i < SegmentCount && CreateSegment(i).Live() is { } segment; i++)
        {
            var isLast = i == SegmentCount - 1;
            SetRopeSegmentConnections(segment, previous);
            TryLoadFromTemplate(segment, isLast && EndsTemplate != null ? EndsTemplate : Template);
            if (i == 0) TieEnd(segment, AddStartJoint(segment), RopeStart);
            else if (isLast) TieEnd(segment, segment.Get<ConfigurableJoint>(), RopeEnd);
            else segment.Add<DominantRigidbody>();
            previous = segment;
        }
    }

    /// <summary>Creates a segment and returns its working part: the only child of its root object. Null after an error.</summary>
    public GameObject? CreateSegment(int index)
    {
        if (!RopeAnchorsSetUp() || Make(SEGMENT_PATH).Live() is not { } root) return null;
        if (root.Transform.ChildCount is not 1 and var children)
        {
            LogLV.LogFormatE("{0} prefab not correctly arrange, root should have 1 parent, has {1}", SEGMENT_PATH, children);
            root.Destroy();
            return null;
        }

        root.Transform.SetParent(Transform);
        root.Transform.Position = RopeStart.Transform.Position + index * _SegmentInterval;
        var segment = root.Transform.GetChild(0);
        segment.LookAt(RopeEnd.Transform.Position);
        segment.Rotation *= Maths.FromEuler(90, 0, 0);
        DecorateSegment(segment, index);
        if (HandlesPerSegment > 0) AddHandles(segment);
        return segment.GameObject;
    }

    public void SetRopeSegmentConnections(GameObject current, GameObject? previous)
    {
        LogLV.LogFormatI("SetRopeSegmentConnections: {0}, {1}", current, previous);
        if (previous == null || previous.Get<ConfigurableJoint>() is not { } joint) return;
        // The template's values are copied onto this body later.
        joint.Connected = current.Get<Body>().Live() ?? current.Add<Body>();
    }

    public void TryLoadFromTemplate(GameObject segment, GameObject? template)
    {
        if (template != null) ComponentUtils.CopyComponentsFrom(segment, template);
    }

    public void DecorateSegment(Transform segment, int index)
    {
        var look = segment.Get<MeshRenderer>().Live() ?? segment.GameObject.Add<MeshRenderer>();
        look.Mesh = MeshUtils.GetCylinderMesh(SegmentSides);
        if (Material != null) look.SharedMaterial = Material;
        var length = _SegmentInterval.Length() + (index == SegmentCount - 1 ? 0 : SegmentOverlap);
        segment.LocalScale = new Vector3(SegmentWidthRatio, length, SegmentWidthRatio);
    }

    public void AddHandles(Transform segment)
    {
        for (var k = 1; k < 2 * HandlesPerSegment && Make(HANDLE_PATH).Live() is { } handle; k += 2)
        {
            handle.Transform.SetParent(segment);
            handle.Transform.LocalScale = Vector3.One;
            handle.Transform.Position = segment.Position + _SegmentInterval * k / (2 * HandlesPerSegment);
        }
    }

    public void DestroyRope()
    {
        Init();
        ComponentUtils.RemoveAll<BaseSyncRouter>(GameObject);
        for (var i = Transform.ChildCount - 1; i >= 0; i--) Transform.GetChild(i).Get<SegmentRoot>().Live()?.GameObject.Destroy();
        _Rigidbodies.RemoveAll(static body => body == null);
    }

    /// <summary>Puts each segment back at its root, at rest and lying along x.</summary>
    public void ResetRigidbodies()
    {
        foreach (var body in _Rigidbodies)
        {
            (body.Transform.LocalPosition, body.Transform.LocalRotation) = (Vector3.Zero, Maths.FromEuler(90, 90, 0));
            body.Velocity = body.Spin = Vector3.Zero;
        }
    }

    public void SetKinematic(bool kinematic) => _Rigidbodies.ForEach(body => body.Kinematic = kinematic);

    protected override void OnStarted()
    {
        Init();
        _Rigidbodies.AddRange(GetAllInChildren<Body>(inactive: true).Where(static body => body.Get<RopeAnchor>() == null));
    }

    /// <summary><see cref="ResourcePrefabCacher.GetPrefab"/> logs an error for an unknown path, so it is asked last.</summary>
    static GameObject? Make(string path) => (ResourcePrefabCacher.PrefabCacheList.GetValueOrDefault(path).Live()
        ?? BuiltIn.Get<Template>(path).Live() ?? ResourcePrefabCacher.GetPrefab(path)).Live()?.Instantiate();

    ConfigurableJoint AddStartJoint(GameObject segment)
    {
        var model = (EndsTemplate.Live() ?? segment).Get<ConfigurableJoint>();
        var joint = model != null ? ComponentUtils.AddComponent(segment, model) : segment.Add<ConfigurableJoint>();
        joint.Anchor = Vector3.Zero;
        return joint;
    }

    void TieEnd(GameObject segment, Joint? joint, RopeAnchor anchor)
    {
        joint.Live()?.Connected = anchor.GetRigidbody();
        GameObject.Add<RigidbodySyncRouter>(router => router.TargetChild = segment);
    }
}
