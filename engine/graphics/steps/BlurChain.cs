using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>Blurs a picture by scaling it down and up again, step by step.</summary>
sealed class BlurChain(InternalFormat format)
{
    static readonly Property Spread = "_Spread";

    readonly Surface[] steps = [new(format), new(format), new(format), new(format), new(format), new(format)];

    /// <summary>Blurs a picture and gives the result, at half its size.</summary>
    /// <param name="depth">How many times the size is halved, from 1 to 6; each step doubles the width of the blur.</param>
    /// <param name="first">The material of the first halving.</param>
    /// <param name="larger">The material that scales up again; one that adds keeps the finer steps.</param>
    /// <param name="spread">Widens or narrows the blur between the steps.</param>
    public uint Run(GL gl, uint source, int width, int height, int depth, Material first, Material larger, float spread = 1)
    {
        depth = Math.Clamp(depth, 1, steps.Length);
        FullScreen.Of("Smaller").SetFloat(Spread, spread);
        larger.SetFloat(Spread, spread);
        for (var i = 0; i < depth; i++)
        {
            Bind(i);
            FullScreen.Draw(gl, i == 0 ? first : FullScreen.Of("Smaller"), i == 0 ? source : steps[i - 1].Colour);
        }
        for (var i = depth - 2; i >= 0; i--)
        {
            Bind(i);
            FullScreen.Draw(gl, larger, steps[i + 1].Colour);
        }
        return steps[0].Colour;

        void Bind(int step) => steps[step].Bind(gl, Math.Max(width >> step + 1, 1), Math.Max(height >> step + 1, 1), null);
    }

    public void Free()
    {
        foreach (var step in steps) step.Free();
    }
}
