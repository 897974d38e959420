using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>A cube map for reflections: six square pictures, in the order right, left, up, down, forward, back.</summary>
public sealed class CubeTexture : Texture
{
    const int Sides = 6;

    readonly GpuName name = new(GpuKind.Texture);

    /// <summary>Makes a cube map from the pixels of all six sides, one after the other, row 0 at the bottom.</summary>
    public CubeTexture(int size, ReadOnlySpan<byte> rgba) : base(size, size * Sides, rgba) => Wrap = Wrap.Clamp;

    internal override void Bind(GL gl, int unit)
    {
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        if (!name.Make())
        {
            gl.BindTexture(TextureTarget.TextureCubeMap, name.Name);
            return;
        }
        Gpu.Watch(this, name);
        gl.BindTexture(TextureTarget.TextureCubeMap, name.Name);
        var side = Width * Width * Channels;
        for (var i = 0; i < Sides; i++)
            gl.TexImage2D<byte>(TextureTarget.TextureCubeMapPositiveX + i, 0, InternalFormat.Rgba8, (uint)Width, (uint)Width, 0,
                PixelFormat.Rgba, PixelType.UnsignedByte, Flip(Pixels.Slice(i * side, side), Width));
        gl.GenerateMipmap(TextureTarget.TextureCubeMap);
        Filter(gl, TextureTarget.TextureCubeMap, mips: true, smooth: true, Wrap.Clamp);
    }
}
