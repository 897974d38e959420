using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>
/// Prepares the light of a camera's picture: the sun's shadow maps, the soft shade on the ground below things, and the lamps.
/// </summary>
sealed class Lighting
{
    /// <summary>Converts depths from -1 to 1 into those from 0 to 1 that maps hold.</summary>
    static readonly Matrix4x4 FromHalves = new(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0.5f, 0, 0, 0, 0.5f, 1);

    const int MostGround = 512;
    const float GroundTexel = 0.05f;

    /// <summary>The least width of the sun's map in metres: finer texels would make soft edges look hard.</summary>
    const float LeastSpan = 37;

    readonly Surface sunSurface = new(null), groundSurface = new(null), spread = new(InternalFormat.RG16f), cover = new(InternalFormat.RG16f);
    readonly DepthMap sunDepth = new(compare: true), groundDepth = new(compare: false);
    readonly LampShadows lamps = new();
    readonly DataBlock<LightData> block = new(1);
    readonly DataBlock<CameraData> eyeBlock = new(0);
    (Camera? Camera, long Frame) drawnFor;

    /// <summary>Draws the shadow maps for a camera's picture and uploads the light.</summary>
    public void Draw(GL gl, DrawList list, Camera camera)
    {
        if (camera.SharesShadows && drawnFor.Camera != null && drawnFor.Camera == Camera.Main && Clock.Frame - drawnFor.Frame <= 1)
        {
            list.Light(lamps);
            return;
        }
        drawnFor = (camera, Clock.Frame);
        var light = new LightData();
        FogUniforms.Fill(ref light);
        var around = Surroundings.AmbientIntensity;
        light.AmbientSky = Surroundings.AmbientSky.ToLinear() * around;
        light.AmbientSides = Surroundings.AmbientSides.ToLinear() * around;
        light.AmbientGround = Surroundings.AmbientGround.ToLinear() * around;
        light.ShadowSizes.W = Surroundings.ReflectionIntensity;
        light.SunDirection = new Vector4(0, 1, 0, 0);
        // Until there is a map of the ground, every place lies outside it.
        light.GroundPlace = new Vector4(2);
        // Without a sun the shaders still read its map, and must not divide by 0.
        light.MapSizes = Vector4.One;
        gl.Enable(EnableCap.DepthTest);
        gl.DepthFunc(DepthFunction.Lequal);
        list.FindAction();
        var sun = Light.TheSun;
        if (sun != null)
        {
            var forward = Vector3.Transform(Vector3.UnitZ, sun.Transform.DrawnRotation);
            light.SunDirection = new Vector4(-forward, 0);
            light.SunColour = sun.Colour.ToLinear() * sun.Intensity;
            if (sun.CastsShadows && PictureSettings.SunShadows) DrawSun(gl, list, camera, forward, ref light);
        }
        DrawGround(gl, list, ref light);
        lamps.Draw(gl, list, camera, sun, ref light);
        list.Light(lamps);
        block.Send(gl, light);
    }

    /// <summary>Binds the textures that all surfaces read.</summary>
    public void Bind(GL gl)
    {
        NoiseTexture.Bind(gl);
        Bind(TextureUnit.Texture0, sunDepth.Name);
        Bind(TextureUnit.Texture1, cover.Colour);
        Bind(TextureUnit.Texture2, lamps.Map.Name);

        void Bind(TextureUnit unit, uint map)
        {
            gl.ActiveTexture(unit);
            gl.BindTexture(TextureTarget.Texture2D, map);
        }
    }

