using Skein.Utils;
using Wire;

namespace Skein.StateSync.Syncs;

/// <summary>
/// Puts a welded part of a ragdoll where it rests on the server, such as a hand that holds on. A client works a part out from those
/// above it, so one lost packet would shift a hand by which a swaying figure hangs, and a weld that gives under a load would look stiff.
/// </summary>
/// <remarks>The server detects rest and sends the pose in the world; clients blend to it.</remarks>
sealed class RestCorrection(RagdollPart part)
{
    /// <summary>Seconds without movement after which a part rests.</summary>
    const double RestDelay = 0.5;

    /// <summary>Thresholds of movement. A resting part has left only when it is some times as far off.</summary>
    const float Metres = 0.015f, Degrees = 0.4f, LeaveFactor = 4;

    /// <summary>A client ignores a rest pose further off than this: the part has left, and the news is still on its way.</summary>
    const float MostMetres = 0.6f, MostDegrees = 12;

    /// <summary>The same for a carried part, which only its weld moves: a figure that runs off must not leave its belly behind.</summary>
    const float MostCarriedMetres = 0.1f;

    /// <summary>Seconds of the blend to the rest pose, and back.</summary>
    const float BlendTime = 0.1f;

    /// <summary>Ranges of the 16-bit numbers on the wire.</summary>
    const float PositionRange = 100, AngleRange = 360;

    bool rests;
    (Vector3 Position, Quaternion Rotation) rest;

    /// <summary>On the server: where the part and the figure's root were when the part last moved, and when.</summary>
    (Vector3 Position, Quaternion Rotation) moved;
    Vector3 rootMoved;
    double movedAt;

    /// <summary>On a client: how far the blend is.</summary>
    float weight;

    /// <summary>
    /// Whether clients would get the pose wrong: the figure sways about the resting part, or its weld gives and it has no router.
    /// </summary>
    bool NeedsCorrection =>
        Vector3.Distance(part.Root.Transform.Position, rootMoved) > Metres || (part.Sync == null && part.Bend > Degrees);

    /// <summary>On the server: detects rest and leaving. Returns whether there is news for the clients.</summary>
    public bool Detect()
    {
        if (!part.IsWhole) return false;
        var hasLeft = rests && IsOff(rest, LeaveFactor);
        if (hasLeft) rests = false;
        if (IsOff(moved))
        {
            moved = (part.Transform.Position, part.Transform.Rotation);
            rootMoved = part.Root.Transform.Position;
            movedAt = Clock.RealNow;
        }
        if (Clock.RealNow - movedAt < RestDelay || !(rests ? IsOff(rest) : NeedsCorrection)) return hasLeft;
        rests = true;
        rest = (part.Transform.Position, part.Transform.Rotation);
        return true;
    }

    public void Write(NetworkWriter writer)
    {
        writer.Write(rests);
        if (!rests) return;
        Write(writer, rest.Position, PositionRange);
        Write(writer, Maths.ToEuler(rest.Rotation), AngleRange);
    }

    public void Read(NetworkReader reader)
    {
        rests = reader.ReadBoolean();
        if (rests) rest = (ReadVector(reader, PositionRange), Maths.FromEuler(ReadVector(reader, AngleRange)));
    }

    /// <summary>On a client: blends the part's pose of this frame to the rest pose, or back.</summary>
    public void Apply()
    {
        var isNear = Vector3.Distance(rest.Position, part.Position) < (part.Sync == null ? MostCarriedMetres : MostMetres);
        var holds = rests && isNear && Maths.Angle(rest.Rotation, part.Rotation) < MostDegrees;
        weight = isNear && part.Driven ? Math.Clamp(weight + (holds ? Clock.Delta : -Clock.Delta) / BlendTime, 0, 1) : 0;
        if (weight > 0) part.Pull(rest.Position, rest.Rotation, weight);
    }

    bool IsOff((Vector3 Position, Quaternion Rotation) pose, float times = 1) =>
        Vector3.Distance(part.Transform.Position, pose.Position) > Metres * times
        || Maths.Angle(part.Transform.Rotation, pose.Rotation) > Degrees * times;

    static void Write(NetworkWriter writer, Vector3 value, float range)
    {
        for (var i = 0; i < 3; i++) writer.Write(NetworkCompression.Downcast(value[i], range));
    }

    static Vector3 ReadVector(NetworkReader reader, float range) =>
        new(NetworkCompression.Upcast(reader.ReadInt16(), range), NetworkCompression.Upcast(reader.ReadInt16(), range),
            NetworkCompression.Upcast(reader.ReadInt16(), range));
}
