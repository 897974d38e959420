/*
 * Looks up the actions of one player's "Player" map by name and pairs each with its handler.
 * KerfuffleZooInputControls builds this view in its constructor, so the actions belong to that one
 * instance's set. The lookups run once, at construction; Callbacks then builds the pairs for
 * whichever IPlayerActions it is given.
 */
namespace KZ.Input;

/// <summary>The actions that control a bruiser and its camera.</summary>
public sealed class PlayerActions(ActionMap map) : ActionsView<IPlayerActions>(map)
{
    public InputAction Jump { get; } = map.Get("Jump");
    public InputAction Kick { get; } = map.Get("Kick");
    public InputAction Duck { get; } = map.Get("Duck");
    public InputAction Lift { get; } = map.Get("Lift");
    public InputAction GrabLeft { get; } = map.Get("GrabLeft");
    public InputAction GrabRight { get; } = map.Get("GrabRight");
    public InputAction Pause { get; } = map.Get("Pause");
    public InputAction CameraNext { get; } = map.Get("CameraNext");
    public InputAction CameraPrev { get; } = map.Get("CameraPrev");
    public InputAction CycleTrackingType { get; } = map.Get("CycleTrackingType");
    public InputAction PrevSpectator { get; } = map.Get("PrevSpectator");
    public InputAction NextSpectator { get; } = map.Get("NextSpectator");
    public InputAction MoveHorizontal { get; } = map.Get("MoveHorizontal");
    public InputAction MoveVertical { get; } = map.Get("MoveVertical");

    /// <summary>
    /// Each handler is bound to the given object here, so null throws. An action left out would
    /// still compile, but its handler would not be returned.
    /// </summary>
    protected override (InputAction, Action<ActionContext>)[] Callbacks(IPlayerActions to) =>
    [
        (Jump, to.OnJump), (Kick, to.OnKick), (Duck, to.OnDuck), (Lift, to.OnLift), (GrabLeft, to.OnGrabLeft),
        (GrabRight, to.OnGrabRight), (Pause, to.OnPause), (CameraNext, to.OnCameraNext), (CameraPrev, to.OnCameraPrev),
        (CycleTrackingType, to.OnCycleTrackingType), (PrevSpectator, to.OnPrevSpectator), (NextSpectator, to.OnNextSpectator),
        (MoveHorizontal, to.OnMoveHorizontal), (MoveVertical, to.OnMoveVertical),
    ];
}