    void DrawSun(GL gl, DrawList list, Camera camera, Vector3 forward, ref LightData light)
    {
        var size = PictureSettings.SunShadowSize;
        var turn = Lens.LookAlong(Vector3.Zero, forward, MathF.Abs(forward.Y) > 0.99f ? Vector3.UnitZ : Vector3.UnitY);

        // The box around the view up to the shadow distance. Maps cover only the part of it in which something stands.
        Vector3 seenLeast = new(float.MaxValue), seenMost = new(float.MinValue);
        for (var i = 0; i < 8; i++)
        {
            var distance = i > 3 ? Math.Min(PictureSettings.ShadowDistance, camera.Far) : camera.Near;
            var corner = Vector3.Transform(camera.ViewToWorld(new Vector3(i & 1, i >> 1 & 1, distance)), turn);
            seenLeast = Vector3.Min(seenLeast, corner);
            seenMost = Vector3.Max(seenMost, corner);
        }
        var all = list.CasterBounds(turn, Casters.All);
        if (Fit(all) is not { } far) return;
        light.SunDirection.W = 1;
        light.MapSizes = new Vector4(0.5f / size, 1f / size, 1, 1);
        sunSurface.Bind(gl, size * 2, size, sunDepth);

        // A closer map shows the action in more detail, and the far map need not hold it.
        var near = Fit(list.CasterBounds(turn, Casters.Action));
        (Matrix4x4 Matrix, float Half, float Wide)? closer = near is { } place && place.Half < far.Half * 0.7f ? Map(place, 0, Casters.All, null) : null;
        var whole = Map(far, size, closer is null ? Casters.All : Casters.Scenery, closer?.Matrix);
        light.ShadowSizes.X = whole.Half * 2 / whole.Wide;
        light.FarTile = Tile(size, whole.Wide, Vector2.One, Vector2.Zero);
        light.SunNear = new Vector4(0, 0, 2, 2);
        if (closer is { } within)
        {
            // Both maps look along the same direction, so that one matrix serves for both.
            var larger = new Vector2(whole.Half / within.Half);
            var moved = new Vector2(within.Matrix.M41, within.Matrix.M42) - new Vector2(whole.Matrix.M41, whole.Matrix.M42) * larger;
            light.SunNear = new Vector4(larger, moved.X, moved.Y);
            light.ShadowSizes.Y = within.Half * 2 / within.Wide;
            light.NearTile = Tile(0, within.Wide, larger, moved);
        }
        light.SunMatrix = whole.Matrix * FromHalves;

        // Converts positions in the far map, from -1 to 1, to coordinates in the texture.
        Vector4 Tile(float left, float wide, Vector2 larger, Vector2 moved)
        {
            var part = new Vector2(wide / (size * 2), wide / size) / 2;
            var corner = new Vector2(left / (size * 2), 0) + part * (Vector2.One + moved);
            return new Vector4(corner, part.X * larger.X, part.Y * larger.Y);
        }

        (Vector2 Centre, float Half)? Fit((Vector3 Least, Vector3 Most) box)
        {
            var low = Vector3.Max(seenLeast, box.Least);
            var high = Vector3.Min(seenMost, box.Most);
            if (low.X >= high.X || low.Y >= high.Y) return null;
            return (new Vector2(low.X + high.X, low.Y + high.Y) / 2, MathF.Max(high.X - low.X, high.Y - low.Y) / 2 * 1.05f + 0.2f);
        }

        (Matrix4x4 Matrix, float Half, float Wide) Map((Vector2 Centre, float Half) place, int left, Casters casters, Matrix4x4? closer)
        {
            var (wide, half) = Fitting(place.Half, LeastSpan / size, size);
            var texel = half * 2 / wide;
            var view = turn;
            view.M41 -= MathF.Round(place.Centre.X / texel) * texel;
            view.M42 -= MathF.Round(place.Centre.Y / texel) * texel;
            view.M43 -= all.Least.Z - 1;
            var matrix = view * Lens.Orthographic(half, half, 0, all.Most.Z - all.Least.Z + 2);
            gl.Viewport(left, 0, (uint)wide, (uint)wide);
            gl.Scissor(left, 0, (uint)wide, (uint)wide);
            gl.Enable(EnableCap.ScissorTest);
            DrawState.Set(gl, 1, 0, true, 0);
            gl.Clear(ClearBufferMask.DepthBufferBit);
            gl.Enable(EnableCap.PolygonOffsetFill);
            gl.PolygonOffset(1.5f, 2);
            eyeBlock.Send(gl, new CameraData { ViewProjection = matrix });
            list.DrawShadows(matrix, casters, closer);
            gl.Disable(EnableCap.PolygonOffsetFill);
            gl.Disable(EnableCap.ScissorTest);
            return (matrix, half, wide);
        }
    }

