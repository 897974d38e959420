namespace Toybox;

/// <summary>Small maths that the whole game shares. Angles are degrees.</summary>
public static class Maths
{
    public const float ToRadians = MathF.PI / 180;
    public const float ToDegrees = 180 / MathF.PI;

    public static float Lerp(float from, float to, float amount) => from + (to - from) * Math.Clamp(amount, 0, 1);

    /// <summary>The signed difference from one angle to another by the shorter way, from -180 to 180.</summary>
    public static float AngleBetween(float from, float to)
    {
        var way = (to - from) % 360;
        return way > 180 ? way - 360 : way < -180 ? way + 360 : way;
    }

    public static float MoveTowards(float from, float to, float step) =>
        Math.Abs(to - from) <= step ? to : from + MathF.CopySign(step, to - from);

    public static Vector3 MoveTowards(Vector3 from, Vector3 to, float step)
    {
        var way = to - from;
        var length = way.Length();
        return length <= step || length == 0 ? to : from + way / length * step;
    }

    /// <summary>Rotates towards a rotation by so many degrees at most.</summary>
    public static Quaternion TurnTowards(Quaternion from, Quaternion to, float degrees)
    {
        var angle = Angle(from, to);
        return angle <= degrees || angle == 0 ? to : Quaternion.Slerp(from, to, degrees / angle);
    }

    /// <summary>The angle between two rotations.</summary>
    public static float Angle(Quaternion a, Quaternion b) => 2 * MathF.Acos(Math.Clamp(Math.Abs(Quaternion.Dot(a, b)), 0, 1)) * ToDegrees;

    /// <summary>The angle between two directions; 0 when one of them is the zero vector.</summary>
    public static float Angle(Vector3 a, Vector3 b)
    {
        var lengths = MathF.Sqrt(a.LengthSquared() * b.LengthSquared());
        return lengths < 1e-15f ? 0 : MathF.Acos(Math.Clamp(Vector3.Dot(a, b) / lengths, -1, 1)) * ToDegrees;
    }

    /// <summary>The normalised vector, or zero for a vector without length.</summary>
    public static Vector3 Direction(Vector3 vector) => vector.LengthSquared() < 1e-12f ? Vector3.Zero : Vector3.Normalize(vector);

    /// <summary>Interpolates between two vectors along an arc: the direction by angle, the length linearly.</summary>
    public static Vector3 Slerp(Vector3 from, Vector3 to, float amount)
    {
        amount = Math.Clamp(amount, 0, 1);
        float start = from.Length(), end = to.Length();
        if (start < 1e-5f || end < 1e-5f) return Vector3.Lerp(from, to, amount);
        var turn = Quaternion.Slerp(Quaternion.Identity, FromTo(from, to), amount);
        return Vector3.Transform(from / start, turn) * (start + (end - start) * amount);
    }

    /// <summary>Projects a vector onto the plane with a normal.</summary>
    public static Vector3 OnPlane(Vector3 vector, Vector3 normal) => vector - normal * Vector3.Dot(vector, normal) / normal.LengthSquared();

    public static bool IsFinite(Vector3 vector) => float.IsFinite(vector.X + vector.Y + vector.Z);
    public static bool IsFinite(Quaternion rotation) => float.IsFinite(rotation.X + rotation.Y + rotation.Z + rotation.W);

    /// <summary>The rotation by Euler angles: about z, then x, then y.</summary>
    public static Quaternion FromEuler(Vector3 degrees) =>
        Quaternion.CreateFromYawPitchRoll(degrees.Y * ToRadians, degrees.X * ToRadians, degrees.Z * ToRadians);

    public static Quaternion FromEuler(float x, float y, float z) => FromEuler(new Vector3(x, y, z));

