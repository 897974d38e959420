using KZ.Game;
using Voriz;

namespace KZ.Content;

/// <summary>
/// The final event of a stage on the water: the plug is pulled, and a growing whirlpool takes one swimmer after the other. The farthest go
/// last.
/// </summary>
public sealed class Whirlpool : Component
{
    /// <summary>The accelerations of a swimmer in the whirlpool, in metres a second squared: inwards, round and down.</summary>
    const float Inwards = 5, Round = 7, Down = 4;

    const float Lead = 3;

    /// <summary>
    /// The seconds from one swimmer's end to the next one's turn, and those after which the next doesn't wait any longer. If the last two
    /// went down together, nobody would win.
    /// </summary>
    const float Between = 1, TooLong = 10;

    /// <summary>How deep the hips of somebody who goes down are. Whoever stands on steps stays above it.</summary>
    const float Under = 1;

    float growth, reach, pause;

    /// <summary>Adds the whirlpool as the stage's final event.</summary>
    /// <param name="at">The eye of the whirlpool, on the surface.</param>
    /// <param name="also">A further effect of the event, which runs on every machine.</param>
    /// <param name="growth">The growth of the whirlpool in metres a second.</param>
    public static void Add(Stage stage, Vector3 at, Action? also = null, float radius = 9, float growth = 1)
    {
        var plug = stage.Group("Plug", at).Add<Whirlpool>(made =>
        {
            made.growth = growth;
            made.reach = growth * Lead;
            made.Enabled = false;
        });
        Piece? whirl = null;
        stage.VisualOnly(() => whirl = Whirl(stage, at, radius, growth));
        stage.At(100, Escalation.Final, Gurgle, Pull, Lead);

        void Gurgle()
        {
            whirl?.Object.SetActive(true);
            MachineSounds.Play("plug-gurgle", at, volume: 1);
        }

        void Pull()
        {
            if (!stage.CatchingUp) MachineSounds.Play("plug-gurgle", at, volume: 1, pitch: 0.7f);
            whirl?.Object.SetActive(true);
            plug.Enabled = Stage.HasAuthority;
            also?.Invoke();
        }
    }

    protected override void OnStep()
    {
        if (GameManagerNew.Instance is not { CurrentState: GameManagerNew.GameState.Active })
        {
            SpareWinners();
            return;
        }
        reach += growth * Clock.Step;
        pause -= Clock.Step;
        if (pause <= 0 && Nearest().Live() is { } next)
        {
            pause = TooLong;
            foreach (var part in next.bodyHandeler.MovingParts) part.PartBuoyancy.Live()?.IsEnabled = false;
        }

        var drowns = false;
        foreach (var actor in Actor.CachedActors)
        {
            if (!actor.initialized || actor.actorState == Actor.ActorState.Dead) continue;
            foreach (var part in actor.bodyHandeler.MovingParts)
            {
                if (part.PartBuoyancy.Live() is not { IsEnabled: false } buoyancy || buoyancy.Liquid == null) continue;
                var inwards = Maths.Direction((Transform.Position - part.Position) with { Y = 0 });
                var pull = inwards * Inwards + Vector3.Cross(inwards, Vector3.UnitY) * Round - Vector3.UnitY * Down;
                part.PartRigidbody!.Push(pull, PushKind.Acceleration);
                drowns |= actor.bodyHandeler.Hips.Position.Y < Transform.Position.Y - Under;
            }
        }
        // Whoever has just been taken is not under yet.
        if (!drowns && pause < TooLong - Between) pause = Math.Min(pause, Between);
    }

    /// <summary>Whoever has won floats to celebrate, also one who was on the way down.</summary>
    static void SpareWinners()
    {
        foreach (var actor in Actor.CachedActors)
        {
            if (!actor.initialized || actor.actorState == Actor.ActorState.Dead) continue;
            foreach (var part in actor.bodyHandeler.MovingParts) part.PartBuoyancy.Live()?.IsEnabled = true;
        }
    }

    /// <summary>The nearest swimmer in reach who still floats.</summary>
    Actor? Nearest()
    {
        Actor? nearest = null;
        var least = reach;
        foreach (var actor in Actor.CachedActors)
        {
            if (!actor.initialized || actor.actorState == Actor.ActorState.Dead) continue;
            if (actor.bodyHandeler.Hips.PartBuoyancy.Live() is not { IsEnabled: true } buoyancy || buoyancy.Liquid == null) continue;
            var distance = ((actor.bodyHandeler.Hips.Position - Transform.Position) with { Y = 0 }).Length();
            if (distance < least) (nearest, least) = (actor, distance);
        }
        return nearest;
    }

    /// <summary>The arms of foam that wind into the eye; they grow outwards from it.</summary>
    static Piece Whirl(Stage stage, Vector3 at, float radius, float growth)
    {
        var whirl = stage.Show("Whirl", at, () =>
        {
            var foam = new StuffSet();
            for (var i = 0; i < 4 * 30; i++)
            {
                var along = (i / 4 + 1) / 30f;
                var angle = i % 4 * 90 + along * 260;
                var size = 0.15f + 0.5f * MathF.Sin(along * MathF.PI);
                foam.Egg(Stuff.Cotton, Seats.PointAt(angle, along * radius), new(size * 1.9f, 0.12f, size * 0.7f), new(0, angle - 20, 0), 8);
            }
            return foam;
        }).Shadowless().Animated((arms, time) =>
            (arms.LocalEulerAngles, arms.LocalScale) = (new Vector3(0, time * -130, 0), new Vector3(Math.Min(time * growth / radius + 0.05f, 1))));
        whirl.Object.SetActive(false);
        return whirl;
    }
}
