using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>The things that a shadow map holds: all that cast shadows, only those of the action, or all but those.</summary>
enum Casters { All, Action, Scenery }

/// <summary>Everything that is drawn for one camera: an item for each material slot of the renderers in view.</summary>
sealed class DrawList
{
    struct Item
    {
        public Renderer Renderer;
        public Geometry Geometry;
        public int Part, Slot, Matrix;
        public Material Material;
    }

    Item[] items = new Item[256];
    Matrix4x4[] matrices = new Matrix4x4[256];
    Bounds[] boxes = new Bounds[256];
    LampList[] lamps = new LampList[256];
    bool[] action = new bool[256], whole = new bool[256], solid = new bool[256], far = new bool[256];
    int[] order = new int[256];
    ulong[] keys = new ulong[256];
    int count, placed;

    readonly Vector4[] planes = new Vector4[6];
    GL gl = null!;
    Camera camera = null!;
    Matrix4x4 picture;

    /// <summary>The number of draw calls in this frame.</summary>
    public static int Calls { get; set; }

    public bool Empty => count == 0;

    /// <summary>
    /// Renderers that are drawn in place of the enabled ones, without culling, to compile their shaders; null in normal drawing.
    /// </summary>
    public List<Renderer>? Warming { get; set; }

    /// <summary>Collects all renderers on the camera's layers.</summary>
    public void Gather(GL with, Camera by, in Matrix4x4 viewProjection)
    {
        gl = with;
        camera = by;
        var mask = by.Mask;
        picture = viewProjection;
        SetFrustum(viewProjection);
        Array.Clear(items, 0, count);
        count = placed = 0;
        if (Warming is { } warming)
        {
            foreach (var renderer in warming) renderer.Collect(this);
            return;
        }
        // By index, because filling quads may enable or disable renderers.
        for (var i = 0; i < Renderer.All.Count; i++)
        {
            var renderer = Renderer.All[i];
            if (!renderer.ForcedOff && (mask & 1 << renderer.GameObject.Layer) != 0) renderer.Collect(this);
        }
    }

    public void Add(Renderer renderer, Mesh mesh, in Matrix4x4 world)
    {
        if (GpuMesh.Of(gl, mesh, renderer.InShadowMaps) is { } copy) Add(renderer, copy, world, renderer.Bounds);
    }

    /// <summary>Adds quads that are made anew for each camera, if they are in view.</summary>
    public void Add(QuadRenderer renderer, QuadStream stream)
    {
        var box = renderer.Bounds;
        if (!Sees(box)) return;
        stream.Begin(camera);
        try
        {
            // A renderer that has nothing to show yet must be warmed up too.
            if (Warming is null) renderer.Fill(camera, stream);
            else stream.Add(box.Centre, Vector2.One, 0, Colour.White);
        }
        catch (Exception error)
        {
            Log.Exception(error, renderer);
            return;
        }
        if (stream.Send(gl)) Add(renderer, stream, Matrix4x4.Identity, box);
    }

    public void Add(Renderer renderer, Geometry geometry, in Matrix4x4 world, in Bounds box)
    {
        if (!Maths.IsFinite(box.Centre + box.Extents))
        {
            renderer.WarnOnce("its place is no number");
            return;
        }
        if (placed == matrices.Length)
        {
            Array.Resize(ref matrices, placed * 2);
            Array.Resize(ref boxes, placed * 2);
            Array.Resize(ref lamps, placed * 2);
            Array.Resize(ref action, placed * 2);
            Array.Resize(ref whole, placed * 2);
            Array.Resize(ref solid, placed * 2);
            Array.Resize(ref far, placed * 2);
        }
        matrices[placed] = world;
        boxes[placed] = box;
        action[placed] = false;
        // The simplified triangles are used where their error is below half a pixel.
        far[placed] = geometry.FarError > 0 && HeightOf(box.Centre, geometry.FarError) * camera.Height * PictureSettings.DetailBias < 1;
        var materials = renderer.SharedMaterials;
        var parts = Math.Min(geometry.Parts, materials.Length);
        whole[placed] = parts > 1 && parts == geometry.Parts && HavePlainDepths(materials.AsSpan(0, parts));
        solid[placed] = whole[placed] && AreSolidAlike(materials.AsSpan(0, parts));
        for (var i = 0; i < parts; i++)
        {
            if (materials[i] == null) continue;
            if (count == items.Length) Grow();
            items[count++] = new Item { Renderer = renderer, Geometry = geometry, Part = i, Slot = i, Matrix = placed, Material = materials[i] };
        }
        placed++;
    }

    static bool HavePlainDepths(ReadOnlySpan<Material> materials)
    {
        foreach (var material in materials)
            if (material == null || !DrawState.HasPlainDepths(material) || !DrawState.WritesDepth(material)) return false;
        return true;
    }

    static bool AreSolidAlike(ReadOnlySpan<Material> materials)
    {
        foreach (var material in materials)
            if (!DrawState.IsSolid(material) || !DrawState.HaveOneSide(material, materials[0])) return false;
        return true;
    }

