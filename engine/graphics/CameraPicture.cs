using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>A camera's picture while it is being made; steps draw materials over all of it.</summary>
public sealed class CameraPicture
{
    GL gl = null!;
    bool lit;
    int width, height;

    internal CameraPicture() { }

    public Camera Camera { get; private set; } = null!;

    internal CameraSurfaces Surfaces { get; private set; } = null!;

    internal void Begin(GL with, Camera camera, CameraSurfaces surfaces, int toWidth, int toHeight, bool light) =>
        (gl, Camera, Surfaces, width, height, lit) = (with, camera, surfaces, toWidth, toHeight, light);

    /// <summary>Draws a material over the whole picture. A shader that reads "source" gets the picture so far and makes a new one of it.</summary>
    public void Draw(Material material)
    {
        if (material == null || material.Program(Variant.Plain) is not { } program) return;
        if (program.ReadsSource) Surfaces.Swap(lit);
        var (into, from) = lit ? (Surfaces.Light, Surfaces.SpareLight) : (Surfaces.Shown, Surfaces.Spare);
        into.Bind(gl, width, height, null);
        FullScreen.Draw(gl, material, program.ReadsSource ? from.Colour : 0, Surfaces.Depth);
    }
}

/// <summary>A component on a camera's object that changes the finished picture: fades and the like. Overlays come after it.</summary>
public interface IImageStep
{
    void Draw(CameraPicture picture);
}

/// <summary>A step that draws into every camera's picture between the sky and the see-through things, in the order of its place.</summary>
public abstract class RenderFeature
{
    [KeptOnReset("the engine's own haze is put back")] static readonly List<RenderFeature> Features = [new HazeFeature()];

    /// <summary>All steps. At first there is only the engine's own haze, named "Fog", at 442.</summary>
    public static List<RenderFeature> All => Features;

    public string Name { get; set; } = "";
    public bool Active { get; set; } = true;
    public int Place { get; init; }

    /// <summary>Draws into the picture, which still holds amounts of light. Not called for stacked cameras.</summary>
    public abstract void Draw(CameraPicture picture);

    internal static void DrawAll(CameraPicture picture)
    {
        var last = int.MinValue;
        while (true)
        {
            var next = int.MaxValue;
            foreach (var feature in Features)
                if (feature.Place > last) next = Math.Min(next, feature.Place);
            if (next == int.MaxValue) return;
            for (var i = 0; i < Features.Count; i++)
                if (Features[i].Place == next && Features[i].Active) Guarded(Features[i], picture);
            last = next;
        }

        static void Guarded(RenderFeature feature, CameraPicture picture)
        {
            try
            {
                feature.Draw(picture);
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }

    internal static void Reset()
    {
        Features.Clear();
        Features.Add(new HazeFeature());
    }
}

/// <summary>Lays the air over the opaque things and the sky.</summary>
sealed class HazeFeature : RenderFeature
{
    Material? material;

    public HazeFeature() => (Name, Place) = ("Fog", 442);

    public override void Draw(CameraPicture picture)
    {
        if (material is null) material = new Material(Shader.Find("Toybox/Haze")!);
        picture.Draw(material);
    }
}
