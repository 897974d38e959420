/*
 * Drives the actors on the stage by writing straight into their live input states once a step. At
 * random moments an actor is steered towards the nearest one still standing, while its buttons
 * flip on and off by chance. One dice serves them all, so the order of the actors decides who gets
 * which throw.
 */
using KZ.NetworkedInput;
using Voriz;

namespace KZ.Show;

/// <summary>Moves everybody at random, always towards somebody.</summary>
public sealed class Crowd : Component
{
    static readonly string[] Buttons =
        [InputState.INPUT_JUMP, InputState.INPUT_GRAB_LEFT, InputState.INPUT_GRAB_RIGHT, InputState.INPUT_KICK, InputState.INPUT_DUCK, InputState.INPUT_LIFT];

    readonly Dice dice = new(1);

    protected override void OnStep()
    {
        foreach (var actor in Actor.CachedActors)
            if (actor.inputHandler.Live() is { } input) Press(actor, input);
    }

    void Press(Actor actor, InputState input)
    {
        if (dice.Chance(0.03f))
        {
            var way = Nearest(actor) - actor.bodyHandeler.Hips.Position;
            // The random part is weaker than the pull, 0.5 against 0.9, so the course wavers but
            // still closes in.
            way = Maths.Direction(way with { Y = 0 }) * 0.9f + dice.Direction() * 0.5f;
            input.SetAnalogueInput(InputState.INPUT_HORIZONTAL_MOVEMENT, way.X);
            input.SetAnalogueInput(InputState.INPUT_VERTICAL_MOVEMENT, way.Z);
        }
        foreach (var button in Buttons)
        {
            var held = input.GetDigitalInput(button);
            // A held button is released after about 12 steps on average, and a free one pressed
            // after about 83.
            if (dice.Chance(held ? 0.08f : 0.012f)) input.SetDigitalInput(button, !held);
        }
    }

    static Vector3 Nearest(Actor actor)
    {
        // With nobody else standing this stays at zero, which sends the actor to the middle of the
        // stage.
        var best = Vector3.Zero;
        var least = float.MaxValue;
        foreach (var other in Actor.CachedActors)
        {
            var distance = Vector3.DistanceSquared(other.bodyHandeler.Hips.Position, actor.bodyHandeler.Hips.Position);
            if (other == actor || other.IsLimp || distance >= least) continue;
            (best, least) = (other.bodyHandeler.Hips.Position, distance);
        }
        return best;
    }
}
