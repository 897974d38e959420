/// <summary>Movement of all trucks: in random directions, and back when they have left their area.</summary>
static class Wandering
{
    const float LongestHeading = 10, BackAlongX = 4, BackAlongZ = 2;

    /// <summary>A random horizontal push for each physics step, and the seconds for which it holds.</summary>
    public static (Vector3 Direction, float Seconds) Heading(float force) =>
        (new Vector3(Dice.Shared.Range(-1f, 1f), 0, Dice.Shared.Range(-1f, 1f)) * force, Dice.Shared.Range(0, LongestHeading));

    /// <summary>Pushes a truck for one physics step. Exactly on the edge of its area, a truck keeps its last state.</summary>
    /// <param name="place">Position in the same space as the corners of the area.</param>
    public static void Push(Body body, Vector3 place, Vector3 min, Vector3 max, float force, Vector3 direction, ref bool outOfBounds)
    {
        var back = new Vector3(Inwards(place.X, min.X, max.X) * BackAlongX, 0, Inwards(place.Z, min.Z, max.Z) * BackAlongZ);
        if (back != Vector3.Zero) outOfBounds = true;
        else if (place.X > min.X && place.X < max.X && place.Z > min.Z && place.Z < max.Z) outOfBounds = false;
        body.Push(outOfBounds ? back * force : direction, PushKind.Velocity);
    }

    /// <summary>
    /// Turns a body so that one of its axes points along a target. The axis is predicted from the spin, which damps the turn.
    /// </summary>
    public static void Align(Body body, Vector3 axis, Vector3 target, float stability, float speed)
    {
        var spin = body.Spin;
        var ahead = Vector3.Transform(axis, Maths.AxisAngle(spin, spin.Length() * Maths.ToDegrees * stability / speed));
        body.Twist(Vector3.Cross(ahead, target * 10) * (speed * speed));
    }

    static int Inwards(float place, float min, float max) => place < min ? 1 : place > max ? -1 : 0;
}
