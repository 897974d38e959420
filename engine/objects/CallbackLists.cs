namespace Toybox;

/// <summary>For each callback of steps and frames, the components that override it: the others cost nothing.</summary>
static class CallbackLists
{
    static readonly CallbackList Steps = new(static c => c.TellStep());
    static readonly CallbackList Frames = new(static c => c.TellFrame());
    static readonly CallbackList LateFrames = new(static c => c.TellLateFrame());
    static readonly CallbackList Starts = new(static c =>
    {
        c.Started = true;
        c.TellStarted();
    });

    /// <summary>Adds a component that has just been enabled to the lists of the callbacks that it overrides.</summary>
    public static void Add(Component component)
    {
        var facts = component.Facts;
        if (facts.Started && !component.Started) Starts.Add(component);
        if (facts.Step) Steps.Add(component);
        if (facts.Frame) Frames.Add(component);
        if (facts.LateFrame) LateFrames.Add(component);
    }

    public static void Step() => Run(Steps);
    public static void Frame() => Run(Frames);
    public static void LateFrame() => Run(LateFrames);

    static void Run(CallbackList list)
    {
        while (Starts.Any) Starts.RunOnce();
        list.Run();
    }

    internal static void Reset()
    {
        Steps.Clear();
        Frames.Clear();
        LateFrames.Clear();
        Starts.Clear();
    }

    /// <summary>The components that override one callback, by <see cref="CallOrderAttribute"/>, then in the order of enabling.</summary>
    sealed class CallbackList(Action<Component> callback)
    {
        readonly List<Entry> entries = [];
        readonly List<Entry> added = [];

        public bool Any => added.Count > 0;

        public void Add(Component component) => added.Add(new Entry(component, component.Facts.Order, component.EnableNumber));

        public void Run()
        {
            TakeInAdded();
            var kept = 0;
            for (var i = 0; i < entries.Count; i++)
            {
                var entry = entries[i];
                if (!entry.IsCurrent) continue;
                SafeCall.Run(entry.Component, callback);
                entries[kept++] = entry;
            }
            entries.RemoveRange(kept, entries.Count - kept);
        }

        /// <summary>Calls each new entry once and drops it. Entries added meanwhile wait for the next call.</summary>
        public void RunOnce()
        {
            TakeInAdded();
            for (var i = 0; i < entries.Count; i++)
                if (entries[i].IsCurrent && !entries[i].Component.Started) SafeCall.Run(entries[i].Component, callback);
            entries.Clear();
        }

        public void Clear()
        {
            entries.Clear();
            added.Clear();
        }

        /// <summary>Moves the added components to their places in the list.</summary>
        void TakeInAdded()
        {
            if (added.Count == 0) return;
            foreach (var entry in added)
            {
                if (!entry.IsCurrent) continue;
                var place = entries.Count;
                while (place > 0 && entries[place - 1].Order > entry.Order) place--;
                entries.Insert(place, entry);
            }
            added.Clear();
        }
    }

    readonly record struct Entry(Component Component, int Order, long EnableNumber)
    {
        public bool IsCurrent => Component.EnableNumber == EnableNumber;
    }
}
