using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>
/// A texture of random numbers for the shaders' smooth noise (shaders/noise.glsl). Reading it costs far less than computing them
/// for each pixel.
/// </summary>
/// <remarks>
/// The corners of a grid cell have its own number and those 1, 57 and 58 further on. For each cell the texture holds what it takes
/// to interpolate between the four random values: the first one, the change across, the change upwards, and what both together add.
/// </remarks>
static class NoiseTexture
{
    const int Side = 128;

    [KeptOnReset("made anew for the next window")] static readonly GpuName Texture = new(GpuKind.Texture);

    /// <summary>Binds the texture to the unit that is reserved for it.</summary>
    public static void Bind(GL gl)
    {
        var fresh = Texture.Make();
        gl.ActiveTexture(TextureUnit.Texture7);
        gl.BindTexture(TextureTarget.Texture2D, Texture.Name);
        if (!fresh) return;
        gl.TexImage2D<float>(TextureTarget.Texture2D, 0, InternalFormat.Rgba16f, Side, Side, 0, PixelFormat.Rgba, PixelType.Float, Sums());
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Nearest);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)TextureMagFilter.Nearest);
    }

    static float[] Sums()
    {
        const int count = Side * Side;
        var sums = new float[count * 4];
        for (var cell = 0; cell < count; cell++)
        {
            float here = Die(cell), right = Die(cell + 1), above = Die(cell + 57), across = Die(cell + 58);
            sums[cell * 4] = here;
            sums[cell * 4 + 1] = right - here;
            sums[cell * 4 + 2] = above - here;
            sums[cell * 4 + 3] = here - right - above + across;
        }
        return sums;

        // Rounded to steps that half precision holds exactly, or neighbouring cells would not meet.
        static float Die(int number)
        {
            number %= count;
            var part = Fraction((number < count / 2 ? number : number - count) * 0.1031f);
            part *= part + 33.33f;
            return MathF.Round(Fraction(part * (part + part)) * 1024) / 1024;
        }

        static float Fraction(float number) => number - MathF.Floor(number);
    }
}
