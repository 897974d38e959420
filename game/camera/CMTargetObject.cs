using Voriz;

/// <summary>Makes the camera frame an object. This target follows the object with a little lag, which keeps the picture calm.</summary>
public sealed class CMTargetObject : Component
{
    /// <summary>The transform to follow when no bruiser is among the parents.</summary>
    public Transform? _ToTrack;

    public float _SmoothTime = 0.3f;

    /// <summary>The distance from the followed object within which this target stays where it is.</summary>
    public float _DeadZone = 0.25f;

    public float nonhumanWeighting = 0.5f, nonhumanRadius = 0.5f;

    /// <summary>Whether this target follows. Otherwise it stays where it is.</summary>
    public bool UpdateTarget = true;

    /// <summary>Whether the object is framed only while this component is enabled, instead of for good.</summary>
    public bool _onlyEnabled;

    Vector3 _Velocity, _MoveToPosition, _Position;
    CMTrackedObject? _trackedObject;

    public Actor? Actor { get; private set; }

    /// <summary>The record for the target groups. Null when there is nothing to follow.</summary>
    public CMTrackedObject? TrackedObject => _trackedObject ??= MakeTrackedObject();

    CMTrackedObject? MakeTrackedObject()
    {
        Actor = GameObject.GetInParents<Actor>(inactive: true);
        if (Actor != null)
        {
            Actor.OnCrewIDUpdated += OnCrewChanged;
            _ToTrack = Actor.bodyHandeler.Chest.PartTransform;
            _MoveToPosition = _Position = _ToTrack!.DrawnPosition;
            var (weight, radius) = Actor.IsAI
                ? (CMTargetGroupHandler._AITrackingWeight, CMTargetGroupHandler._AITrackingRadius)
                : (CMTargetGroupHandler._HumanTrackingWeight, CMTargetGroupHandler._HumanTrackingRadius);
            return new CMTrackedObject(Transform, !Actor.IsAI, weight, radius, Actor);
        }
        LogLV.Log("Tracking a object without a bruiser", LogLV.LogType.LogInfo, alwaysLog: true);
        if (_ToTrack == null) _ToTrack = Transform.Parent;
        if (_ToTrack == null)
        {
            LogLV.LogFormatE("Camera Target Object does not have a object to track, disabling tracking");
            Enabled = false;
            return null;
        }
        _DeadZone = 0.4f;
        _MoveToPosition = _Position = Transform.DrawnPosition;
        return new CMTrackedObject(Transform, false, nonhumanWeighting, nonhumanRadius, null);
    }

    protected override void OnEnabled()
    {
        if (_onlyEnabled) Register();
    }

    protected override void OnStarted()
    {
        if (!CMTargetGroupHandler.HasInstance) Enabled = false;
        else if (!_onlyEnabled) Register();
    }

    protected override void OnFrame()
    {
        if (!UpdateTarget || _ToTrack == null) return;
        var followed = _ToTrack.DrawnPosition;
        if (Vector3.DistanceSquared(followed, _Position) > _DeadZone * _DeadZone) _MoveToPosition = followed;
        _Position = Maths.SmoothDamp(_Position, _MoveToPosition, ref _Velocity, _SmoothTime, Clock.Delta);
        Transform.PlaceDrawn(_Position);
    }

    protected override void OnDisabled()
    {
        if (!_onlyEnabled || !CMTargetGroupHandler.HasInstance || _trackedObject is null) return;
        CMTargetGroupHandler.Instance!.RemoveTrackedObject(_trackedObject);
        CMTargetGroupHandler.Instance.RefreshCrews();
    }

    protected override void OnDestroyed()
    {
        if (Actor != null) Actor.OnCrewIDUpdated -= OnCrewChanged;
        if (CMTargetGroupHandler.HasInstance && _trackedObject is not null)
            CMTargetGroupHandler.Instance!.RemoveTrackedObject(_trackedObject);
    }

    void Register()
    {
        if (!CMTargetGroupHandler.HasInstance || TrackedObject is not { } tracked) return;
        CMTargetGroupHandler.Instance!.RemoveTrackedObject(tracked);
        CMTargetGroupHandler.Instance.AddTrackedObject(tracked);
    }

    static void OnCrewChanged(int crew)
    {
        if (CMTargetGroupHandler.HasInstance) CMTargetGroupHandler.Instance!.RefreshCrews();
    }
}
