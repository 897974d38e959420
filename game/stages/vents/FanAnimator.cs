namespace KZ.Stages.Vents;

/// <summary>State machine of a fan's blades, and the blade pitch that follows from the state.</summary>
public sealed class FanAnimator : Component
{
    public const string ToClockwise = "Change Direction (Clockwise) 0", ToAnticlockwise = "Change Direction (Anti-Clockwise)";
    public const string Clockwise = "Rotate (Clockwise)", Anticlockwise = "Rotate (Anti-Clockwise)";

    const float FlipTime = 0.7f;

    /// <summary>
    /// Transitions: which trigger leads from which state to which. Entering a rotating state makes the fan push, whatever its timer says.
    /// </summary>
    public (string From, string Trigger, string To)[] Transitions = [];

    public float Speed = 1;

    readonly HashSet<string> triggers = [];
    readonly FanStateBehaviour behaviour = new();

    /// <summary>Current state; null until the first is played.</summary>
    public string? State { get; private set; }

    /// <summary>Pitch of the blades, from -1 for an anticlockwise spin to 1 for a clockwise one.</summary>
    public float Pitch { get; private set; }

    float Goal => State switch { ToClockwise or Clockwise => 1, ToAnticlockwise or Anticlockwise => -1, _ => 0 };

    /// <summary>Enters a state, and notifies the fan.</summary>
    public void Play(string state)
    {
        State = state;
        behaviour.OnStateEnter(this, state);
    }

    /// <summary>Jumps to the end of a state, without notifying the fan.</summary>
    public void Skip(string state)
    {
        State = state;
        Pitch = Goal;
    }

    /// <summary>Sets a trigger, which stays set until a transition uses it.</summary>
    public void SetTrigger(string trigger) => triggers.Add(trigger);

    public void ResetTrigger(string trigger) => triggers.Remove(trigger);

    protected override void OnFrame()
    {
        Pitch = Maths.MoveTowards(Pitch, Goal, 2 / FlipTime * Speed * Clock.Delta);
        foreach (var (from, trigger, to) in Transitions)
        {
            if (from != State || !triggers.Remove(trigger)) continue;
            Play(to);
            return;
        }
    }
}
