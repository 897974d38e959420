using Voriz;

namespace Costumes;

/// <summary>Dresses a bruiser's figure, and holds the costume that it wears.</summary>
public sealed class ActorCostume : Component
{
    public delegate void CostumeSetHandler();

    /// <summary>The wearer's own skin.</summary>
    public SkinnedRenderer? Body, Head;

    /// <summary>The wearer's own ears and tail, which items may hide.</summary>
    public GameObject? Ears, Tail;

    /// <summary>Whether items get meshes. Without them items have no look, and are put on at once.</summary>
    public bool GrowsMeshes = !Application.Headless;

    readonly List<Piece> pieces = [];
    readonly List<Renderer> hidden = [];
    readonly List<(SkinnedRenderer Renderer, Mesh Whole)> trimmed = [];
    Colour tint = Colour.White;
    bool shouldDraw = true;
    int latestRequest;

    /// <summary>Raised when the latest requested costume is on, even an empty one.</summary>
    public event CostumeSetHandler? OnCostumeSet;

    /// <summary>The costume that is worn. Setting it changes no item.</summary>
    public CostumeSaveEntry SaveEntry { get; set; } = new();

    /// <summary>Whether a requested costume is not on yet.</summary>
    public bool IsChanging { get; private set; }

    /// <summary>The hat's body, on the head or wherever it has fallen; null without a hat that can come off.</summary>
    public LooseHat? Hat { get; private set; }

    /// <summary>The items that are on.</summary>
    public IEnumerable<CostumeObject> Items => pieces.Select(static piece => piece.Item);

    /// <summary>The renderers of the wearer's own head, body, ears and tail.</summary>
    public IEnumerable<Renderer> OwnSkin =>
        new[] { Body, Head, Ears.Live()?.Get<Renderer>(), Tail.Live()?.Get<Renderer>() }.Where(static skin => skin != null)!;

    /// <summary>Whether the figure is drawn. Setting it hides all renderers, or shows those that it has hidden.</summary>
    public bool ShouldDraw
    {
        get => shouldDraw;
        set
        {
            if (value == shouldDraw) return;
            shouldDraw = value;
            if (value) ShowAgain();
            else Hide();
        }
    }

    /// <summary>Keeps a renderer hidden that was hidden with the figure.</summary>
    public void LeaveHidden(Renderer renderer) => hidden.RemoveAll(one => one == renderer);

    /// <summary>Starts <see cref="SetCostume"/>.</summary>
    public void SetCostumeSeq(CostumeSaveEntry entry, RigCombine? rigCombine = null, RemoveUnseenMesh? removeUnseenMesh = null) =>
        Run(SetCostume(entry, rigCombine, removeUnseenMesh));

    /// <summary>
    /// Puts on a costume when all its meshes have been built; until then the old one stays. A later request cancels this one.
    /// </summary>
    public IEnumerator<Wait> SetCostume(
        CostumeSaveEntry costumeSaveEntry, RigCombine? rigCombine = null, RemoveUnseenMesh? removeUnseenMesh = null)
    {
        var request = ++latestRequest;
        IsChanging = true;
        var entry = costumeSaveEntry.Checked();
        var chosen = Choose(entry);
        if (GrowsMeshes)
        {
            var growth = Task.WhenAll(chosen.Select(static piece => piece.Item.Grow()));
            while (!growth.IsCompleted && request == latestRequest) yield return Wait.NextFrame;
            if (request != latestRequest) yield break;
        }

        TakeOff();
        SaveEntry = entry;
        IsChanging = false;
        foreach (var piece in chosen) PutOn(piece, rigCombine ?? new RigCombine());
        ShowOwnParts();
        SetCostumeTint(tint);
        if (removeUnseenMesh is not null) Trim(removeUnseenMesh);
        if (!shouldDraw) Hide();
        OnCostumeSet?.Invoke();
    }

    /// <summary>Takes everything off, and cancels a request that is under way.</summary>
    public void ResetCostume()
    {
        latestRequest++;
        SaveEntry = new CostumeSaveEntry();
        IsChanging = false;
        TakeOff();
        ShowOwnParts();
    }

    /// <summary>Colours the "Costume" materials of the current and all later costumes.</summary>
    public void SetCostumeTint(Colour colour)
    {
        tint = colour;
        foreach (var piece in pieces) piece.Paint("Costume", colour);
    }

    /// <summary>Whether exactly this costume is on, with this voice, and stays on.</summary>
    public bool KZTieneTraje(CostumeSaveEntry? entry) =>
        pieces.Count > 0 && !IsChanging && SaveEntry.Match(entry) && SaveEntry.Voice == entry!.Voice;