    void Grow()
    {
        Array.Resize(ref items, count * 2);
        Array.Resize(ref order, count * 2);
        Array.Resize(ref keys, count * 2);
    }

    /// <summary>The share of the picture's height that a box covers.</summary>
    public float HeightOf(in Bounds box) => HeightOf(box.Centre, box.Extents.Length());

    /// <summary>The share of half the picture's height that a length covers at a place.</summary>
    float HeightOf(Vector3 place, float size)
    {
        if (camera.Orthographic) return size / camera.OrthographicSize;
        var away = Vector3.Distance(place, camera.Transform.DrawnPosition);
        return size / Math.Max(away * MathF.Tan(camera.FieldOfView * Maths.ToRadians / 2), 1e-4f);
    }

    /// <summary>
    /// Marks what belongs to the action: things that stand on the ground in the picture. A crate that was thrown far away does not
    /// count, or it would make the shadow maps coarse for all.
    /// </summary>
    public void FindAction()
    {
        SetFrustum(picture);
        var eye = camera.Transform.DrawnPosition;
        var nearest = float.MaxValue;
        for (var i = 0; i < count; i++)
        {
            ref readonly var item = ref items[i];
            var box = boxes[item.Matrix];
            action[item.Matrix] = item.Renderer.ShadesGround && Sees(new Bounds(box.Centre, box.Extents * 2));
            if (action[item.Matrix]) nearest = Math.Min(nearest, Vector3.Distance(box.Centre, eye));
        }
        for (var i = 0; i < placed; i++) action[i] &= Vector3.Distance(boxes[i].Centre, eye) < nearest * 2.5f + 10;
    }

    /// <summary>Chooses the lamps that light each thing.</summary>
    public void Light(LampShadows by)
    {
        for (var i = 0; i < placed; i++) lamps[i] = by.Count > 0 ? by.For(boxes[i]) : default;
    }

    /// <summary>The box around all that casts shadows, or only around the action, in the space of a view.</summary>
    public (Vector3 Least, Vector3 Most) CasterBounds(in Matrix4x4 view, Casters casters)
    {
        Vector3 least = new(float.MaxValue), most = new(float.MinValue);
        for (var i = 0; i < count; i++)
        {
            ref readonly var item = ref items[i];
            if (item.Slot > 0 || !(casters == Casters.Action ? action[item.Matrix] : item.Renderer.CastsShadows)) continue;
            var box = Renderer.Around(boxes[item.Matrix], view);
            least = Vector3.Min(least, box.Min);
            most = Vector3.Max(most, box.Max);
        }
        return (least, most);
    }

    /// <summary>Draws the depths of shadow casters into a shadow map.</summary>
    /// <param name="closer">The matrix of a closer map. What lies wholly in that map is left out.</param>
    public void DrawShadows(in Matrix4x4 viewProjection, Casters casters, Matrix4x4? closer = null)
    {
        // Near its rim both maps are read.
        const float inside = 0.9f;
        SetFrustum(viewProjection);
        for (var i = 0; i < count; i++)
        {
            ref var item = ref items[i];
            // All slots are drawn with the first one. Only warming up draws each, since it may later have a shader of its own.
            if (item.Slot > 0 && whole[item.Matrix] && Warming is null) continue;
            if (casters == Casters.Action ? !action[item.Matrix] : !item.Renderer.CastsShadows || (casters == Casters.Scenery && action[item.Matrix])) continue;
            if (!Sees(boxes[item.Matrix]) || !DrawState.WritesDepth(item.Material)) continue;
            if (closer is { } map && Renderer.Around(boxes[item.Matrix], map) is var there
                && MathF.Max(MathF.Abs(there.Centre.X) + there.Extents.X, MathF.Abs(there.Centre.Y) + there.Extents.Y) < inside) continue;
            Draw(ref item, Variant.Depth, shadow: true);
        }
    }

    /// <summary>
    /// Depth prepass: draws the depths of the large solid things in the picture, so that surfaces behind them are not lit in vain.
    /// </summary>
    public void DrawDepths()
    {
        // A share of the picture's height. Smaller things hide less than their draw calls cost.
        const float large = 0.5f;
        // Pictures in textures have too few pixels for that.
        if (camera.Target != null && Warming is null) return;
        SetFrustum(picture);
        for (var i = 0; i < count; i++)
        {
            ref var item = ref items[i];
            var one = solid[item.Matrix] && Warming is null;
            if ((one && item.Slot > 0) || !DrawState.IsSolid(item.Material)) continue;
            if (Warming is null && (HeightOf(boxes[item.Matrix]) < large || !Sees(boxes[item.Matrix]))) continue;
            // A thing whose program does not compile must hide nothing.
            if (Program(item, LightOf(item)) is not null) Draw(ref item, Variant.Depth, all: one);
        }
    }

