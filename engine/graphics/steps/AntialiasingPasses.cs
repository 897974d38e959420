/*
 * Smooths outlines by redrawing the finished picture from one of the camera's two picture surfaces
 * into the other. The fast kind needs only that draw. The morphological kind first runs Weigh,
 * which fills the edges from the picture and the weights from the edges, and the last draw then
 * reads the weights beside the picture.
 */
using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>The antialiasing passes, and the surfaces between them.</summary>
sealed class AntialiasingPasses
{
    static readonly Property Threshold = "_Threshold", Steps = "_Steps";

    readonly Surface edges = new(InternalFormat.RG8), weights = new(InternalFormat.Rgba8);

    /// <summary>Smooths the outlines in a camera's <see cref="CameraSurfaces.Shown"/>.</summary>
    public void Smooth(GL gl, Antialiasing kind, AntialiasingQuality quality, CameraSurfaces picture, int width, int height)
    {
        var morphological = kind == Antialiasing.Morphological;
        if (morphological) Weigh(gl, quality, picture.Shown.Colour, width, height);
        if (kind == Antialiasing.None) return;
        // Weigh has to come before this, as it reads Shown; from here the old picture lies in
        // Spare and Shown is the target.
        picture.Swap(light: false);
        picture.Shown.Bind(gl, width, height, null);
        FullScreen.Draw(gl, FullScreen.Of(morphological ? "EdgeBlend" : "Smooth"), picture.Spare.Colour, second: weights.Colour);
    }

    public void Free()
    {
        edges.Free();
        weights.Free();
    }

    void Weigh(GL gl, AntialiasingQuality quality, uint source, int width, int height)
    {
        var (finder, weigher) = (FullScreen.Of("Edges"), FullScreen.Of("EdgeWeights"));
        // High, like a value without a name, takes the last case: the lowest threshold and 16
        // steps.
        var (threshold, steps) = quality switch
        {
            AntialiasingQuality.Low => (0.15f, 4),
            AntialiasingQuality.Medium => (0.1f, 8),
            _ => (0.06f, 16),
        };
        finder.SetFloat(Threshold, threshold);
        weigher.SetFloat(Steps, steps);
        edges.Bind(gl, width, height, null);
        FullScreen.Draw(gl, finder, source);
        weights.Bind(gl, width, height, null);
        FullScreen.Draw(gl, weigher, edges.Colour);
    }
}
