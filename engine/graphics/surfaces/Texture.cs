using Silk.NET.OpenGL;
using StbImageSharp;

namespace Toybox;

public enum Wrap { Repeat, Clamp }

/// <summary>A texture. Pixels are display colours, four bytes each, row 0 at the bottom.</summary>
public class Texture : Asset
{
    protected const int Channels = 4;

    byte[] pixels = [];
    readonly GpuName name = new(GpuKind.Texture);
    int dirtyFrom = int.MaxValue, dirtyTo;
    bool stale = true, resized;
    int settings;
    Wrap wrap = Wrap.Repeat;
    bool smooth = true;

    /// <summary>Makes a texture from pixels; without any it is transparent.</summary>
    public Texture(int width, int height, ReadOnlySpan<byte> rgba = default, bool mips = false)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(width);
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(height);
        Width = width;
        Height = height;
        Mips = mips;
        if (this is CameraTexture or RenderTarget) return;
        pixels = new byte[width * height * Channels];
        if (rgba.Length > 0) rgba.CopyTo(pixels);
    }

    public int Width { get; protected set; }
    public int Height { get; protected set; }

    /// <summary>Whether the texture has smaller copies for the distance (mipmaps).</summary>
    public bool Mips { get; private set; }

    /// <summary>How the texture continues beyond its edge.</summary>
    public Wrap Wrap
    {
        get => wrap;
        set
        {
            wrap = value;
            stale = true;
        }
    }

    /// <summary>Whether pixels are interpolated when the texture is enlarged.</summary>
    public bool Smooth
    {
        get => smooth;
        set
        {
            smooth = value;
            stale = true;
        }
    }

    /// <summary>Whether the largest mipmap is used whatever the settings say, as for everything that the interface has drawn.</summary>
    internal bool KeepsMips
    {
        get;
        set
        {
            stale |= field != value;
            field = value;
        }
    }

    /// <summary>All pixels; call <see cref="Changed"/> after writing to them.</summary>
    public Span<byte> Pixels => pixels;

    public void Changed() => MarkDirty(0, Height);

    /// <summary>Changes the size and clears the texture. Materials that use it go on doing so.</summary>
    public void Resize(int width, int height, bool mips)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(width);
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(height);
        Width = width;
        Height = height;
        Mips = mips;
        pixels = new byte[width * height * Channels];
        resized = true;
    }

    /// <summary>
    /// Replaces a part of the pixels. The rows lie one after the other, the lowest first; what lies outside the texture is left
    /// out.
    /// </summary>
    public void SetPixels(int x, int y, int width, int height, ReadOnlySpan<byte> rgba)
    {
        if (rgba.Length < width * height * Channels) throw new ArgumentException("There are fewer pixels than the part needs.", nameof(rgba));
        int left = Math.Max(x, 0), right = Math.Min(x + width, Width), bottom = Math.Max(y, 0), top = Math.Min(y + height, Height);
        if (left >= right || bottom >= top) return;
        for (var row = bottom; row < top; row++)
            rgba.Slice(((row - y) * width + left - x) * Channels, (right - left) * Channels).CopyTo(pixels.AsSpan((row * Width + left) * Channels));
        MarkDirty(bottom, top);
    }

    public Colour GetPixel(int x, int y)
    {
        var at = (Math.Clamp(y, 0, Height - 1) * Width + Math.Clamp(x, 0, Width - 1)) * Channels;
        return new Colour(pixels[at] / 255f, pixels[at + 1] / 255f, pixels[at + 2] / 255f, pixels[at + 3] / 255f);
    }

    /// <summary>Reads a PNG or JPEG file; null with a warning when it cannot be read.</summary>
    public static Texture? FromFile(string path, bool mips = true)
    {
        try
        {
            var texture = FromBytes(File.ReadAllBytes(path), mips);
            texture.Name = Path.GetFileNameWithoutExtension(path);
            return texture;
        }
        catch (Exception error)
        {
            Log.Warning($"The picture \"{Path.GetFileName(path)}\" could not be read: {error.Message}");
            return null;
        }
    }

    /// <summary>Reads a texture from the bytes of a PNG or JPEG file.</summary>
    /// <param name="longestSide">
    /// The largest width or height. A small file can hold a huge picture, so set this for files from outside the game.
    /// </param>
    public static Texture FromBytes(byte[] file, bool mips = true, int longestSide = int.MaxValue)
    {
        if (ImageInfo.FromStream(new MemoryStream(file)) is { } size && Math.Max(size.Width, size.Height) > longestSide)
            throw new InvalidDataException($"A picture of {size.Width} by {size.Height} is too large.");
        var image = ImageResult.FromMemory(file, ColorComponents.RedGreenBlueAlpha);
        return new Texture(image.Width, image.Height, Flip(image.Data, image.Width), mips);
    }

    /// <summary>The pixels with the upper row first, as files and cursors need them.</summary>
    internal byte[] Upright() => Flip(pixels, Width);

    internal static byte[] Flip(ReadOnlySpan<byte> from, int width)
    {
        var line = width * Channels;
        var flipped = new byte[from.Length];
        for (var at = 0; at < from.Length; at += line) from.Slice(at, line).CopyTo(flipped.AsSpan(from.Length - line - at));
        return flipped;
    }

    void MarkDirty(int from, int to)
    {
        dirtyFrom = Math.Min(dirtyFrom, from);
        dirtyTo = Math.Max(dirtyTo, to);
    }

    /// <summary>Binds the texture, after uploading what has changed.</summary>
    internal virtual void Bind(GL gl, int unit)
    {
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        var isNew = name.Make();
        if (isNew) Gpu.Watch(this, name);
        if (isNew || resized)
        {
            resized = false;
            gl.BindTexture(TextureTarget.Texture2D, name.Name);
            unsafe
            {
                gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)Width, (uint)Height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, null);
            }
            stale = true;
            dirtyFrom = 0;
            dirtyTo = Height;
        }
        gl.BindTexture(TextureTarget.Texture2D, name.Name);
        if (dirtyFrom < dirtyTo)
        {
            gl.TexSubImage2D<byte>(TextureTarget.Texture2D, 0, 0, dirtyFrom, (uint)Width, (uint)(dirtyTo - dirtyFrom), PixelFormat.Rgba,
                PixelType.UnsignedByte, pixels.AsSpan(dirtyFrom * Width * Channels, (dirtyTo - dirtyFrom) * Width * Channels));
            if (Mips)
            {
                // Mipmaps are made from the first level in use, which must be the one that has changed.
                gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureBaseLevel, 0);
                gl.GenerateMipmap(TextureTarget.Texture2D);
                stale = true;
            }
            dirtyFrom = int.MaxValue;
            dirtyTo = 0;
        }
        if (!stale && settings == PictureSettings.TextureVersion) return;
        stale = false;
        settings = PictureSettings.TextureVersion;
        Filter(gl, TextureTarget.Texture2D, Mips, smooth, wrap);
        if (!Mips) return;
        var skipped = KeepsMips ? 0 : Math.Min(PictureSettings.MipsSkipped, int.Log2(Math.Min(Width, Height)));
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureBaseLevel, skipped);
        if (Gpu.MostAnisotropy > 1)
            gl.TexParameter(TextureTarget.Texture2D, (TextureParameterName)GLEnum.TextureMaxAnisotropy,
                PictureSettings.Anisotropic ? Gpu.MostAnisotropy : 1f);
    }

    internal static void Filter(GL gl, TextureTarget target, bool mips, bool smooth, Wrap wrap)
    {
        var least = (smooth, mips) switch
        {
            (true, true) => GLEnum.LinearMipmapLinear,
            (true, false) => GLEnum.Linear,
            (false, true) => GLEnum.NearestMipmapNearest,
            _ => GLEnum.Nearest,
        };
        gl.TexParameter(target, TextureParameterName.TextureMinFilter, (int)least);
        gl.TexParameter(target, TextureParameterName.TextureMagFilter, (int)(smooth ? GLEnum.Linear : GLEnum.Nearest));
        var edge = (int)(wrap == Wrap.Repeat ? GLEnum.Repeat : GLEnum.ClampToEdge);
        gl.TexParameter(target, TextureParameterName.TextureWrapS, edge);
        gl.TexParameter(target, TextureParameterName.TextureWrapT, edge);
    }
}