    /// <summary>Whether a transparent surface in the picture reads the opaque scene behind it.</summary>
    public bool LooksBehind()
    {
        SetFrustum(picture);
        for (var i = 0; i < count; i++)
            if (items[i].Material is { Shader.LooksBehind: true, Queue: > 2500 } && Sees(boxes[items[i].Matrix])) return true;
        return false;
    }

    /// <summary>Draws the opaque surfaces from front to back, or the transparent ones by queue and from back to front.</summary>
    public void DrawSurfaces(in Matrix4x4 viewProjection, Vector3 eye, Vector3 forward, bool transparent, Variant use)
    {
        SetFrustum(viewProjection);
        var found = 0;
        for (var i = 0; i < count; i++)
        {
            ref var item = ref items[i];
            var queue = item.Material.Queue;
            if (queue > 2500 != transparent || !Sees(boxes[item.Matrix])) continue;
            var away = Vector3.Dot(boxes[item.Matrix].Centre - eye, forward);
            var near = (uint)Math.Clamp((away + 1000) * 1000, 0, uint.MaxValue - 1f);
            order[found] = i;
            keys[found++] = (ulong)(ushort)Math.Clamp(queue, 0, ushort.MaxValue) << 32 | (transparent ? ~near : near);
        }
        Array.Sort(keys, order, 0, found);
        for (var i = 0; i < found; i++)
        {
            ref var item = ref items[order[i]];
            Draw(ref item, use | LightOf(item));
            // Lamps come into reach later, with a lorry or with the night: both variants are compiled.
            if (Warming is not null) Draw(ref item, use | (LightOf(item) ^ Variant.Lamps));
        }
    }

    Variant LightOf(in Item item) => lamps[item.Matrix].Count > 0 ? Variant.Lamps : Variant.Plain;

    static ShaderProgram? Program(in Item item, Variant variant) =>
        item.Material.Program(item.Renderer is SkinnedRenderer { Bends: true } ? variant | Variant.Skinned : variant);

    /// <param name="shadow">Draws for a shadow map, which needs only the shape, from all sides.</param>
    /// <param name="all">Draws all slots in one call.</param>
    void Draw(ref Item item, Variant variant, bool shadow = false, bool all = false)
    {
        if (Program(item, variant) is not { } program) return;
        var skin = item.Renderer is SkinnedRenderer { Bends: true } bent ? bent : null;
        var slot = item.Renderer.SlotBlock(item.Slot);
        var block = item.Renderer.Block;
        DrawState.Use(gl, program, item.Material, shadow);
        program.Apply(gl, slot, block, item.Material.Values);
        if (skin is not null) skin.BindBones(gl);
        else DrawState.SetMatrix(gl, program.World, matrices[item.Matrix]);
        if (program.Receives >= 0) gl.Uniform1(program.Receives, item.Renderer.ReceivesShadows ? 1f : 0f);
        if (program.LightCount >= 0) SendLamps(program, ref lamps[item.Matrix]);
        item.Geometry.Bind(gl);
        // A mirroring scale turns the triangles inside out.
        var mirrored = !shadow && skin is null && matrices[item.Matrix].GetDeterminant() < 0;
        if (mirrored) gl.FrontFace(FrontFaceDirection.Ccw);
        if (shadow && DrawState.HasPlainDepths(item.Material)) item.Geometry.DrawShape(gl, whole[item.Matrix] ? null : item.Part);
        else item.Geometry.Draw(gl, all ? null : item.Part, far[item.Matrix]);
        if (mirrored) gl.FrontFace(FrontFaceDirection.CW);
        Calls++;
    }

    unsafe void SendLamps(ShaderProgram program, ref LampList list)
    {
        gl.Uniform1(program.LightCount, list.Count);
        if (list.Count == 0) return;
        fixed (int* first = &list[0]) gl.Uniform4(program.Lights, 2, first);
    }

    void SetFrustum(in Matrix4x4 m)
    {
        Vector4 x = new(m.M11, m.M21, m.M31, m.M41), y = new(m.M12, m.M22, m.M32, m.M42), z = new(m.M13, m.M23, m.M33, m.M43), w = new(m.M14, m.M24, m.M34, m.M44);
        planes[0] = w + x;
        planes[1] = w - x;
        planes[2] = w + y;
        planes[3] = w - y;
        planes[4] = w + z;
        planes[5] = w - z;
    }

    /// <summary>Whether a sphere may be visible in the camera's picture.</summary>
    public bool InPicture(Vector3 centre, float radius)
    {
        SetFrustum(picture);
        return Sees(new Bounds(centre, new Vector3(radius)));
    }

    /// <summary>Whether a box may be visible in the picture or map that is being drawn (frustum culling).</summary>
    bool Sees(in Bounds box)
    {
        if (Warming is not null) return true;
        foreach (var plane in planes)
        {
            var normal = new Vector3(plane.X, plane.Y, plane.Z);
            if (Vector3.Dot(normal, box.Centre) + plane.W + Vector3.Dot(Vector3.Abs(normal), box.Extents) < 0) return false;
        }
        return true;
    }
}
