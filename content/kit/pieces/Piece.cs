using KZ.Game.Tool;

namespace KZ.Content;

/// <summary>One object of a stage. Its origin is the middle of its shape, and further pieces can be built in its frame.</summary>
/// <remarks>Calls that describe the piece return it, so that they chain. On a group they apply to all pieces that it has by then.</remarks>
public sealed partial class Piece : Site
{
    readonly List<Piece> children = [];
    bool unmerged;

    internal Piece(Site site, string name, Vector3 at, Form? form) : this(site.Bench, site as Piece, name, at, form) { }

    Piece(Workbench bench, Piece? parent, string name, Vector3 at, Form? form) : base(bench)
    {
        Parent = parent;
        Form = form;
        IsScenery = bench.BuildsVisuals || parent is { IsScenery: true };
        Object = new GameObject(name, parent?.Transform);
        Transform.LocalPosition = at;
        parent?.children.Add(this);
        bench.Pieces.Add(this);
        if (IsScenery || form is null) return;
        Collider = form.AddCollider(Object);
        if (Collider != null) _ = Interactable;
    }

    /// <summary>
    /// The object, for code outside the kit. If such code moves or hides a fixed piece from elsewhere, the piece must be
    /// <see cref="Unmerged"/>.
    /// </summary>
    public GameObject Object { get; }

    public Transform Transform => Object.Transform;

    /// <summary>The solid collider; null for a group, a trigger and scenery.</summary>
    public Collider? Collider { get; private set; }

    /// <summary>
    /// The settings for how bruisers aim at it, grab it and are hurt by it. Touches count for the piece that has the body.
    /// </summary>
    public InteractableObject Interactable => Object.Get<InteractableObject>().Live() ?? Add<InteractableObject>(record =>
        (record.priorityModifier, record.interactableObjectData.targetForActors) = (InteractableObject.Priority.Lowest, Collider != null));

    /// <summary>The bounds of its shape in its own frame; for a group, those of its solid pieces.</summary>
    public Bounds Bounds => Form?.Bounds ?? BoundsOf(Tree.Where(static piece => piece.Collider != null));

    internal Piece? Parent { get; }
    internal Form? Form { get; }
    internal bool IsScenery { get; private set; }
    internal bool IsUnseen { get; private set; }
    internal bool IsRamp { get; set; }
    internal bool CastsShadow { get; private set; } = true;
    internal MeshRenderer? OwnRenderer { get; private set; }

    /// <summary>The child object that shows its mesh and that of its fixed pieces; null while these are merged elsewhere.</summary>
    internal Transform? Look { get; set; }

    /// <summary>The piece and all that has been built in it.</summary>
    internal IEnumerable<Piece> Tree => children.SelectMany(static child => child.Tree).Prepend(this);

    /// <summary>Whether it needs a renderer of its own, since it may move, vanish or change. Any further component might do that.</summary>
    internal bool KeepsLook => unmerged || !Object.ActiveSelf
        || Object.GetAll<Component>().Exists(static part => part is not (Toybox.Transform or Toybox.Collider or InteractableObject));

    /// <summary>Builds an object outside a stage's recipe, such as a template or a toy.</summary>
    public static GameObject Make(string name, Action<Piece> build)
    {
        var thing = new Piece(new Workbench(isScene: false), null, name, default, null).Unmerged();
        // Outside a recipe, callbacks would run on an active object before it is complete.
        thing.Object.SetActive(false);
        build(thing);
        thing.Bench.AddTravellingNavigation();
        thing.Bench.Finish();
        thing.Object.SetActive(true);
        return thing.Object;
    }

    /// <summary>Adds a component to the object, and returns the component.</summary>
    public T Add<T>(Action<T>? fill = null) where T : Component, new() => fill is null ? Object.Add<T>() : Object.Add(fill);

    /// <summary>Adds a component to the object, and returns the piece.</summary>
    public Piece With<T>(Action<T>? fill = null) where T : Component, new()
    {
        Add(fill);
        return this;
    }

