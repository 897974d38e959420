namespace KZ.Content;

/// <summary>Collects the pieces of one recipe. When the recipe ends, it merges their meshes into as few renderers as possible.</summary>
/// <param name="isScene">Whether the recipe builds a whole scene, and not a single thing.</param>
sealed class Workbench(bool isScene)
{
    /// <summary>
    /// At most eight lamps light a renderer, so fixed pieces are cut into cells. Distant ones are seldom lit, so their cells are larger.
    /// </summary>
    const float Cell = 8, SceneryCell = 24;

    readonly List<Action> visuals = [];
    int dressed;

    public List<Piece> Pieces { get; } = [];
    public List<Piece> Sounding { get; } = [];

    /// <summary>Whether the code of <see cref="AddVisuals"/> is running, whose pieces are all scenery.</summary>
    public bool BuildsVisuals { get; private set; }

    public void AddVisuals(Action build)
    {
        if (BuildsVisuals) build();
        else if (!Application.Headless) visuals.Add(build);
    }

    /// <summary>The pieces that have a body, each with its solid pieces that are ground.</summary>
    public IEnumerable<IGrouping<Piece, Piece>> Grounds => Pieces
        .Where(static piece => piece is { Area: not null, BodyOwner: not null } && piece.Collider != null)
        .GroupBy(static piece => piece.BodyOwner!);

    /// <summary>Gives each travelling piece that has ground a navigation mesh of its own.</summary>
    public void AddTravellingNavigation()
    {
        foreach (var ground in Grounds.Where(static ground => ground.Key.Travels).ToList()) _ = ground.Key.Navigation;
    }

    public void Finish()
    {
        Sounding.ForEach(static piece => piece.AddSound());
        BuildsVisuals = true;
        visuals.ForEach(static build => build());

        var scenery = isScene && !Application.Headless ? new GameObject("Scenery").Transform : null;
        var keepers = Pieces.Where(static piece => piece.KeepsLook).ToHashSet();
        var seen = Pieces.Where(static piece => piece is { Form: not null, IsUnseen: false } && piece.Object != null).ToList();
        var looks = seen.ToLookup(piece => KeeperOf(piece, keepers));
        foreach (var look in looks)
            if (look.Key is { } keeper && (!Application.Headless || keeper.OwnRenderer != null)) Show(keeper, look);
        if (scenery != null) ShowFixed([.. looks[null]], scenery);
        ClearAway(keepers, scenery);
    }

    static Piece? KeeperOf(Piece? piece, HashSet<Piece> keepers) =>
        piece is null || keepers.Contains(piece) ? piece : KeeperOf(piece.Parent, keepers);

    /// <summary>Shows pieces in one renderer, with a material slot for each stuff.</summary>
    void Show(Piece keeper, IEnumerable<Piece> pieces)
    {
        var stuffs = pieces.GroupBy(static piece => piece.Form!.Stuff.Material).ToList();
        var materials = stuffs.ConvertAll(static stuff => stuff.Key).ToArray();
        var renderer = keeper.OwnRenderer;
        if (renderer == null) renderer = (keeper.Look = new GameObject("Look", keeper.Transform).Transform).GameObject.Add<MeshRenderer>();
        else if (renderer.SharedMaterial != null) materials[0] = renderer.SharedMaterial;
        renderer.Mesh = MeshKit.Merge(keeper.Object.Name,
            [.. stuffs.SelectMany((stuff, slot) => stuff.Select(piece => PartOf(piece, keeper.Transform) with { Slot = slot }))]);
        renderer.SharedMaterials = materials;
        renderer.CastsShadows = pieces.Any(static piece => piece.CastsShadow);
        renderer.ShadesGround = keeper.Object.Get<InteractableObject>() is { damageModifier: InteractableObject.Damage.Object };
    }

    void ShowFixed(List<Piece> pieces, Transform parent)
    {
        var bounds = Bounds.Around([.. Pieces.Where(static piece => piece.Collider != null)
            .Select(static piece => piece.Transform.Position)]);
        var alike = pieces.GroupBy(piece => (piece.Form!.Stuff.Material, piece.CastsShadow,
            Far: Vector3.Distance(piece.Transform.Position, Vector3.Clamp(piece.Transform.Position, bounds.Min, bounds.Max)) > Cell));
        foreach (var group in alike)
        {
            var (material, shadow, far) = group.Key;
            foreach (var mesh in MeshCells.Cut(MeshKit.Merge(material.Name, [.. group.Select(piece => PartOf(piece, parent))]),
                far ? SceneryCell : Cell))
                new GameObject("Cell", parent)
                    .Add<MeshRenderer>(cell =>
                    {
                        cell.Mesh = mesh;
                        cell.SharedMaterial = material;
                        cell.CastsShadows = shadow;
                    });
        }
        ContactShade.Build(pieces, parent);
    }

    /// <summary>The mesh of a piece, in another frame.</summary>
    public MeshPart PartOf(Piece piece, Transform frame) =>
        new(piece.Form!.Look(++dressed), frame.PointToLocal(piece.Transform.Position))
        {
            Angles = Maths.ToEuler(Quaternion.Inverse(frame.Rotation) * piece.Transform.Rotation),
            Scale = piece.Transform.WorldScale / frame.WorldScale,
        };

    /// <summary>
    /// Destroys the objects of merged scenery. The others move behind all objects that every machine has, whose sibling indexes must match.
    /// </summary>
    void ClearAway(HashSet<Piece> keepers, Transform? scenery)
    {
        // The first piece of a single thing is returned to its maker, so it stays.
        for (var i = Pieces.Count - 1; i >= (isScene ? 0 : 1); i--)
        {
            if (Pieces[i] is not { IsScenery: true } piece || piece.Object == null || IsOnEveryMachine(piece)) continue;
            if (Application.Headless || !keepers.Contains(piece) && piece.Transform.ChildCount == 0) piece.Object.Destroy();
            else if (piece.Parent is not null) piece.Transform.Index = int.MaxValue;
            else piece.Transform.SetParent(scenery);
        }
    }

    static bool IsOnEveryMachine(Piece scenery) => scenery.Tree.Any(static piece => piece.OwnRenderer != null)
        || scenery.Object.GetAllInChildren<Component>(inactive: true).Exists(static part => part is IPlaced or Body or Collider);
}
