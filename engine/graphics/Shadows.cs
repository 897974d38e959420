/*
 * Gathers the light for one camera and renders two depth maps, one seen from the sun and one seen
 * straight down. Draw fills a LightData, which DrawSun and DrawGround complete by reference, so it
 * is sent last; Bind then offers both maps to shaders. Drawing the maps changes the bound
 * framebuffer and the viewport, so a caller has to bind its own target after Draw.
 */
using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>The light on a camera's picture: the sun's shadow map, the map of what stands close above the ground, the lamps.</summary>
sealed class Shadows
{
    const int GroundSize = 1024;

    readonly Surface sunSurface = new(null), groundSurface = new(null);
    readonly DepthMap sunDepth = new(compare: true), groundDepth = new(compare: false);
    readonly DataBlock<LightData> block = new(1);
    readonly DataBlock<CameraData> eyeBlock = new(0);

    /// <summary>Draws the maps for what a camera sees and sends the light.</summary>
    public void Draw(GL gl, DrawList list, Camera camera)
    {
        var light = new LightData();
        var around = Surroundings.AmbientIntensity;
        light.AmbientSky = Surroundings.AmbientSky.ToLight() * around;
        light.AmbientSides = Surroundings.AmbientSides.ToLight() * around;
        light.AmbientGround = Surroundings.AmbientGround.ToLight() * around;
        light.HazeSky = new Vector4(0.42f, 0.62f, 0.85f, 0.05f);
        light.HazeColour = new Vector4(0.72f, 0.82f, 0.9f, 140);
        light.HazeHeights = new Vector4(60, -6, 14, 1);
        light.ShadowSizes.W = Surroundings.ReflectionIntensity;
        // W stays 0 until DrawSun has finished a map, so it also tells when there is no sun or
        // DrawSun returned early.
        light.SunDirection = new Vector4(0, 1, 0, 0);

        gl.Enable(EnableCap.DepthTest);
        if (Light.TheSun is { } sun)
        {
            var forward = Vector3.Transform(Vector3.UnitZ, sun.Transform.DrawnRotation);
            light.SunDirection = new Vector4(-forward, 0);
            // Replaces all four parts, so it must precede DrawSun, which puts a number of its own
            // in W.
            light.SunColour = sun.Colour.ToLight() * sun.Intensity;
            if (sun.CastsShadows) DrawSun(gl, list, camera, forward, ref light);
        }
        DrawGround(gl, list, camera, ref light);
        block.Send(gl, light);
    }

    /// <summary>
    /// The sun's map may be left from an earlier frame, or its name may be 0; SunDirection.W tells
    /// whether this frame drew one.
    /// </summary>
    public void Bind(GL gl)
    {
        gl.ActiveTexture(TextureUnit.Texture0);
        gl.BindTexture(TextureTarget.Texture2D, sunDepth.Name);
        gl.ActiveTexture(TextureUnit.Texture1);
        gl.BindTexture(TextureTarget.Texture2D, groundDepth.Name);
    }

