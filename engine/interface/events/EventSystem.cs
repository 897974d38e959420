namespace Toybox;

/// <summary>Knows what is selected and lets its input module turn devices into events.</summary>
public sealed class EventSystem : Component
{
    const int MostInARow = 50;

    static readonly List<EventSystem> Live = [];

    readonly Queue<GameObject?> wishes = new();
    InputModule? module;
    GameObject? selected;
    bool selecting;

    /// <summary>The one that counts: the first that was switched on, or the one that was made current. Writing it makes one current.</summary>
    public static EventSystem? Current
    {
        get => Live.Count > 0 ? Live[0] : null;
        set
        {
            if (value == null || !Live.Remove(value)) return;
            Live.Insert(0, value);
        }
    }

    /// <summary>All switched-on event systems, the current one first.</summary>
    public static IReadOnlyList<EventSystem> All => Live;

    /// <summary>The object that moves, submits and cancels go to.</summary>
    public GameObject? Selected
    {
        get
        {
            // Something that went away or was switched off is no longer selected.
            if (selected is not null && (selected == null || !selected.Active)) selected = null;
            return selected;
        }
    }

    /// <summary>How far a pointer goes before it drags, in units of the reference picture.</summary>
    public float DragThreshold { get; set; } = 10;

    /// <summary>The module that works now.</summary>
    public InputModule? Module => module != null ? module : null;

    /// <summary>The program's first pictures are over.</summary>
    public static bool StartPicturesFinished => true;

    /// <summary>Selects an object, or nothing. The selected one again, or an inactive one, changes nothing.</summary>
    /// <remarks>A selection made inside a select handler follows when the outer one is done.</remarks>
    public void Select(GameObject? thing)
    {
        wishes.Enqueue(thing);
        if (selecting) return;
        selecting = true;
        try
        {
            for (var i = 0; wishes.TryDequeue(out var wish); i++)
            {
                if (i == MostInARow)
                {
                    wishes.Clear();
                    Log.Warning("Controls pass the selection around in a circle; it stays where it is.", selected);
                    return;
                }
                Change(wish);
            }
        }
        finally
        {
            selecting = false;
        }
    }

    /// <summary>Adds everything under a point of the screen to a list, the topmost first.</summary>
    public void FindHits(Vector2 screen, List<Hit> into) => Canvases.FindHits(screen, into);

    protected override void OnEnabled() => Live.Add(this);

    protected override void OnDisabled()
    {
        Live.Remove(this);
        if (module != null) module.Deactivate();
        module = null;
        Select(null);
    }

    /// <summary>Lets the current system work, once a frame.</summary>
    internal static void Update()
    {
        if (Current is not { } system) return;
        var components = system.GameObject.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is InputModule { ActiveAndEnabled: true } module) Guard.Run(module, static c => ((InputModule)c).Update());
        system.ChooseModule();
        if (system.module != null) Guard.Run(system.module, static c => ((InputModule)c).Process());
    }

    void ChooseModule()
    {
        if (module != null && module.ActiveAndEnabled && module.Supported) return;
        if (module != null) module.Deactivate();
        module = null;
        foreach (var candidate in GetAll<InputModule>())
        {
            if (!candidate.ActiveAndEnabled || !candidate.Supported) continue;
            module = candidate;
            module.Activate();
            return;
        }
    }

    void Change(GameObject? to)
    {
        if (to is not null && (to == null || !to.Active)) return;
        var from = Selected;
        if (ReferenceEquals(to, from)) return;
        // A list that was filled in this frame has its places before anybody scrolls to them.
        if (to is not null) Layout.Settle();
        var e = new InterfaceEvent(this);
        Events.Send(from, EventKind.Deselect, e);
        selected = to;
        e.Used = false;
        Events.Send(to, EventKind.Select, e);
    }

    /// <summary>A control was switched off: it stays out of the selection even if it comes back at once.</summary>
    internal static void Lost(GameObject thing)
    {
        foreach (var system in Live)
            if (ReferenceEquals(system.selected, thing)) system.selected = null;
    }

    internal static void Reset() => Live.Clear();
}
