namespace KZ.Utils;

/// <summary>Turns bodies by torque alone.</summary>
public static class Aligning
{
    /// <summary>Turns an axis of a body towards a target for one step, like a spring that aims at where the axis is about to be.</summary>
    /// <param name="target">Its length counts: a longer one pulls harder.</param>
    /// <param name="stability">How far ahead the spring looks; more is calmer.</param>
    public static void Align(this Body body, Vector3 axis, Vector3 target, float stability, float speed)
    {
        var spin = body.Spin;
        var rate = spin.Length();
        if (rate > 1e-6f) axis = Vector3.Transform(axis, Quaternion.CreateFromAxisAngle(spin / rate, rate * stability / speed));
        var torque = Vector3.Cross(axis, target * 10) * (speed * speed);
        if (Maths.IsFinite(torque)) body.Twist(torque);
    }

    /// <summary>Swings an axis of a body towards a goal, as opposite changes of velocity at the two ends of the axis would.</summary>
    /// <remarks>As two real pushes they would turn it by where it is in the world, and round its velocity away.</remarks>
    public static void Couple(this Body body, Vector3 axis, Vector3 goal) =>
        body.Twist(Vector3.Cross(axis, goal) * (2 * body.Mass), PushKind.Impulse);
}