    void DrawGround(GL gl, DrawList list, ref LightData light)
    {
        var (least, most) = list.CasterBounds(Matrix4x4.Identity, Casters.Action);
        if (least.X >= most.X) return;
        var (size, half) = Fitting(MathF.Max(most.X - least.X, most.Z - least.Z) / 2 + 0.5f, GroundTexel, MostGround);
        var texel = half * 2 / size;
        var centre = (least + most) / 2;
        var place = new Vector3(MathF.Round(centre.X / texel) * texel, most.Y + 1, MathF.Round(centre.Z / texel) * texel);
        var range = most.Y - least.Y + 2;
        var matrix = Lens.LookAlong(place, -Vector3.UnitY, Vector3.UnitZ) * Lens.Orthographic(half, half, 0, range);

        // Of all that lies above a point of the ground, the lowest underside counts.
        groundSurface.Bind(gl, MostGround, MostGround, groundDepth);
        gl.Viewport(0, 0, (uint)size, (uint)size);
        DrawState.Set(gl, 1, 0, true, 0);
        gl.ClearDepth(0.0);
        gl.Clear(ClearBufferMask.DepthBufferBit);
        gl.ClearDepth(1.0);
        gl.DepthFunc(DepthFunction.Greater);
        eyeBlock.Send(gl, new CameraData { ViewProjection = matrix });
        list.DrawShadows(matrix, Casters.Action);
        gl.DepthFunc(DepthFunction.Lequal);
        // The wide blur is made here, so that surfaces need only read one point.
        const float reach = 1f / MostGround;
        var part = size * reach;
        Spread(gl, size, spread, new Vector4(reach, 0, 1, part), 0);
        Spread(gl, size, cover, new Vector4(0, reach, 0, part), spread.Colour);
        light.MapSizes.W = part;
        light.ShadowSizes.Z = range;
        // The map is level and lies along the axes. Reading it slightly above the ground hides its steps.
        var lift = new Vector4(0, 0.02f, 0, 0);
        matrix *= FromHalves;
        light.GroundSize = new Vector4(matrix.M11 / 2 * part, matrix.M23 * range, matrix.M32 / 2 * part, 0);
        light.GroundPlace = new Vector4((matrix.M41 + 1) / 2 * part, matrix.M43 * range, (matrix.M42 + 1) / 2 * part, 0) + light.GroundSize * lift;
    }

    void Spread(GL gl, int size, Surface into, Vector4 step, uint source)
    {
        into.Bind(gl, MostGround, MostGround, null);
        // The rest of the map must count as open sky.
        gl.ClearColor(0, 0, 0, 0);
        gl.Clear(ClearBufferMask.ColorBufferBit);
        gl.Viewport(0, 0, (uint)size, (uint)size);
        var material = FullScreen.Of("Cover");
        material.SetVector("_Step", step);
        FullScreen.Draw(gl, material, source, groundDepth);
        gl.Enable(EnableCap.DepthTest);
    }

    /// <summary>
    /// The width in texels, and half the width in metres, of a map that covers a given size. Texels keep their size as long as the
    /// map has room, and then grow in steps, so that shadow edges do not crawl while things move.
    /// </summary>
    static (int Wide, float Half) Fitting(float half, float texel, int most)
    {
        var wide = (int)MathF.Ceiling(half * 2 / texel / 32) * 32;
        return wide <= most ? (wide, wide * texel / 2) : (most, MathF.Pow(2, MathF.Ceiling(MathF.Log2(half) * 4) / 4));
    }
}
