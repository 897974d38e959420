namespace Wire;

/// <summary>Chooses the connection that a full host drops for a newcomer.</summary>
static class Eviction
{
    /// <summary>
    /// The oldest idle connection of the address that has most of them; null if the newcomer's address has about as many. Machines with one
    /// connection each never push each other out.
    /// </summary>
    public static T? Choose<T, TAddress>(IEnumerable<T> idle, Func<T, TAddress> addressOf, TAddress newcomer) where T : class
    {
        var crowds = idle.ToLookup(addressOf);
        return crowds.MaxBy(static crowd => crowd.Count()) is { } most && most.Count() >= crowds[newcomer].Count() + 2 ? most.First() : null;
    }
}
