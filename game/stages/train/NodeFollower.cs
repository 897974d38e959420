using Skein.Components;
using Wire;

namespace KZ.Stages.Train;

/// <summary>Steers a bogie from one waypoint to the next as the line slides by, on the server.</summary>
/// <remarks>Steers only while the waypoint is a little ahead, and looks for the next waypoint only while steering.</remarks>
public sealed class NodeFollower : Component
{
    const float Farthest = 5, Nearest = 0.5f, SecondsToFullStrength = 10;

    /// <summary>Change of velocity in each physics step: for each metre to the waypoint, and at each end of the bogie to turn it.</summary>
    public float movementSpeed, alignmentForce;

    public Body bogie = null!;
    public TrackNode? targetNode, lastNode;

    /// <summary>Position at which arrival is measured; by default this object's.</summary>
    public Transform? _checkLocation;

    public float _checkArea = 1.5f;

    /// <summary>Compares only the z of a waypoint for arrival.</summary>
    public bool _zBasedCheck;

    public TrackPool? _trackManager;

    Vector3 origin;
    float forceDelay;
    bool _gameStarted;
    NetRoundOrganiser? organiser;

    protected override void OnStarted()
    {
        if (!NetworkServer.active)
        {
            Enabled = false;
            return;
        }
        origin = Transform.Position;
        organiser = NetRoundOrganiser.Instance;
        if (_checkLocation == null) _checkLocation = Transform;
        if (organiser != null) organiser.OnGameSetup += GameStarted;
    }

    protected override void OnStep()
    {
        if (!_gameStarted) return;
        forceDelay = Math.Clamp(forceDelay + Clock.Step / SecondsToFullStrength, 0, 1);
        if (targetNode == null) return;

        var way = targetNode.TargetLoc.Position - Transform.Position;
        var steers = way.Length() <= Farthest && way.Z >= Nearest;
        bogie.Drag = bogie.SpinDrag = steers ? 10 : 1;
        if (!steers) return;

        Steer(way);
        if (targetNode.NextPoint.Live() is { } next && HasReached(next)) (lastNode, targetNode) = (targetNode, next);
    }

    protected override void OnDestroyed() => StopListening();

    void Steer(Vector3 way)
    {
        (bogie.Velocity, bogie.Spin) = (bogie.Velocity * 0.8f, bogie.Spin * 0.8f);
        var homewards = Maths.Direction(new Vector3(way.X, 0, way.Z + (origin.Z - Transform.Position.Z) * 0.5f));
        bogie.Push(homewards * (way.Length() * movementSpeed * forceDelay), PushKind.Velocity);

        var turn = Maths.Direction(way with { Y = 0 }) * (alignmentForce * forceDelay);
        var ahead = bogie.Transform.Forward;
        bogie.PushAt(turn, bogie.Position + ahead, PushKind.Velocity);
        bogie.PushAt(-turn, bogie.Position - ahead, PushKind.Velocity);

        bogie.Push(new Vector3(0, -10, 0), PushKind.Velocity);
        bogie.Twist(new Vector3(-10, 0, 0), PushKind.Velocity);
    }

    bool HasReached(TrackNode node)
    {
        Vector3 place = node.TargetLoc.Position, check = _checkLocation!.Position;
        return _zBasedCheck ? place.Z < check.Z + _checkArea : Vector3.Distance(place, check) < node.Area + _checkArea;
    }

    void GameStarted()
    {
        StopListening();
        if (_trackManager != null) targetNode = _trackManager.LastTrack.Live()?.FirstConnection;
        _gameStarted = true;
    }

    void StopListening()
    {
        if (organiser != null) organiser.OnGameSetup -= GameStarted;
    }
}
