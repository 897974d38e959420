namespace Lumbervane.Common;

/// <summary>The eight directions, clockwise.</summary>
public enum OctDir { Up, UpRight, Right, DownRight, Down, DownLeft, Left, UpLeft }

public static class OctDirX
{
    public static float AngleCW(OctDir to, OctDir from, float circumference) => (to - from) * circumference / 8;

    /// <summary>The direction nearest to an angle; half way the even one.</summary>
    public static OctDir ToSimpleDir(float angle, float up, float circumference) =>
        (OctDir)MathfX.Wrap((int)MathF.Round((angle - up) / (circumference / 8)), 8);

    /// <summary>On the ground; diagonals are longer than 1.</summary>
    public static Vector3 ToV3XZ(this OctDir direction) => direction switch
    {
        OctDir.Up => new Vector3(0, 0, 1),
        OctDir.UpRight => new Vector3(1, 0, 1),
        OctDir.Right => new Vector3(1, 0, 0),
        OctDir.DownRight => new Vector3(1, 0, -1),
        OctDir.Down => new Vector3(0, 0, -1),
        OctDir.DownLeft => new Vector3(-1, 0, -1),
        OctDir.Left => new Vector3(-1, 0, 0),
        _ => new Vector3(-1, 0, 1),
    };

    /// <summary>The direction in which a way leads over the ground.</summary>
    public static OctDir ToSimpleDirXZ(Vector3 vect)
    {
        if (vect.X == 0) return vect.Z > 0 ? OctDir.Up : OctDir.Down;
        if (vect.Z == 0) return vect.X > 0 ? OctDir.Right : OctDir.Left;
        var right = vect.X > 0;
        return VectorX.Direction(vect).Z switch
        {
            > 0.9238795f => OctDir.Up,
            < -0.9238795f => OctDir.Down,
            > 0.38268343f => right ? OctDir.UpRight : OctDir.UpLeft,
            > -0.38268343f => right ? OctDir.Right : OctDir.Left,
            _ => right ? OctDir.DownRight : OctDir.DownLeft,
        };
    }

    public static OctDir Negative(this OctDir dir) => (OctDir)(((int)dir + 4) % 8);

    public static v2i ToV2i(this OctDir direction) => new(direction.ToV3XZ().xz());
}