    protected override void OnCreated()
    {
        if (Get<Actor>() is not { } actor) return;
        tint = actor.CostumeColor;
        actor.OnCostumeColorChanged += SetCostumeTint;
    }

    protected override void OnDestroyed() => TakeOff();

    /// <summary>The known items of a costume. Of two items for the same slot, the later one counts.</summary>
    static List<Piece> Choose(CostumeSaveEntry entry)
    {
        var pool = CostumePool.I.Live();
        var chosen = new List<Piece>();
        var unknown = new List<ushort>();
        foreach (var (id, dye) in entry.CostumeSaveItemList)
        {
            if (pool == null || pool.CostumeDatabase.Live()?.GetCostumeObjectWithID(id) is not { } item)
            {
                unknown.Add(id);
                continue;
            }
            chosen.RemoveAll(piece => piece.Item.Slot == item.Slot);
            chosen.Add(new Piece(item, dye == 0 ? null : pool.DyeDatabase.Live()?.GetColorOjectWithID(dye)?.GetColor(0)));
        }
        if (unknown.Count > 0) Log.Warning($"[COSTUMES] Unknown items are left out: {string.Join(", ", unknown)}");
        return chosen;
    }

    void PutOn(Piece piece, RigCombine rigCombine)
    {
        pieces.Add(piece);
        if (GrowsMeshes)
        {
            if (piece.Item.Grow().Exception is { } error) Log.Exception(error, this);
            else piece.Show(piece.Item.Grow().Result, rigCombine, Transform);
        }
        // In the menu, and on a doll, a hat is only a picture.
        if (piece.Item.HatBox is not { } box || Get<Actor>() is not { IgnoreNetworkSetup: false } wearer) return;
        Hat = LooseHat.PutOn(wearer, box, piece.Look);
        Hat.FallenChanged += ShowOwnParts;
    }

    void TakeOff()
    {
        Hat.Live()?.Remove();
        foreach (var piece in pieces) piece.Destroy();
        pieces.Clear();
        hidden.RemoveAll(static renderer => renderer == null);
        foreach (var (renderer, whole) in trimmed)
        {
            renderer.Mesh!.Destroy();
            renderer.Mesh = whole;
        }
        trimmed.Clear();
    }

    void ShowOwnParts()
    {
        var bareheaded = Hat != null && Hat.HasFallen;
        var worn = Items.Where(item => !bareheaded || item.HatBox is null).ToList();
        Ears.Live()?.SetActive(!worn.Exists(static item => item.Hides.HasFlag(CostumeHides.Ears)));
        Tail.Live()?.SetActive(!worn.Exists(static item => item.Hides.HasFlag(CostumeHides.Tail)));
    }

    void Trim(RemoveUnseenMesh remover)
    {
        Garment[] garments = [.. pieces.Select(static piece => piece.Garment).OfType<Garment>()];
        foreach (var skin in (ReadOnlySpan<SkinnedRenderer?>)[Body, Head])
        {
            if (skin == null || skin.Mesh == null) continue;
            trimmed.Add((skin, skin.Mesh));
            skin.Mesh = remover.Trim(skin.Mesh, garments);
        }
    }

    void Hide()
    {
        foreach (var renderer in GetAllInChildren<Renderer>(inactive: true))
        {
            if (KZ.Objetos.KZEscudoCapitan.Owns(renderer)) continue;
            if (renderer.Enabled) hidden.Add(renderer);
            renderer.Enabled = false;
        }
    }

    void ShowAgain()
    {
        foreach (var renderer in hidden)
            if (renderer != null) renderer.Enabled = true;
        hidden.Clear();
    }

    /// <summary>An item on this wearer.</summary>
    sealed class Piece(CostumeObject item, Colour? dye)
    {
        Material[] materials = [];

        public CostumeObject Item => item;
        public Garment? Garment { get; private set; }
        public SkinnedRenderer? Look { get; private set; }

        public void Show(Garment garment, RigCombine rigCombine, Transform wearer)
        {
            Garment = garment;
            Look = rigCombine.Bind(item.Name, garment, wearer);
            materials = Look.Materials;
            Paint("User", dye ?? garment.OwnColour);
        }

        public void Paint(string name, Colour colour)
        {
            foreach (var material in materials)
                if (material.Name.Contains(name)) material.SetColour("_BaseColor", colour);
        }

        public void Destroy()
        {
            foreach (var material in materials) material.Destroy();
            Look.Live()?.GameObject.Destroy();
        }
    }
}
