using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>The lamps of a camera's picture, and their shadow maps, which share one texture.</summary>
sealed class LampShadows
{
    const int MostWithShadows = 4;

    /// <summary>
    /// The weight of a spot whose cone misses a thing's middle: it lights a corner at most, as a lorry's headlights do its own
    /// deck.
    /// </summary>
    const float Grazing = 1e-6f;

    /// <summary>The forward and up directions of a point light's six maps.</summary>
    static readonly (Vector3 Forward, Vector3 Up)[] Sides =
    [
        (Vector3.UnitX, Vector3.UnitY), (-Vector3.UnitX, Vector3.UnitY), (Vector3.UnitY, -Vector3.UnitZ),
        (-Vector3.UnitY, Vector3.UnitZ), (Vector3.UnitZ, Vector3.UnitY), (-Vector3.UnitZ, Vector3.UnitY),
    ];

    readonly Surface surface = new(null);
    readonly DepthMap depth = new(compare: true);
    readonly DataBlock<CameraData> eyeBlock = new(0);
    readonly Cone[] cones = new Cone[LightData.MostLamps];
    List<(Light Lamp, float Share)> chosen = [];
    int atlas, tiles, shelfX, shelfY, shelfHeight;

    /// <summary>The space that a lamp lights, computed once for all things; the angle is half the spot's.</summary>
    readonly record struct Cone(Vector3 Place, Vector3 Forward, float Sine, float Cosine);

    public int Count => chosen.Count;

    public DepthMap Map => depth;

    public void Draw(GL gl, DrawList list, Camera camera, Light? sun, ref LightData data)
    {
        camera.Lamps.Update(list, camera.Transform.DrawnPosition, sun);
        chosen = camera.Lamps.Lit;
        atlas = PictureSettings.LampShadowSize;
        tiles = shelfX = shelfY = shelfHeight = 0;
        var shadowed = 0;
        for (var i = 0; i < Count; i++)
        {
            var (lamp, share) = chosen[i];
            var place = lamp.Transform.DrawnPosition;
            var forward = Vector3.Transform(Vector3.UnitZ, lamp.Transform.DrawnRotation);
            var (sine, cosine) = MathF.SinCos(Math.Clamp(lamp.SpotAngle, 0, 179) * Maths.ToRadians / 2);
            cones[i] = new Cone(place, forward, sine, cosine);
            var outer = MathF.Cos(Math.Clamp(lamp.SpotAngle, 1, 179) / 2 * Maths.ToRadians);
            var tile = -1;
            if (lamp.CastsShadows && PictureSettings.LampShadows && lamp.Kind != LightKind.Directional && shadowed < MostWithShadows)
            {
                tile = DrawMaps(gl, list, lamp, place, forward, ref data);
                if (tile >= 0) shadowed++;
            }
            data.Lamps[i] = new LampData
            {
                Place = new Vector4(place, Math.Max(lamp.Range, 0.01f)),
                Colour = (lamp.Colour.ToLinear() * (lamp.Intensity * share)) with { W = tile },
                Aim = new Vector4(forward, lamp.Kind == LightKind.Spot ? outer : -2),
                More = new Vector4(lamp.Kind == LightKind.Spot ? outer + (1 - outer) * 0.25f : -1, lamp.Kind == LightKind.Directional ? 1 : 0, 0, 0),
            };
        }
        data.MapSizes.Z = 1f / atlas;
    }

    /// <summary>The strongest lamps that reach a box, as many as the settings allow.</summary>
    public LampList For(in Bounds box)
    {
        var found = new LampList();
        var most = PictureSettings.LampsOnObject;
        if (most == 0) return found;
        Span<float> best = stackalloc float[LampList.Most];
        var middle = (box.Min + box.Max) / 2;
        for (var i = 0; i < Count; i++)
        {
            var (lamp, share) = chosen[i];
            var strength = lamp.Intensity * share;
            if (lamp.Kind != LightKind.Directional)
            {
                ref readonly var cone = ref cones[i];
                var away = Vector3.Distance(cone.Place, Vector3.Clamp(cone.Place, box.Min, box.Max));
                if (away >= lamp.Range || lamp.Kind == LightKind.Spot && ShinesPast(cone, box)) continue;
                strength /= Math.Max(away * away, 0.01f);
                if (lamp.Kind == LightKind.Spot && !ShinesOn(cone, middle)) strength *= Grazing;
            }
            var at = Math.Min(found.Count, most - 1);
            if (found.Count == most && best[at] >= strength) continue;
            for (; at > 0 && best[at - 1] < strength; at--)
            {
                best[at] = best[at - 1];
                found[at] = found[at - 1];
            }
            best[at] = strength;
            found[at] = i;
            found.Count = Math.Min(found.Count + 1, most);
        }
        return found;
    }

