namespace Toybox;

/// <summary>Keeps the selected object, and runs the input module that turns devices into events.</summary>
public sealed class EventSystem : Component
{
    const int MostInARow = 50;

    static readonly List<EventSystem> Live = [];

    readonly Queue<GameObject?> requests = new();
    InputModule? module;
    GameObject? selected;
    bool selecting;

    /// <summary>The event system in use: the first that was enabled, unless another one is made current by writing it here.</summary>
    public static EventSystem? Current
    {
        get => Live.Count > 0 ? Live[0] : null;
        set
        {
            if (value == null || !Live.Remove(value)) return;
            Live.Insert(0, value);
        }
    }

    /// <summary>All enabled event systems, the current one first.</summary>
    public static IReadOnlyList<EventSystem> All => Live;

    /// <summary>The selected object, which gets moves, submits and cancels.</summary>
    public GameObject? Selected
    {
        get
        {
            // An object that was destroyed or deactivated is no longer selected.
            if (selected is not null && (selected == null || !selected.Active)) selected = null;
            return selected;
        }
    }

    /// <summary>How far a pointer must move before it drags, in units of the reference picture.</summary>
    public float DragThreshold { get; set; } = 10;

    /// <summary>Whether the system's start-up pictures are over. This engine has none.</summary>
    public static bool StartPicturesFinished => true;

    /// <summary>Selects an object, or nothing. Selecting the present or an inactive object changes nothing.</summary>
    /// <remarks>A selection inside a select handler takes place when the outer one is done.</remarks>
    public void Select(GameObject? thing)
    {
        requests.Enqueue(thing);
        if (selecting) return;
        selecting = true;
        try
        {
            for (var i = 0; requests.TryDequeue(out var request); i++)
            {
                if (i == MostInARow)
                {
                    requests.Clear();
                    Log.Warning("Controls pass the selection around in a circle; it stays where it is.", selected);
                    return;
                }
                Change(request);
            }
        }
        finally
        {
            selecting = false;
        }
    }

    /// <summary>Adds all graphics under a point of the screen, the topmost first.</summary>
    public void FindHits(Vector2 screen, List<Hit> into) => Canvases.FindHits(screen, into);

    protected override void OnEnabled() => Live.Add(this);

    protected override void OnDisabled()
    {
        Live.Remove(this);
        if (module != null) module.Deactivate();
        module = null;
        Select(null);
    }

    /// <summary>Runs the current event system, once a frame.</summary>
    internal static void Update()
    {
        if (Current is not { } system) return;
        var components = system.GameObject.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is InputModule { ActiveAndEnabled: true } module) SafeCall.Run(module, static c => ((InputModule)c).Update());
        system.ChooseModule();
        if (system.module != null) SafeCall.Run(system.module, static c => ((InputModule)c).Process());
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
        // A list that was filled in this frame is laid out before anything scrolls to its entries.
        if (to is not null) Layout.Settle();
        var e = new InterfaceEvent(this);
        Events.Send(from, EventKind.Deselect, e);
        selected = to;
        e.Used = false;
        Events.Send(to, EventKind.Select, e);
    }

    /// <summary>Deselects a control that was disabled. It stays deselected even if it is enabled again at once.</summary>
    internal static void Deselect(GameObject thing)
    {
        foreach (var system in Live)
            if (ReferenceEquals(system.selected, thing)) system.selected = null;
    }

    internal static void Reset() => Live.Clear();
}
