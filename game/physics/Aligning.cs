namespace KZ.Utils;

/// <summary>Torques that align bodies.</summary>
public static class Aligning
{
    /// <summary>
    /// Turns an axis of a body towards a target, for one step. It works like a spring from the position that the axis is about to reach.
    /// </summary>
    /// <param name="target">The direction to turn to. The longer it is, the stronger is the torque.</param>
    /// <param name="stability">How far ahead the position is predicted. More of that damps the movement.</param>
    public static void Align(this Body body, Vector3 axis, Vector3 target, float stability, float speed)
    {
        var spin = body.Spin;
        var rate = spin.Length();
        if (rate > 1e-6f) axis = Vector3.Transform(axis, Quaternion.CreateFromAxisAngle(spin / rate, rate * stability / speed));
        var torque = Vector3.Cross(axis, target * 10) * (speed * speed);
        if (Maths.IsFinite(torque)) body.Twist(torque);
    }

    /// <summary>Turns an axis of a body towards a goal, like opposite changes of velocity at the two ends of the axis.</summary>
    /// <remarks>Two real pushes would depend on the body's position in the world, and would round its velocity away.</remarks>
    public static void Couple(this Body body, Vector3 axis, Vector3 goal) =>
        body.Twist(Vector3.Cross(axis, goal) * (2 * body.Mass), PushKind.Impulse);
}
