/// <summary>How all trucks drive: along a heading drawn by chance, and back when they have left their box.</summary>
static class Wandering
{
    const float LongestHeading = 10, BackAlongX = 4, BackAlongZ = 2;

    /// <summary>A level push for each step, and the seconds for which it holds.</summary>
    public static (Vector3 Direction, float Seconds) Heading(float force) =>
        (new Vector3(Dice.Shared.Range(-1f, 1f), 0, Dice.Shared.Range(-1f, 1f)) * force, Dice.Shared.Range(0, LongestHeading));

    /// <summary>One step. Exactly on the box's edge a truck counts as where it was before.</summary>
    /// <param name="place">In the same space as the corners of the box.</param>
    public static void Push(Body body, Vector3 place, Vector3 min, Vector3 max, float force, Vector3 direction, ref bool outOfBounds)
    {
        var back = new Vector3(Inwards(place.X, min.X, max.X) * BackAlongX, 0, Inwards(place.Z, min.Z, max.Z) * BackAlongZ);
        if (back != Vector3.Zero) outOfBounds = true;
        else if (place.X > min.X && place.X < max.X && place.Z > min.Z && place.Z < max.Z) outOfBounds = false;
        body.Push(outOfBounds ? back * force : direction, PushKind.Velocity);
    }

    /// <summary>Twists a body so that one of its axes, taken a moment ahead of its spin, comes to point along a target.</summary>
    public static void Align(Body body, Vector3 axis, Vector3 target, float stability, float speed)
    {
        var spin = body.Spin;
        var ahead = Vector3.Transform(axis, Maths.AxisAngle(spin, spin.Length() * Maths.ToDegrees * stability / speed));
        body.Twist(Vector3.Cross(ahead, target * 10) * (speed * speed));
    }

    static int Inwards(float place, float min, float max) => place < min ? 1 : place > max ? -1 : 0;
}
