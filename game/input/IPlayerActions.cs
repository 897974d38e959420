namespace KZ.Input;

/// <summary>Callbacks for the <see cref="PlayerActions"/>: each action calls its own when it is started, performed and canceled.</summary>
public interface IPlayerActions
{
    void OnJump(ActionContext context);
    void OnKick(ActionContext context);
    void OnDuck(ActionContext context);
    void OnLift(ActionContext context);
    void OnGrabLeft(ActionContext context);
    void OnGrabRight(ActionContext context);
    void OnPause(ActionContext context);
    void OnCameraNext(ActionContext context);
    void OnCameraPrev(ActionContext context);
    void OnCycleTrackingType(ActionContext context);
    void OnPrevSpectator(ActionContext context);
    void OnNextSpectator(ActionContext context);
    void OnMoveHorizontal(ActionContext context);
    void OnMoveVertical(ActionContext context);
}
