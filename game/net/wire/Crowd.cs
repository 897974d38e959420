namespace Wire;

/// <summary>Who makes way when all places are taken.</summary>
static class Crowd
{
    /// <summary>
    /// Whose place a newcomer may have: the oldest idle connection's of the address that has most of them. Machines with one each never
    /// push each other out.
    /// </summary>
    public static T? MakesWay<T, TAddress>(IEnumerable<T> idle, Func<T, TAddress> addressOf, TAddress newcomer) where T : class
    {
        var crowds = idle.ToLookup(addressOf);
        return crowds.MaxBy(static crowd => crowd.Count()) is { } most && most.Count() >= crowds[newcomer].Count() + 2 ? most.First() : null;
    }
}
