namespace Toybox;

/// <summary>For each callback of steps and frames, the components that override it: the others cost nothing.</summary>
static class CallbackLists
{
    static readonly Pass Steps = new(static c => c.TellStep());
    static readonly Pass Frames = new(static c => c.TellFrame());
    static readonly Pass LateFrames = new(static c => c.TellLateFrame());
    static readonly Pass Starts = new(static c =>
    {
        c.Started = true;
        c.TellStarted();
    });

    /// <summary>Adds a component that has just been enabled to the lists of the callbacks that it overrides.</summary>
    public static void Enter(Component component)
    {
        var facts = component.Facts;
        if (facts.Started && !component.Started) Starts.Enter(component);
        if (facts.Step) Steps.Enter(component);
        if (facts.Frame) Frames.Enter(component);
        if (facts.LateFrame) LateFrames.Enter(component);
    }

    public static void Step() => Run(Steps);
    public static void Frame() => Run(Frames);
    public static void LateFrame() => Run(LateFrames);

    static void Run(Pass pass)
    {
        while (Starts.Any) Starts.RunOnce();
        pass.Run();
    }

    internal static void Reset()
    {
        Steps.Clear();
        Frames.Clear();
        LateFrames.Clear();
        Starts.Clear();
    }

    /// <summary>The components that override one callback, by <see cref="CallOrderAttribute"/>, then in the order of enabling.</summary>
    sealed class Pass(Action<Component> callback)
    {
        readonly List<Entry> entries = [];
        readonly List<Entry> joining = [];

        public bool Any => joining.Count > 0;

        public void Enter(Component component) => joining.Add(new Entry(component, component.Facts.Order, component.Turn));

        public void Run()
        {
            Join();
            var kept = 0;
            for (var i = 0; i < entries.Count; i++)
            {
                var entry = entries[i];
                if (!entry.Counts) continue;
                SafeCall.Run(entry.Component, callback);
                entries[kept++] = entry;
            }
            entries.RemoveRange(kept, entries.Count - kept);
        }

        /// <summary>Calls each new entry once and drops it. Entries added meanwhile wait for the next call.</summary>
        public void RunOnce()
        {
            Join();
            for (var i = 0; i < entries.Count; i++)
                if (entries[i].Counts && !entries[i].Component.Started) SafeCall.Run(entries[i].Component, callback);
            entries.Clear();
        }

        public void Clear()
        {
            entries.Clear();
            joining.Clear();
        }

        void Join()
        {
            if (joining.Count == 0) return;
            foreach (var entry in joining)
            {
                if (!entry.Counts) continue;
                var place = entries.Count;
                while (place > 0 && entries[place - 1].Order > entry.Order) place--;
                entries.Insert(place, entry);
            }
            joining.Clear();
        }
    }

    readonly record struct Entry(Component Component, int Order, long Turn)
    {
        public bool Counts => Component.Turn == Turn;
    }
}