    /// <summary>The Euler angles of a rotation, from 0 to below 360.</summary>
    public static Vector3 ToEuler(Quaternion q)
    {
        var sine = 2 * (q.W * q.X - q.Y * q.Z) / q.LengthSquared();
        Vector3 angles;
        if (MathF.Abs(sine) > 0.99999f)
        {
            // Gimbal lock: looking straight up or down, yaw and roll turn about the same axis. All of it counts as yaw.
            angles = new Vector3(MathF.CopySign(90, sine), 2 * MathF.Atan2(q.Y, q.W) * ToDegrees, 0);
        }
        else
        {
            angles = new Vector3(
                MathF.Asin(sine) * ToDegrees,
                MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y)) * ToDegrees,
                MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z)) * ToDegrees);
        }
        return new Vector3(Wrap(angles.X), Wrap(angles.Y), Wrap(angles.Z));

        static float Wrap(float angle)
        {
            angle %= 360;
            if (angle < 0) angle += 360;
            return angle >= 360 ? 0 : angle;
        }
    }

    /// <summary>The rotation that looks along a direction, with its up side as close to up as possible.</summary>
    public static Quaternion LookRotation(Vector3 forward, Vector3 up)
    {
        forward = Direction(forward);
        if (forward == Vector3.Zero) return Quaternion.Identity;
        var right = Direction(Vector3.Cross(up, forward));
        if (right == Vector3.Zero) return FromTo(Vector3.UnitZ, forward);
        up = Vector3.Cross(forward, right);
        return Quaternion.Normalize(Quaternion.CreateFromRotationMatrix(new Matrix4x4(
            right.X, right.Y, right.Z, 0, up.X, up.Y, up.Z, 0, forward.X, forward.Y, forward.Z, 0, 0, 0, 0, 1)));
    }

    /// <summary>The shortest rotation from one direction to another.</summary>
    public static Quaternion FromTo(Vector3 from, Vector3 to)
    {
        from = Direction(from);
        to = Direction(to);
        var cosine = Vector3.Dot(from, to);
        if (cosine > 0.999999f) return Quaternion.Identity;
        if (cosine < -0.999999f)
        {
            var across = Vector3.Cross(MathF.Abs(from.X) < 0.9f ? Vector3.UnitX : Vector3.UnitY, from);
            return Quaternion.CreateFromAxisAngle(Vector3.Normalize(across), MathF.PI);
        }
        var axis = Vector3.Cross(from, to);
        return Quaternion.Normalize(new Quaternion(axis, 1 + cosine));
    }

    /// <summary>A rotation by degrees about an axis.</summary>
    public static Quaternion AxisAngle(Vector3 axis, float degrees) => Quaternion.CreateFromAxisAngle(Direction(axis), degrees * ToRadians);

    /// <summary>Moves a value towards a goal like a critically damped spring, without overshooting.</summary>
    /// <param name="time">Roughly the seconds until the goal is reached.</param>
    /// <param name="step">The seconds since the last call.</param>
    public static float SmoothDamp(float value, float goal, ref float speed, float time, float step, float fastest = float.PositiveInfinity)
    {
        var along = new Vector3(speed, 0, 0);
        var smoothed = SmoothDamp(new Vector3(value, 0, 0), new Vector3(goal, 0, 0), ref along, time, step, fastest);
        speed = along.X;
        return smoothed.X;
    }

    public static Vector3 SmoothDamp(
        Vector3 value, Vector3 goal, ref Vector3 speed, float time, float step, float fastest = float.PositiveInfinity)
    {
        if (step <= 0) return value;
        time = Math.Max(time, 0.0001f);
        var omega = 2 / time;
        var x = omega * step;
        var decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
        var way = value - goal;
        var longest = fastest * time;
        if (way.Length() > longest) way = Vector3.Normalize(way) * longest;
        var reached = value - way;
        var momentum = (speed + way * omega) * step;
        speed = (speed - momentum * omega) * decay;
        var result = reached + (way + momentum) * decay;
        if (Vector3.Dot(goal - value, result - goal) <= 0) return result;
        speed = Vector3.Zero;
        return goal;
    }

    /// <summary>The matrix that scales, then turns, then moves.</summary>
    public static Matrix4x4 Pose(Vector3 position, Quaternion rotation, Vector3 scale) =>
        (Matrix4x4.CreateScale(scale) * Matrix4x4.CreateFromQuaternion(rotation)) with { Translation = position };
}
