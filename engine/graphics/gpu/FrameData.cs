/*
 * Lays out per-frame shader values in memory and copies them to uniform buffers. The structs are
 * sent as raw bytes, so field order and array lengths must match the shader blocks. Vectors of 16
 * bytes and matrices of 64 leave no padding under std140 rules.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>The uniform block "Camera" of the shaders (shaders/frame.glsl).</summary>
struct CameraData
{
    public Matrix4x4 ViewProjection;
    public Vector4 Eye, Gaze, Screen, Clock;
    public Vector4 Corner0, Corner1, Corner2, Corner3, Lens, Glow;
}

/// <summary>A lamp in the uniform block "Light".</summary>
struct LampData
{
    public Vector4 Place, Colour, Aim, More;
}

/// <summary>The uniform block "Light" of the shaders.</summary>
struct LightData
{
    /// <summary>
    /// These lengths fix the offsets of what follows: 16 lamps of 64 bytes put LampMatrices 1024
    /// bytes after Lamps.
    /// </summary>
    public const int MostLamps = 16, MostTiles = 24;

    public Matrix4x4 SunMatrix;
    public Vector4 SunNear, GroundSize, GroundPlace;
    public Vector4 SunDirection, SunColour, AmbientSky, AmbientSides, AmbientGround, HazeSky, HazeColour, HazeHeights, ShadowSizes, MapSizes, NearTile, FarTile;
    public LampArray Lamps;
    public TileMatrices LampMatrices;
    public TileRects LampTiles;

    [InlineArray(MostLamps)] public struct LampArray { LampData first; }
    [InlineArray(MostTiles)] public struct TileMatrices { Matrix4x4 first; }
    [InlineArray(MostTiles)] public struct TileRects { Vector4 first; }
}

/// <summary>A uniform block that all programs read.</summary>
sealed class DataBlock<T>(uint place) where T : unmanaged
{
    readonly GpuName buffer = new(GpuKind.Buffer);

    /// <summary>
    /// Make creates the buffer again after a change of context; BufferData then replaces its whole
    /// contents, so no earlier values remain.
    /// </summary>
    public void Send(GL gl, in T data)
    {
        buffer.Make();
        gl.BindBufferBase(BufferTargetARB.UniformBuffer, place, buffer.Name);
        gl.BufferData(BufferTargetARB.UniformBuffer, MemoryMarshal.CreateReadOnlySpan(in data, 1), BufferUsageARB.StreamDraw);
    }
}