    static bool ShinesOn(in Cone spot, Vector3 point)
    {
        var way = point - spot.Place;
        return Vector3.Dot(way, spot.Forward) >= way.Length() * spot.Cosine;
    }

    /// <summary>
    /// Whether the sphere around a box lies beside a spot's cone. A near spot that points elsewhere must not take another lamp's
    /// place.
    /// </summary>
    static bool ShinesPast(in Cone spot, in Bounds box)
    {
        var way = (box.Min + box.Max) / 2 - spot.Place;
        var radius = Vector3.Distance(box.Min, box.Max) / 2;
        var along = Vector3.Dot(way, spot.Forward);
        var aside = MathF.Sqrt(Math.Max(way.LengthSquared() - along * along, 0));
        return aside * spot.Cosine - along * spot.Sine > radius;
    }

    /// <summary>Draws a lamp's shadow map, or a point light's six, and gives the index of the first; -1 when there is no room.</summary>
    int DrawMaps(GL gl, DrawList list, Light lamp, Vector3 place, Vector3 forward, ref LightData data)
    {
        var maps = lamp.Kind == LightKind.Point ? Sides.Length : 1;
        if (tiles + maps > LightData.MostTiles) return -1;
        var size = lamp.ShadowSize > 0 ? Math.Clamp(lamp.ShadowSize, 64, atlas) : atlas / 4;
        var first = tiles;
        if (first == 0)
        {
            surface.Bind(gl, atlas, atlas, depth);
            DrawState.Set(gl, 1, 0, true, 0);
            gl.Clear(ClearBufferMask.DepthBufferBit);
        }
        for (var i = 0; i < maps; i++)
        {
            if (!FindSpace(size, out var x, out var y)) return -1;
            var (ahead, up) = maps > 1 ? Sides[i] : (forward, MathF.Abs(forward.Y) > 0.99f ? Vector3.UnitZ : Vector3.UnitY);
            // A little wider than the cone, because soft edges read beyond it.
            var angle = maps > 1 ? 92 : Math.Clamp(lamp.SpotAngle, 1, 170) + 2;
            var matrix = Lens.LookAlong(place, ahead, up) * Lens.Perspective(angle, 1, Math.Max(lamp.Range * 0.01f, 0.05f), lamp.Range);
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, surface.Frame);
            gl.Viewport(x, y, (uint)size, (uint)size);
            gl.Enable(EnableCap.PolygonOffsetFill);
            gl.PolygonOffset(2, 4);
            eyeBlock.Send(gl, new CameraData { ViewProjection = matrix });
            list.DrawShadows(matrix, Casters.All);
            gl.Disable(EnableCap.PolygonOffsetFill);
            data.LampMatrices[tiles] = matrix;
            data.LampTiles[tiles++] = new Vector4(x, y, size, size) / atlas;
        }
        return first;
    }

    /// <summary>Finds a free square in the texture: from left to right, then in the next row.</summary>
    bool FindSpace(int size, out int x, out int y)
    {
        if (shelfX + size > atlas)
        {
            shelfX = 0;
            shelfY += shelfHeight;
            shelfHeight = 0;
        }
        (x, y) = (shelfX, shelfY);
        if (y + size > atlas) return false;
        shelfX += size;
        shelfHeight = Math.Max(shelfHeight, size);
        return true;
    }
}

/// <summary>The indexes of the lamps that light one thing.</summary>
[System.Runtime.CompilerServices.InlineArray(Most + 1)]
struct LampList
{
    public const int Most = 8;
    int first;

    public int Count
    {
        readonly get => this[Most];
        set => this[Most] = value;
    }
}
