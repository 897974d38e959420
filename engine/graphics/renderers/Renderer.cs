namespace Toybox;

/// <summary>The base of all renderers: draws something with materials, one for each slot of its mesh.</summary>
public abstract class Renderer : Component
{
    static readonly List<Renderer> Shown = [];

    [Authored] Material[] shared = [];
    bool own, told;
    int place = -1;
    PropertyBlock? block;
    PropertyBlock?[] slotBlocks = [];

    internal static List<Renderer> All => Shown;

    /// <summary>
    /// The materials, which other renderers may share. This is the array itself: it is read and replaced without copying.
    /// </summary>
    public Material[] SharedMaterials
    {
        get => shared;
        set
        {
            shared = value;
            own = false;
        }
    }

    /// <summary>The first shared material.</summary>
    public Material? SharedMaterial
    {
        get => shared.Length > 0 ? shared[0] : null;
        set
        {
            if (value != null) SharedMaterials = [value];
            else SharedMaterials = [];
        }
    }

    /// <summary>This renderer's own copies of the materials, made at the first access.</summary>
    public Material[] Materials
    {
        get
        {
            if (own) return shared;
            own = true;
            return shared = Array.ConvertAll(shared, static material => material == null ? material! : new Material(material) { Name = $"{material.Name} (own)" });
        }
        set
        {
            shared = value;
            own = true;
        }
    }

    /// <summary>The first of this renderer's own materials.</summary>
    public Material? Material
    {
        get => Materials.Length > 0 ? Materials[0] : null;
        set
        {
            if (value != null) Materials = [value];
            else Materials = [];
        }
    }

    /// <summary>Whether drawing is switched off, whatever <see cref="Component.Enabled"/> says.</summary>
    public bool ForcedOff { get; set; }

    public bool CastsShadows { get; set; } = true;
    public bool ReceivesShadows { get; set; } = true;

    /// <summary>Whether it darkens the ground below it. For things that move, and props on a floor; never for floors and roofs.</summary>
    public bool ShadesGround { get; set; }

    /// <summary>Whether it is drawn into any shadow map.</summary>
    internal bool InShadowMaps => CastsShadows || ShadesGround;

    /// <summary>The box around what is drawn, in world space.</summary>
    public abstract Bounds Bounds { get; }

    /// <summary>Sets values that override those of the materials, for all slots; they are copied. Null removes them.</summary>
    public void SetBlock(PropertyBlock? values) => Put(ref block, values);

    /// <summary>Sets values that override those of the material in one slot.</summary>
    public void SetBlock(PropertyBlock? values, int slot)
    {
        if (slot < 0 || (values is null && slot >= slotBlocks.Length)) return;
        if (slot >= slotBlocks.Length) Array.Resize(ref slotBlocks, slot + 1);
        Put(ref slotBlocks[slot], values);
    }

    /// <summary>Copies the values set for all slots into a block; it is empty when there are none.</summary>
    public void GetBlock(PropertyBlock into) => Take(block, into);

    /// <summary>Copies the values set for one slot into a block.</summary>
    public void GetBlock(PropertyBlock into, int slot) => Take(slot >= 0 && slot < slotBlocks.Length ? slotBlocks[slot] : null, into);

    /// <summary>Whether any values are set here.</summary>
    public bool HasBlock => block is not null || Array.Exists(slotBlocks, static slot => slot is not null);

    internal PropertyBlock? Block => block;
    internal PropertyBlock? SlotBlock(int slot) => slot < slotBlocks.Length ? slotBlocks[slot] : null;

    /// <summary>Adds what is to be drawn for this camera.</summary>
    internal abstract void Collect(DrawList into);

    /// <summary>Logs once why the thing is left out.</summary>
    internal void WarnOnce(string fault)
    {
        if (told) return;
        told = true;
        Log.Warning($"A thing is not drawn: {fault}.", this);
    }

    protected override void OnEnabled()
    {
        place = Shown.Count;
        Shown.Add(this);
    }

    protected override void OnDisabled()
    {
        if (place < 0 || place >= Shown.Count || !ReferenceEquals(Shown[place], this)) return;
        Shown[place] = Shown[^1];
        Shown[place].place = place;
        Shown.RemoveAt(Shown.Count - 1);
        place = -1;
    }

    /// <summary>The box around a transformed box.</summary>
    protected internal static Bounds Around(in Bounds box, in Matrix4x4 by)
    {
        var e = box.Extents;
        return new Bounds(Vector3.Transform(box.Centre, by), new Vector3(
            MathF.Abs(by.M11) * e.X + MathF.Abs(by.M21) * e.Y + MathF.Abs(by.M31) * e.Z,
            MathF.Abs(by.M12) * e.X + MathF.Abs(by.M22) * e.Y + MathF.Abs(by.M32) * e.Z,
            MathF.Abs(by.M13) * e.X + MathF.Abs(by.M23) * e.Y + MathF.Abs(by.M33) * e.Z));
    }

    static void Put(ref PropertyBlock? into, PropertyBlock? values)
    {
        if (values is null)
        {
            into = null;
            return;
        }
        into ??= new PropertyBlock();
        into.CopyFrom(values);
    }

    static void Take(PropertyBlock? from, PropertyBlock into)
    {
        if (from is null) into.Clear();
        else into.CopyFrom(from);
    }

    internal static void Reset() => Shown.Clear();
}
