/*
 * Starts routines, keeps the unfinished ones in one list, and continues them at each point of the
 * frame that the caller names.
 */
namespace Toybox;

/// <summary>All running routines, in the order of their start.</summary>
static class Routines
{
    static readonly List<Routine> Running = [];

    public static Routine Start(Component? owner, IEnumerator<Wait> steps)
    {
        var routine = new Routine(owner, steps);
        if (owner is not null && (owner.Destroyed || !owner.GameObject.Active))
        {
            Log.Warning("A routine was started on an inactive object; it ends at once.", owner);
            routine.Stop();
            return routine;
        }
        // Joins the owner's list before the first advance, so that a StopAll called from within
        // that step finds it too.
        if (owner is not null) (owner.Routines ??= []).Add(routine);
        routine.Advance();
        if (!routine.Finished) Running.Add(routine);
        return routine;
    }

    public static void StopAll(Component owner)
    {
        if (owner.Routines is { Count: > 0 } own) Routine.StopAll(own.ToArray());
    }

    /// <summary>Continues the routines whose wait ends at this point of the frame.</summary>
    public static void Continue(Wait.Kind place)
    {
        var count = Running.Count;
        // The count taken beforehand leaves routines started during this pass for a later one; the
        // second check ends the loop if Reset empties the list meanwhile.
        for (var i = 0; i < count && i < Running.Count; i++) Running[i].Continue(place);
        Running.RemoveAll(static routine => routine.Finished);
    }

    internal static void Reset() => Running.Clear();
}
