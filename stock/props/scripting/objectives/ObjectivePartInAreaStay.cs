using KZ.Networking.Utils;
using Voriz;

namespace KZ.Game.Objective;

/// <summary>
/// Objective part that is done by entering an area, and again for all inside at regular intervals while anybody is there.
/// </summary>
public sealed class ObjectivePartInAreaStay : ObjectivePartInArea
{
    /// <summary>Length of the interval in seconds.</summary>
    public float stayTime;

    Routine? timerRoutine;
    float _curTime;

    public int GetNumBruisersInArea => _inArea.Count;

    protected override bool OnActorEntered(Actor bruiser)
    {
        base.OnActorEntered(bruiser);
        if (timerRoutine is not { Finished: false }) timerRoutine = Run(CountStay());
        return true;
    }

    protected override bool OnActorExited(Actor bruiser)
    {
        if (_inArea.Count > 0) return true;
        Stop(timerRoutine);
        (timerRoutine, _curTime) = (null, 0);
        return true;
    }

    IEnumerator<Wait> CountStay()
    {
        while (_inArea.Count > 0)
        {
            _curTime += Clock.Delta;
            yield return Wait.NextFrame;
            if (_curTime < stayTime) continue;
            for (var i = 0; i < _inArea.Count; i++) OnComplete(KZNetUtils.GetBruiserForActor(_inArea[i]));
            _curTime = 0;
        }
    }
}
