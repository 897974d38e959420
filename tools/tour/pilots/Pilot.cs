using KZ.Gamemodes;
using KZ.NetworkedInput;
using Voriz;
using static KZ.NetworkedInput.InputState;

namespace KZ.Tour;

/// <summary>Plays one bruiser as a person would: it only moves the stick and presses buttons, ten times a second.</summary>
/// <remarks>Each decision begins with nothing pressed and asks the <see cref="Habit"/>s what to do. The game knows nothing of it.</remarks>
// The bruiser reads a press in the step in which it is made.
[CallOrder(-100)]
public sealed partial class Pilot : Component
{
    /// <summary>Seconds between two decisions.</summary>
    public const float Tick = StepsPerDecision * Clock.Step;

    const int StepsPerDecision = 5;

    static readonly string[] Buttons =
        [INPUT_JUMP, INPUT_GRAB_LEFT, INPUT_GRAB_RIGHT, INPUT_KICK, INPUT_DUCK, INPUT_LIFT, INPUT_JUMP_DOUBLE, INPUT_RUN];

    readonly bool[] wanted = new bool[Buttons.Length];
    Pilots pilots = null!;
    Habit[] habits = [];
    int steps;

    public Actor Actor { get; private set; } = null!;

    /// <summary>The player's number, from 0; for habits that deal out roles.</summary>
    public int Number { get; private set; }

    public Dice Dice { get; private set; } = null!;

    /// <summary>The habit that made the last decision.</summary>
    public Habit? Doing { get; private set; }

    /// <summary>Where the hips are.</summary>
    public Vector3 Place => PlaceOf(Actor);

    public bool OnGround => Actor.controlHandeler.onGround;

    /// <summary>Takes each change of a control, with 1 for a button that is down, to the machine that this bruiser is steered from.</summary>
    public Action<string, float>? Relay { get; set; }

    InputState Input => Actor.inputHandler!;

    public static Vector3 PlaceOf(Actor actor) => actor.bodyHandeler.Hips.Position;

    /// <summary>Keeps a button down until the next decision.</summary>
    public void Hold(string button) => wanted[Array.IndexOf(Buttons, button)] = true;

    /// <summary>Whether the last decision keeps a button down.</summary>
    public bool Wants(string button) => wanted[Array.IndexOf(Buttons, button)];

    /// <summary>Presses a button for one decision; asked for again and again, it is hammered.</summary>
    public void Tap(string button)
    {
        if (!Input.GetDigitalInput(button)) Hold(button);
    }

    /// <summary>Reaches out with both hands, and keeps hold of what they have.</summary>
    public void Grab()
    {
        Hold(INPUT_GRAB_LEFT);
        Hold(INPUT_GRAB_RIGHT);
    }

    /// <summary>Reaches for a thing with both hands, and opens a hand that has caught something else.</summary>
    public void Grab(Transform thing)
    {
        var body = Actor.bodyHandeler;
        if (body.leftGrabJoint == null || IsPartOf(body.leftGrabTransform, thing)) Hold(INPUT_GRAB_LEFT);
        if (body.rightGrabJoint == null || IsPartOf(body.rightGrabTransform, thing)) Hold(INPUT_GRAB_RIGHT);
    }

    /// <summary>How many hands hold a thing, or a part of it.</summary>
    public int HandsOn(Transform thing) => HandsOn(Actor, thing);

    public static int HandsOn(Actor holder, Transform thing) =>
        (IsPartOf(holder.bodyHandeler.leftGrabTransform, thing) ? 1 : 0) + (IsPartOf(holder.bodyHandeler.rightGrabTransform, thing) ? 1 : 0);

    /// <summary>A bruiser who holds a thing, or a part of it.</summary>
    public static Actor? HolderOf(Transform thing)
    {
        foreach (var actor in Actor.CachedActors)
            if (actor.initialized && HandsOn(actor, thing) > 0) return actor;
        return null;
    }

    internal void Board(Pilots all, Actor actor, int number, GameModeEnum mode, Dice dice, Habit? only = null)
    {
        pilots = all;
        Actor = actor;
        Number = number;
        Dice = dice;
        habits = only is not null ? [only]
            : [.. Subclasses.Of<Habit>().Where(habit => habit.Suits(Scenes.Active.Name, mode)).OrderBy(static habit => habit.Urgency)];
        // The pilots decide in different steps, which spreads the work.
        steps = number;
    }

    protected override void OnStep()
    {
        if (Cross() || ++steps % StepsPerDecision != 0 || !Actor.initialized || Actor.inputHandler == null) return;
        if (Relay is null && Get<InputDriver>() is { } driver) driver.OverrideControl = true;
        if (!pilots.HaveBegun || Actor.actorState == Actor.ActorState.Dead) return;

        Array.Clear(wanted);
        Stand();
        Doing = null;
        foreach (var habit in habits)
        {
            if (!habit.Act(this)) continue;
            Doing = habit;
            break;
        }
        if (careful || OnGround) GetAhead();
        Write(careful ? Safe(stick) : stick);
    }

    void Write(Vector3 way)
    {
        Move(INPUT_HORIZONTAL_MOVEMENT, way.X);
        Move(INPUT_VERTICAL_MOVEMENT, way.Z);
        for (var i = 0; i < Buttons.Length; i++)
            if (Input.GetDigitalInput(Buttons[i]) != wanted[i]) Press(Buttons[i], wanted[i]);
    }

    void Move(string axis, float value)
    {
        if (Relay is null) Input.SetAnalogueInput(axis, value);
        else Relay(axis, value);
    }

    void Press(string button, bool down)
    {
        if (Relay is null) Input.SetDigitalInput(button, down);
        else Relay(button, down ? 1 : 0);
    }

    static bool IsPartOf(Transform? part, Transform thing) => part != null && (part == thing || part.IsBelow(thing));
}
