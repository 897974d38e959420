/*
 * Turns each animation state entered into a call on the fan found through the animator: flips stop
 * the rotation, spins start it, and other names are logged.
 */
namespace KZ.Stages.Vents;

/// <summary>Notifies a fan of the state that its animation has entered.</summary>
public sealed class FanStateBehaviour
{
    FanController? _cachedControllerRef;

    public void OnStateEnter(FanAnimator animator, string state)
    {
        // Looked up again on each entry until a fan is found.
        if (_cachedControllerRef == null) _cachedControllerRef = animator.Get<FanController>();
        if (state is FanAnimator.ToClockwise or FanAnimator.ToAnticlockwise) _cachedControllerRef.Live()?.ReceiveRotationStopped();
        else if (state is FanAnimator.Clockwise or FanAnimator.Anticlockwise) _cachedControllerRef.Live()?.ReceiveRotationStarted();
        else Log.Error("Received event with unrecognised name", animator);
    }
}