    /// <summary>Rotates it further about its middle, in degrees about the axes of the frame that it was built in.</summary>
    public Piece Turned(float x, float y, float z) => Turned(new Vector3(x, y, z));

    public Piece Turned(Vector3 angles)
    {
        Transform.LocalRotation = Maths.FromEuler(angles) * Transform.LocalRotation;
        return this;
    }

    /// <summary>Scales it, with its pattern.</summary>
    public Piece Scaled(float by) => Scaled(by, by, by);

    public Piece Scaled(float x, float y, float z)
    {
        Transform.LocalScale *= new Vector3(x, y, z);
        return this;
    }

    /// <summary>Makes it scenery: nothing collides with it, and a headless host has none of it.</summary>
    public Piece Scenery() => Each(static piece =>
    {
        piece.IsScenery = true;
        piece.Collider.Live()?.Destroy();
        piece.Object.Get<InteractableObject>().Live()?.Destroy();
        piece.Collider = null;
    });

    /// <summary>Hides it, but keeps its collider: for a plain shape under a look that is built of finer pieces.</summary>
    public Piece Unseen() => Each(static piece => piece.IsUnseen = true);

    /// <summary>Keeps it from casting a shadow: for walls, roofs and distant things.</summary>
    public Piece Shadowless() => Each(static piece => piece.CastsShadow = false);

    /// <summary>Sets whether hands and fists aim at it. They aim at all pieces but floors, though at anything else first.</summary>
    public Piece Target(bool wanted = true, InteractableObject.Priority priority = InteractableObject.Priority.Lowest) => Each(piece =>
    {
        if (piece.Collider != null)
            (piece.Interactable.interactableObjectData.targetForActors, piece.Interactable.priorityModifier) = (wanted, priority);
    });

    /// <summary>Keeps hands from holding on to it.</summary>
    public Piece Ungrabbable() => Target(false).Each(static piece =>
    {
        if (piece.Collider != null || piece == piece.BodyOwner) piece.Interactable.grabModifier = InteractableObject.Grab.Ignore;
    });

    /// <summary>Marks a ramp as a slide, which may be too steep to walk up.</summary>
    public Piece AsSlide() => Each(static piece => piece.IsRamp = false);

    /// <summary>Makes it see-through while it hides a bruiser. It needs a collider; scenery built in it fades too.</summary>
    public Piece Fades() => With<KZFadeableObject>();

    /// <summary>Keeps its mesh out of the merged ones, so that the look moves with the object.</summary>
    public Piece Unmerged()
    {
        unmerged = true;
        return this;
    }

    /// <summary>Lets the meshes of a group that never moves be merged with the stage's.</summary>
    public Piece Merged()
    {
        unmerged = false;
        return this;
    }

    /// <summary>
    /// Adds a renderer to the object itself, also on a headless host, for code that measures, searches or paints renderers.
    /// </summary>
    /// <remarks>The mesh comes when the recipe ends. A first material that is set before then stays.</remarks>
    public MeshRenderer Renderer() =>
        OwnRenderer = OwnRenderer.Live() ?? Add<MeshRenderer>(renderer => renderer.SharedMaterial = Form?.Stuff.Material);

    /// <summary>The bounds of some pieces, in this one's frame.</summary>
    internal Bounds BoundsOf(IEnumerable<Piece> pieces) =>
        Bounds.Around([.. pieces.SelectMany(static piece => piece.Corners()).Select(Transform.PointToLocal)]);

    IEnumerable<Vector3> Corners()
    {
        var (centre, half) = Form!.Bounds;
        for (var i = 0; i < 8; i++)
            yield return Transform.PointToWorld(centre + half * new Vector3(i % 2 * 2 - 1, (i & 2) - 1, i / 4 * 2 - 1));
    }

    Piece Each(Action<Piece> change)
    {
        foreach (var piece in Tree) change(piece);
        return this;
    }
}
