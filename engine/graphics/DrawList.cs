using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>Which things a shadow map holds: all that cast shadows, only those of the action, or all but those.</summary>
enum Casters { All, Action, Scenery }

/// <summary>What the renderers want drawn for one camera, a line for each material slot.</summary>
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

    /// <summary>How many draw calls this frame has needed.</summary>
    public static int Calls { get; set; }

    public bool Empty => count == 0;

    /// <summary>While set, these are gathered in place of what is switched on, and nothing is culled.</summary>
    public List<Renderer>? Warming { get; set; }

    /// <summary>Gathers everything on the camera's layers.</summary>
    public void Gather(GL with, Camera by, in Matrix4x4 viewProjection)
    {
        gl = with;
        camera = by;
        var mask = by.Mask;
        picture = viewProjection;
        Enclose(viewProjection);
        Array.Clear(items, 0, count);
        count = placed = 0;
        if (Warming is { } warming)
        {
            foreach (var renderer in warming) renderer.Collect(this);
            return;
        }
        // By number: what fills its quads may switch others on or off.
        for (var i = 0; i < Renderer.All.Count; i++)
        {
            var renderer = Renderer.All[i];
            if (!renderer.ForcedOff && (mask & 1 << renderer.GameObject.Layer) != 0) renderer.Collect(this);
        }
    }

    public void Add(Renderer renderer, Mesh mesh, in Matrix4x4 world)
    {
        if (GpuMesh.Of(gl, mesh, renderer.Shades) is { } copy) Add(renderer, copy, world, renderer.Bounds);
    }

    /// <summary>Adds geometry that is made anew for each camera, if it is seen.</summary>
    public void Add(QuadRenderer renderer, QuadStream stream)
    {
        var box = renderer.Bounds;
        if (!Sees(box)) return;
        stream.Begin(camera);
        try
        {
            // One that has nothing to show yet must be drawn too.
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
            renderer.Tell("its place is no number");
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
        // Nobody sees that a surface lies off by half a pixel.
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

    /// <summary>How much of the picture's height a box covers.</summary>
    public float HeightOf(in Bounds box) => HeightOf(box.Centre, box.Extents.Length());

    /// <summary>How much of half the picture's height a length covers somewhere.</summary>
    float HeightOf(Vector3 place, float size)
    {
        if (camera.Orthographic) return size / camera.OrthographicSize;
        var away = Vector3.Distance(place, camera.Transform.DrawnPosition);
        return size / Math.Max(away * MathF.Tan(camera.FieldOfView * Maths.ToRadians / 2), 1e-4f);
    }

    /// <summary>
    /// Notes what belongs to the action: things that stand on the ground in the picture, but not a crate that has been
    /// thrown far away, or it would make the maps coarse for all.
    /// </summary>
    public void FindAction()
    {
        Enclose(picture);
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

    /// <summary>Notes for each thing which lamps light it.</summary>
    public void Light(LampShadows by)
    {
        for (var i = 0; i < placed; i++) lamps[i] = by.Count > 0 ? by.For(boxes[i]) : default;
    }

    /// <summary>The box around all that casts shadows, or only around the action, seen along a view.</summary>
    public (Vector3 Least, Vector3 Most) Reach(in Matrix4x4 view, Casters casters)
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

    /// <summary>Draws the depths of things for a shadow map.</summary>
    /// <param name="closer">A map whose place this one need not cover: what lies wholly in there is left out.</param>
    public void Shadows(in Matrix4x4 viewProjection, Casters casters, Matrix4x4? closer = null)
    {
        // The rim, where both maps are read.
        const float inside = 0.9f;
        Enclose(viewProjection);
        for (var i = 0; i < count; i++)
        {
            ref var item = ref items[i];
            // A slot may later be drawn by itself, with a shader of its own.
            if (item.Slot > 0 && whole[item.Matrix] && Warming is null) continue;
            if (casters == Casters.Action ? !action[item.Matrix] : !item.Renderer.CastsShadows || (casters == Casters.Scenery && action[item.Matrix])) continue;
            if (!Sees(boxes[item.Matrix]) || !DrawState.WritesDepth(item.Material)) continue;
            if (closer is { } map && Renderer.Around(boxes[item.Matrix], map) is var there
                && MathF.Max(MathF.Abs(there.Centre.X) + there.Extents.X, MathF.Abs(there.Centre.Y) + there.Extents.Y) < inside) continue;
            Draw(ref item, Variant.Depth, shadow: true);
        }
    }

    /// <summary>Draws the depths of the large solid things in the picture, so that nothing is lit which they hide.</summary>
    public void Depths()
    {
        // Of the picture's height. Smaller things hide less than their calls cost.
        const float large = 0.5f;
        // A picture within the picture has few pixels.
        if (camera.Target != null && Warming is null) return;
        Enclose(picture);
        for (var i = 0; i < count; i++)
        {
            ref var item = ref items[i];
            var one = solid[item.Matrix] && Warming is null;
            if ((one && item.Slot > 0) || !DrawState.IsSolid(item.Material)) continue;
            if (Warming is null && (HeightOf(boxes[item.Matrix]) < large || !Sees(boxes[item.Matrix]))) continue;
            // What can't be drawn hides nothing.
            if (Program(item, LightOf(item)) is not null) Draw(ref item, Variant.Depth, all: one);
        }
    }

    /// <summary>Whether a see-through surface in the picture reads the opaque scene behind it.</summary>
    public bool LooksBehind()
    {
        Enclose(picture);
        for (var i = 0; i < count; i++)
            if (items[i].Material is { Shader.LooksBehind: true, Queue: > 2500 } && Sees(boxes[items[i].Matrix])) return true;
        return false;
    }

    /// <summary>Draws the opaque surfaces from front to back, or the see-through ones by queue and from back to front.</summary>
    public void Surfaces(in Matrix4x4 viewProjection, Vector3 eye, Vector3 forward, bool clear, Variant use)
    {
        Enclose(viewProjection);
        var found = 0;
        for (var i = 0; i < count; i++)
        {
            ref var item = ref items[i];
            var queue = item.Material.Queue;
            if (queue > 2500 != clear || !Sees(boxes[item.Matrix])) continue;
            var away = Vector3.Dot(boxes[item.Matrix].Centre - eye, forward);
            var near = (uint)Math.Clamp((away + 1000) * 1000, 0, uint.MaxValue - 1f);
            order[found] = i;
            keys[found++] = (ulong)(ushort)Math.Clamp(queue, 0, ushort.MaxValue) << 32 | (clear ? ~near : near);
        }
        Array.Sort(keys, order, 0, found);
        for (var i = 0; i < found; i++)
        {
            ref var item = ref items[order[i]];
            Draw(ref item, use | LightOf(item));
            // Things move in and out of the lamps' reach, and lamps come later: with a truck, or with the night.
            if (Warming is not null) Draw(ref item, use | (LightOf(item) ^ Variant.Lamps));
        }
    }

    Variant LightOf(in Item item) => lamps[item.Matrix].Count > 0 ? Variant.Lamps : Variant.Plain;

    static ShaderProgram? Program(in Item item, Variant variant) =>
        item.Material.Program(item.Renderer is SkinnedRenderer { Bends: true } ? variant | Variant.Skinned : variant);

    /// <param name="shadow">For a shadow map, which needs only the shape, from all sides.</param>
    /// <param name="all">All slots in one call.</param>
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
        // A scale that mirrors turns the triangles inside out.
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

    void Enclose(in Matrix4x4 m)
    {
        Vector4 x = new(m.M11, m.M21, m.M31, m.M41), y = new(m.M12, m.M22, m.M32, m.M42), z = new(m.M13, m.M23, m.M33, m.M43), w = new(m.M14, m.M24, m.M34, m.M44);
        planes[0] = w + x;
        planes[1] = w - x;
        planes[2] = w + y;
        planes[3] = w - y;
        planes[4] = w + z;
        planes[5] = w - z;
    }

    /// <summary>Whether a sphere may lie in the camera's picture.</summary>
    public bool InPicture(Vector3 centre, float radius)
    {
        Enclose(picture);
        return Sees(new Bounds(centre, new Vector3(radius)));
    }

    /// <summary>Whether a box may lie in what is being drawn.</summary>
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
