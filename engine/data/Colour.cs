namespace Toybox;

/// <summary>A display colour. Values are not clamped: glow lies above 1, and some looks use negative ones.</summary>
public readonly struct Colour(float r, float g, float b, float a = 1) : IEquatable<Colour>
{
    public readonly float R = r, G = g, B = b, A = a;

    public static Colour White => new(1, 1, 1);
    public static Colour Black => new(0, 0, 0);
    public static Colour Clear => new(0, 0, 0, 0);
    public static Colour Grey => new(0.5f, 0.5f, 0.5f);

    /// <summary>Reads a text such as "FFD138" or "#FFD138CC"; null when it is no colour.</summary>
    public static Colour? FromHex(ReadOnlySpan<char> text)
    {
        if (text.StartsWith("#")) text = text[1..];
        if (text.Length is not (6 or 8)) return null;
        if (!uint.TryParse(text, System.Globalization.NumberStyles.AllowHexSpecifier, null, out var value)) return null;
        if (text.Length == 6) value = value << 8 | 255;
        return new Colour((value >> 24) / 255f, (value >> 16 & 255) / 255f, (value >> 8 & 255) / 255f, (value & 255) / 255f);
    }

    /// <summary>Makes a colour from hue, saturation and value, each from 0 to 1.</summary>
    public static Colour FromHsv(float hue, float saturation, float value)
    {
        hue = (hue - MathF.Floor(hue)) * 6;
        return new Colour(Part(5), Part(3), Part(1));

        float Part(float n)
        {
            var k = (n + hue) % 6;
            return value - value * saturation * Math.Clamp(Math.Min(k, 4 - k), 0, 1);
        }
    }

    /// <summary>Hue, saturation and value, each from 0 to 1.</summary>
    public (float Hue, float Saturation, float Value) ToHsv()
    {
        float most = Math.Max(R, Math.Max(G, B)), span = most - Math.Min(R, Math.Min(G, B));
        if (span <= 0) return (0, 0, most);
        var hue = most == R ? (G - B) / span : most == G ? 2 + (B - R) / span : 4 + (R - G) / span;
        return ((hue + 6) % 6 / 6, span / most, most);
    }

    /// <summary>The colour as "RRGGBBAA".</summary>
    public string ToHex()
    {
        return $"{Byte(R):X2}{Byte(G):X2}{Byte(B):X2}{Byte(A):X2}";

        static int Byte(float part) => (int)MathF.Round(Math.Clamp(part, 0, 1) * 255);
    }

    public Colour WithAlpha(float alpha) => new(R, G, B, alpha);

    /// <summary>Interpolates between two colours; the amount is clamped to 0 to 1.</summary>
    public static Colour Lerp(Colour from, Colour to, float amount) => from + (to - from) * Math.Clamp(amount, 0, 1);

    public static Colour operator +(Colour a, Colour b) => new(a.R + b.R, a.G + b.G, a.B + b.B, a.A + b.A);
    public static Colour operator -(Colour a, Colour b) => new(a.R - b.R, a.G - b.G, a.B - b.B, a.A - b.A);
    public static Colour operator *(Colour a, float factor) => new(a.R * factor, a.G * factor, a.B * factor, a.A * factor);
    public static Colour operator *(Colour a, Colour b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    /// <summary>Whether two colours are nearly equal: their squared distance is below 1e-10.</summary>
    public static bool operator ==(Colour a, Colour b) => ((Vector4)a - (Vector4)b).LengthSquared() < 1e-10f;
    public static bool operator !=(Colour a, Colour b) => !(a == b);

    public static implicit operator Vector4(Colour colour) => new(colour.R, colour.G, colour.B, colour.A);
    public static implicit operator Colour(Vector4 value) => new(value.X, value.Y, value.Z, value.W);

    public bool Equals(Colour other) => R.Equals(other.R) && G.Equals(other.G) && B.Equals(other.B) && A.Equals(other.A);
    public override bool Equals(object? other) => other is Colour colour && Equals(colour);
    public override int GetHashCode() => HashCode.Combine(R, G, B, A);
    public override string ToString() => $"({R:0.###}, {G:0.###}, {B:0.###}, {A:0.###})";
}
