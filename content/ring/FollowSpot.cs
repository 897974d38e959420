/*
 * Picks a target in each late frame, eases the aim towards it and turns the lamp there; `Add` sets
 * up the light and a visible cone of the same angle.
 */
using Voriz;

namespace KZ.Content;

/// <summary>A spotlight that follows one living bruiser after another, and sweeps the mat while there is none left for it.</summary>
sealed class FollowSpot : Component
{
    const float Angle = 17, Brightness = 0.8f, SecondsEach = 9;

    Vector3 aim;
    int number;
    float age;

    /// <param name="number">The number of the light. Each follows a different bruiser.</param>
    public static void Add(Piece lamp, int number, Colour colour)
    {
        var reach = lamp.Transform.Position.Length();
        lamp.With<FollowSpot>(spot => spot.number = number).Add<Light>(light =>
        {
            light.Kind = LightKind.Spot;
            light.Colour = colour;
            light.SpotAngle = Angle;
            light.Range = reach * 3;
            light.Intensity = Brightness * reach * reach;
        });

        var length = reach * 1.25f;
        LightCone.Add(lamp.Group("Beam", angles: new(90, 0, 0)), 0.3f, length * MathF.Tan(Angle / 2 * Maths.ToRadians), length,
            colour.WithAlpha(0.14f));
    }

    protected override void OnLateFrame()
    {
        age += Clock.Delta;
        // The exponential makes the easing independent of the frame rate: about 95% of the way to
        // a still target in one second.
        aim = Vector3.Lerp(aim, Wanted(), 1 - MathF.Exp(-3 * Clock.Delta));
        Transform.LookAt(aim);
    }

    Vector3 Wanted()
    {
        var living = 0;
        foreach (var actor in Actor.CachedActors) living += actor.actorState != Actor.ActorState.Dead ? 1 : 0;
        // With five living, light 1 at age 20 gets (1 + 2 × 3) % 5 = 2, the third of them. With
        // three or fewer there is no rotation. A light without a bruiser gets -1, which never
        // counts down to zero, so the sweep below is used.
        var turn = number < living ? (number + (living > 3 ? (int)(age / SecondsEach) * 3 : 0)) % living : -1;
        foreach (var actor in Actor.CachedActors)
            if (actor.actorState != Actor.ActorState.Dead && turn-- == 0) return actor.bodyHandeler.Hips.PartTransform.DrawnPosition;
        return Seats.PointAt(age * 50 + number * 120, 2.4f);
    }
}
