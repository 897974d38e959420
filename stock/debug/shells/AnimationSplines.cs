// Shells of an editor for paths that an animated figure walks. They hold their fields and do nothing.

public sealed class AnimationSpline : Component
{
    /// <summary>
    /// Run comes first and so is 0, the value that LastClip and AnimationClip have until they are
    /// set.
    /// </summary>
    public enum AnimationSplineClip { Run, TurnLeft, TurnRight }

    public Template? TangentTemplate, NodeTemplate;
    public AnimationSplineAsset? Data;
    public float EditorTime, StoppingDistance, TurnSpeed, CurveProgress;
    public List<AnimationSplineNode> Nodes = [];
    public GameObject? Actor;
    public Component? ActorAnimator, GhostAnimator;
    public Material? GhostMaterial;
    public int NextNode, CurrentNode, CurrentCurve;
    public bool ClosedLoop, PingPong;
    public AnimationSplineClip LastClip;

    /// <summary>
    /// False whatever the fields hold, like the other checks of this class, so code that waits for
    /// one to turn true would wait forever.
    /// </summary>
    public bool IsSetUp() => false;
    public bool HasActor() => false;
    public bool HasData() => false;
    public bool HasNodes() => false;
    /// <summary>
    /// Zero even when Nodes has entries, so a loop bounded by it does not run.
    /// </summary>
    public int GetNodeCount() => 0;
    /// <summary>
    /// Null for any index, without a range check; callers must test the result.
    /// </summary>
    public AnimationSplineNode? GetNode(int index) => null;
    public AnimationSplineNode? GetCurrentNode() => null;
    public AnimationSplineNode? GetNextNode() => null;
    public int GetCurveCount() => 0;
    public BezierData? GetCurve(int index) => null;
    public BezierData? GetCurrentCurve() => null;
    /// <summary>
    /// The zero vector for any input, which cannot be told from a real point at the origin.
    /// </summary>
    public Vector3 GetCurvePoint(int curve, float progress) => default;
    public void IncrementNode() { }
    public void IncrementCurve() { }
    public void IncrementCurvePoint() { }
    public void CreateGhost() { }
    public void UpdateGhost() { }
    public void DestroyGhost() { }
    /// <summary>
    /// Leaves Nodes as it is, as do the three methods below.
    /// </summary>
    public void AddNode() { }
    public void InsertNode(int index) { }
    public void RemoveNode(int index) { }
    public void ClearNodes() { }
    public void RebuildCurves() { }
    public void ResetProgress() { }
    public float GetProgress() => 0;
    public bool HasReachedNode() => false;
    public bool HasReachedCurveEnd() => false;
    public bool HasReachedEnd() => false;
}

public sealed class AnimationSplineNode : Component
{
    public int index;

    public int GetIndex() => 0;
}

public sealed class AnimationSplineAsset : Asset
{
    /// <summary>
    /// Starts empty and not null, so it can be walked at once.
    /// </summary>
    public List<BezierData> BezierCurves = [];
    public bool GhostPreview;
}

public sealed class BezierData
{
    public Transform? StartNode, EndNode, StartTangent, EndTangent;
    public Vector3[] Points = [];
    public AnimationSpline.AnimationSplineClip AnimationClip;

    /// <summary>
    /// Gives null and no new object; only the constructor makes one.
    /// </summary>
    public static BezierData? CreateInstance() => null;
}
