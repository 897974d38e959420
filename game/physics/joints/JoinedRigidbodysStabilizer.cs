/// <summary>Ties a link of a chain to a body further up, like a slack rope, so that a heavy load does not stretch the chain.</summary>
/// <remarks>The way up follows the first joint of each link. The support is removed when one of these joints is gone.</remarks>
public sealed class JoinedRigidbodysStabilizer : Component
{
    /// <summary>The number of joints that the support spans. It is smaller where the chain ends.</summary>
    public int Span = 2;

    readonly List<Joint> spanned = [];

    /// <summary>Whether the chain has parted.</summary>
    public bool IsBroken { get; private set; }

    /// <summary>The joint that takes the load. Null before the first frame, and after the chain has parted.</summary>
    public ConfigurableJoint? Support { get; private set; }

    public void JointDestroyed()
    {
        IsBroken = true;
        Enabled = false;
        Support.Live()?.Destroy();
    }

    protected override void OnStarted()
    {
        for (var joint = Get<Joint>(); joint != null && spanned.Count < Span; joint = joint.Connected.Live()?.Get<Joint>())
            spanned.Add(joint);
        if (IsBroken || spanned.Count < 2) return;

        var length = 0f;
        for (var i = 1; i < spanned.Count; i++) length += Vector3.Distance(PlaceOf(spanned[i - 1]), PlaceOf(spanned[i]));
        Support = GameObject.Add<ConfigurableJoint>(rope =>
        {
            rope.Connected = spanned[^1].Connected;
            rope.Anchor = spanned[0].Anchor;
            rope.ConnectedAnchor = spanned[^1].ConnectedAnchor;
            rope.MoveX = rope.MoveY = rope.MoveZ = JointMotion.Limited;
            rope.TurnX = rope.TurnY = rope.TurnZ = JointMotion.Free;
            rope.MoveLimit = new JointLimit(length);
            rope.Collides = true;
        });

        static Vector3 PlaceOf(Joint joint) => joint.Transform.PointToWorld(joint.Anchor);
    }

    protected override void OnStep()
    {
        if (spanned.Exists(static joint => joint == null)) JointDestroyed();
    }

    protected override void OnJointBroke(Joint joint, float force)
    {
        if (spanned.Contains(joint)) JointDestroyed();
    }
}