    void DrawSun(GL gl, DrawList list, Camera camera, Vector3 forward, ref LightData light)
    {
        const int size = 2048;
        const float distance = 60;
        // Within about 8 degrees of the vertical, Y is almost parallel to the view and makes a
        // poor up direction, so Z takes over.
        var turn = Lens.LookAlong(Vector3.Zero, forward, MathF.Abs(forward.Y) > 0.99f ? Vector3.UnitZ : Vector3.UnitY);
        var (least, most) = list.Reach(turn);
        if (least.X >= most.X) return;

        // What the camera sees up to the shadow distance, and of that only where something stands.
        Vector3 seenLeast = new(float.MaxValue), seenMost = new(float.MinValue);
        for (var i = 0; i < 8; i++)
        {
            // The bits of i choose the corner: 5 gives x 1 and y 0 at the far end, which is 60, or
            // camera.Far if that is nearer.
            var corner = Vector3.Transform(camera.ViewToWorld(new Vector3(i & 1, i >> 1 & 1, i > 3 ? Math.Min(distance, camera.Far) : camera.Near)), turn);
            seenLeast = Vector3.Min(seenLeast, corner);
            seenMost = Vector3.Max(seenMost, corner);
        }
        var low = Vector3.Max(seenLeast, least);
        var high = Vector3.Min(seenMost, most);
        if (low.X >= high.X || low.Y >= high.Y) return;

        // Sizes in steps and places on whole texels keep the edges still while the camera moves.
        var half = MathF.Max(high.X - low.X, high.Y - low.Y) / 2 * 1.1f;
        // Rounds up to the next quarter power of two: an area of 40 by 30 gives 22, then 2^4.5,
        // about 22.6. Small changes of the view thus mostly keep the same texel size.
        half = MathF.Pow(2, MathF.Ceiling(MathF.Log2(half) * 4) / 4);
        var texel = half * 2 / size;
        var centre = (low + high) / 2;
        var x = MathF.Round(centre.X / texel) * texel;
        var y = MathF.Round(centre.Y / texel) * texel;
        turn.M41 -= x;
        turn.M42 -= y;
        // Takes the depth from all that list.Reach found, not just the seen part, so things
        // between the sun and the view still cast shadows. The nearest comes to depth 1, and the
        // range leaves 1 spare behind the farthest.
        turn.M43 -= least.Z - 1;
        var matrix = turn * Lens.Orthographic(half, half, 0, Math.Max(most.Z - least.Z, 1) + 2);

        sunSurface.Bind(gl, size, size, sunDepth);
        DrawState.Set(gl, 1, 0, true, 0);
        gl.Clear(ClearBufferMask.DepthBufferBit);
        gl.DepthFunc(DepthFunction.Lequal);
        // Pushes the stored depths away from the sun, so that lit surfaces do not shade
        // themselves.
        gl.Enable(EnableCap.PolygonOffsetFill);
        gl.PolygonOffset(1.5f, 2);
        eyeBlock.Send(gl, new CameraData { ViewProjection = matrix });
        list.Shadows(matrix, ground: false);
        gl.Disable(EnableCap.PolygonOffsetFill);

        light.SunMatrix = matrix;
        light.SunDirection.W = 1;
        light.SunColour.W = texel * 1.5f;
        light.ShadowSizes.X = 1f / size;
    }

    void DrawGround(GL gl, DrawList list, Camera camera, ref LightData light)
    {
        var eye = camera.Transform.DrawnPosition;
        var (least, most) = list.GroundReach(eye, 60);
        groundSurface.Bind(gl, GroundSize, GroundSize, groundDepth);
        DrawState.Set(gl, 1, 0, true, 0);
        // The Greater test below keeps the farthest depth, so the map must start at 0, the
        // nearest. The usual 1 is restored right after the clear.
        gl.ClearDepth(0);
        gl.Clear(ClearBufferMask.DepthBufferBit);
        gl.ClearDepth(1);
        light.ShadowSizes.Y = 1;
        // The map is already cleared here, so nothing from an earlier frame remains in it.
        if (least.X >= most.X) return;

        var half = MathF.Max(most.X - least.X, most.Z - least.Z) / 2 + 0.5f;
        half = MathF.Pow(2, MathF.Ceiling(MathF.Log2(half) * 4) / 4);
        var texel = half * 2 / GroundSize;
        var centre = (least + most) / 2;
        // The eye is 1 above the highest point and the range ends 1 below the lowest: heights from
        // 0 to 5 give an eye at 6 and a range of 7.
        var place = new Vector3(MathF.Round(centre.X / texel) * texel, most.Y + 1, MathF.Round(centre.Z / texel) * texel);
        var range = most.Y - least.Y + 2;
        var matrix = Lens.LookAlong(place, -Vector3.UnitY, Vector3.UnitZ) * Lens.Orthographic(half, half, 0, range);

        // Of all that lies above a spot, the lowest underside counts.
        gl.DepthFunc(DepthFunction.Greater);
        eyeBlock.Send(gl, new CameraData { ViewProjection = matrix });
        list.Shadows(matrix, ground: true);
        gl.DepthFunc(DepthFunction.Lequal);
        light.GroundMatrix = matrix;
        light.HazeHeights.W = range;
        light.ShadowSizes.Y = 1 / half;
    }
}
