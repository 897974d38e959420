using KZ.Utils;
using Skein.Threading;
using Voriz;

namespace KZ.Achievements;

public enum ConditionArchtypes { BruiserState, ObjectArea }

/// <summary>A condition that must hold after a feat: the state of a bruiser, or the place of an object.</summary>
public sealed class PostCondition
{
    public delegate bool Condition(Actor? bruiserRef);
    public delegate void Response(bool status, Actor? bruiserRef);

    /// <summary>A label for developers. The code does not use it.</summary>
    public string ConditionHumanName = "NEVER SEE ME";

    public ConditionArchtypes ConditionType;

    /// <summary>The state that the bruiser must be in, or must not be in, as <see cref="targetStateValue"/> says.</summary>
    public Actor.ActorState targetState;

    public bool targetStateValue;
    public GameObject? targetObject;
    public Collider? targetArea;
    public bool targetShouldBeIn, targetStartsIn;

    /// <summary>Seconds until the check or, with <see cref="Permanence"/>, of continuous checks.</summary>
    public float Timer = 30;

    /// <summary>Whether the condition must hold all the time, not only at the end.</summary>
    public bool Permanence;

    /// <summary>Has no effect: <see cref="Permanence"/> decides.</summary>
    public bool ContinuouslyCheckTargetState;

    Condition ConditionPredicate = Never;
    Response? onComplete;
    bool objectCurrentlyPresent;

    public PostCondition() { }

    public PostCondition(string name, ConditionArchtypes type, float timer, bool permanence)
    {
        ConditionHumanName = name;
        ConditionType = type;
        Timer = timer;
        Permanence = permanence;
    }

    public TriggerDetection? heldTrigRef { get; private set; }

    /// <summary>The component that runs the checks, which therefore end with it.</summary>
    internal Component? Detector { get; set; }

    public void Initialise()
    {
        if (ConditionType != ConditionArchtypes.ObjectArea) return;
        objectCurrentlyPresent = targetStartsIn;
        if (targetArea == null || targetObject == null) return;
        heldTrigRef = targetArea.GameObject.Add<TriggerDetection>();
        heldTrigRef.Setup(() => objectCurrentlyPresent = true, () => objectCurrentlyPresent = false, targetObject);
    }

    /// <summary>Starts a check. Its result goes to the response of the latest start.</summary>
    public void StartCondition(Response response, Actor? bruiserRef)
    {
        RecreateDelegate(bruiserRef);
        onComplete = response;
        var check = Permanence ? CheckContinualCondition(bruiserRef) : EngineThreadHandler.DelayAction(Timer, () => CheckCondition(bruiserRef));
        if (Detector != null) Detector.Run(check);
        else EngineThreadHandler.ExternalCoroutine(check);
    }

    public void RecreateDelegate(Actor? bruiserRef) =>
        ConditionPredicate = ConditionType == ConditionArchtypes.ObjectArea ? ObjectIsPlaced : bruiserRef != null ? BruiserIsInState : Never;

    public void CheckCondition(Actor? bruiserRef) => onComplete?.Invoke(ConditionPredicate(bruiserRef), bruiserRef);

    /// <summary>Checks in every frame. Reports a failure at once, and success when the time, in real seconds, is over.</summary>
    public IEnumerator<Wait> CheckContinualCondition(Actor? bruiserRef)
    {
        for (var start = Clock.RealNow; Clock.RealNow - start < Timer;)
        {
            if (!ConditionPredicate(bruiserRef))
            {
                onComplete?.Invoke(false, bruiserRef);
                yield break;
            }
            yield return Wait.NextFrame;
        }
        if (ConditionPredicate(bruiserRef)) onComplete?.Invoke(true, bruiserRef);
    }

    /// <summary>Ends at once, without a result.</summary>
    public IEnumerator<Wait> WaitUntilCondition(Actor? bruiserRef)
    {
        yield break;
    }

    static bool Never(Actor? bruiser) => false;
    bool ObjectIsPlaced(Actor? bruiser) => objectCurrentlyPresent == targetShouldBeIn;

    // Checks the given bruiser, not a stored one: two checks may run at once. A destroyed bruiser counts as dead.
    bool BruiserIsInState(Actor? bruiser) => (bruiser.Live()?.actorState ?? Actor.ActorState.Dead) == targetState == targetStateValue;
}
