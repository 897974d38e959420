namespace Lumbervane.Common;

/// <summary>Two rows of two numbers.</summary>
public readonly record struct Matrix2x2(float m00, float m01, float m10, float m11)
{
    public static Matrix2x2 Identity => new(1, 0, 0, 1);

    public static Matrix2x2 Rotation(float angle) => RotationFromVec2(new Vector2(MathF.Cos(angle), MathF.Sin(angle)));
    public static Matrix2x2 RotationFromVec2(Vector2 vec) => new(vec.X, -vec.Y, vec.Y, vec.X);

    /// <summary>The angle, against the sense of <see cref="Rotation"/>.</summary>
    public static float Mat22GetAngle(Matrix2x2 matrix) => MathF.Atan2(matrix.m01, matrix.m00);

    /// <summary>The inverse; all zeros when there is none.</summary>
    public static Matrix2x2 Mat22Inverse(Matrix2x2 m)
    {
        var det = m.m00 * m.m11 - m.m01 * m.m10;
        var k = det == 0 ? 0 : 1 / det;
        return new Matrix2x2(m.m11 * k, -m.m01 * k, -m.m10 * k, m.m00 * k);
    }

    public static Vector2 operator *(Matrix2x2 m, Vector2 v) => new(m.m00 * v.X + m.m01 * v.Y, m.m10 * v.X + m.m11 * v.Y);
}
