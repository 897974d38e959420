using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Bench;

/// <summary>
/// Measures the fill rate that one picture takes. Queries of the driver count the samples, which are the same on any graphics card.
/// </summary>
sealed unsafe class PassCount
{
    static readonly List<(uint Query, bool FullScreen)> Drawn = [];
    static nint drawElements, drawArrays, blit;
    static int copies;
    static bool counting;

    PassCount() { }

    /// <summary>The overdraw: opaque samples for each pixel, including those that later ones cover.</summary>
    public double Opaque { get; private init; }

    /// <summary>The number of full-screen passes.</summary>
    public int Whole { get; private init; }

    /// <summary>Replaces the engine's OpenGL functions by those that count, and call the driver's.</summary>
    public static void Attach() => Gpu.Open(GL.GetApi(Function));

    /// <summary>Draws a picture and counts.</summary>
    public static PassCount Of(Action draw)
    {
        counting = true;
        copies = 0;
        draw();
        counting = false;
        var gl = Gpu.Gl!;
        double pixels = Window.Width * Window.Height, opaque = 0;
        var whole = copies;
        foreach (var (query, fullScreen) in Drawn)
        {
            gl.GetQueryObject(query, QueryObjectParameterName.Result, out uint samples);
            gl.DeleteQuery(query);
            if (!fullScreen) opaque += samples;
            else if (samples == pixels) whole++;
        }
        Drawn.Clear();
        return new PassCount { Opaque = opaque / pixels, Whole = whole };
    }

    static nint Function(string name)
    {
        var driver = SDL.SDL3.SDL_GL_GetProcAddress(name);
        switch (name)
        {
            case "glDrawElements":
                drawElements = driver;
                return (nint)(delegate* unmanaged<uint, uint, uint, nint, void>)&DrawElements;
            case "glDrawArrays":
                drawArrays = driver;
                return (nint)(delegate* unmanaged<uint, int, uint, void>)&DrawArrays;
            case "glBlitFramebuffer":
                blit = driver;
                return (nint)(delegate* unmanaged<int, int, int, int, int, int, int, int, uint, uint, void>)&Blit;
            default:
                return driver;
        }
    }

    [UnmanagedCallersOnly]
    static void DrawElements(uint mode, uint count, uint type, nint first)
    {
        var solid = counting && FillsWindow() && WritesColour() && !Gpu.Gl!.IsEnabled(EnableCap.Blend);
        if (solid) Begin(fullScreen: false);
        ((delegate* unmanaged<uint, uint, uint, nint, void>)drawElements)(mode, count, type, first);
        if (solid) End();
    }

    [UnmanagedCallersOnly]
    static void DrawArrays(uint mode, int first, uint count)
    {
        var counted = counting && FillsWindow();
        if (counted) Begin(fullScreen: true);
        ((delegate* unmanaged<uint, int, uint, void>)drawArrays)(mode, first, count);
        if (counted) End();
    }

    [UnmanagedCallersOnly]
    static void Blit(int x0, int y0, int x1, int y1, int tox0, int toy0, int tox1, int toy1, uint what, uint how)
    {
        if (tox1 - tox0 == Window.Width && toy1 - toy0 == Window.Height) copies++;
        ((delegate* unmanaged<int, int, int, int, int, int, int, int, uint, uint, void>)blit)(x0, y0, x1, y1, tox0, toy0, tox1, toy1, what, how);
    }

    static void Begin(bool fullScreen)
    {
        var query = Gpu.Gl!.GenQuery();
        Drawn.Add((query, fullScreen));
        Gpu.Gl.BeginQuery(QueryTarget.SamplesPassed, query);
    }

    // Unless it draws at once, the software renderer now and then counts far too many samples.
    static void End()
    {
        Gpu.Gl!.EndQuery(QueryTarget.SamplesPassed);
        Gpu.Gl.Flush();
    }

    static bool WritesColour()
    {
        var channels = stackalloc bool[4];
        Gpu.Gl!.GetBoolean(GetPName.ColorWritemask, channels);
        return channels[0];
    }

    static bool FillsWindow()
    {
        var place = stackalloc int[4];
        Gpu.Gl!.GetInteger(GetPName.Viewport, place);
        return place[2] == Window.Width && place[3] == Window.Height;
    }
}
