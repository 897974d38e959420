using System.Diagnostics;
using System.Globalization;

namespace Bench;

/// <summary>A group of measurements. New subclasses are found by reflection.</summary>
public abstract class Group
{
    public abstract string Name { get; }

    /// <summary>Whether a bound was missed.</summary>
    public bool Missed { get; protected set; }

    public abstract void Run();

    public static IReadOnlyList<Group> All { get; } =
    [
        .. typeof(Group).Assembly.GetTypes()
            .Where(static type => type.IsSubclassOf(typeof(Group)) && !type.IsAbstract)
            .Select(static type => (Group)Activator.CreateInstance(type)!)
            .OrderBy(static group => group.Name, StringComparer.Ordinal),
    ];

    /// <summary>The arguments of a start that keeps away from the player's own saved files.</summary>
    protected static string[] Arguments(params string[] more) => ["-userfolder", Path.Combine(AppContext.BaseDirectory, "user"), .. more];

    /// <summary>Prints one figure; a value above its bound, or below the least, is missed.</summary>
    protected void Figure(string name, double value, string unit, double? bound = null, double? least = null)
    {
        var missed = (bound is { } most && !(value <= most)) || (least is { } fewest && !(value >= fewest));
        Missed |= missed;
        var bounds = least is null ? Text(bound) : $"{Text(least)}..{Text(bound)}";
        Console.WriteLine($"{name}\t{Text(value)}\t{unit}\t{(bounds == "" ? "-\t-" : missed ? $"{bounds}\tmissed" : $"{bounds}\tok")}");

        static string Text(double? number) => number?.ToString("0.####", CultureInfo.InvariantCulture) ?? "";
    }

    /// <summary>The median seconds of one call, after a warm-up.</summary>
    protected static double Seconds(Action call, int repeats = 15)
    {
        for (var i = 0; i < 3; i++) call();
        var times = new double[repeats];
        for (var i = 0; i < repeats; i++)
        {
            var start = Stopwatch.GetTimestamp();
            call();
            times[i] = Stopwatch.GetElapsedTime(start).TotalSeconds;
        }
        Array.Sort(times);
        return times[repeats / 2];
    }

    /// <summary>The bytes that one call allocates on this thread, after a warm-up.</summary>
    protected static double Allocated(Action call, int repeats = 100)
    {
        for (var i = 0; i < 10; i++) call();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < repeats; i++) call();
        return (GC.GetAllocatedBytesForCurrentThread() - before) / (double)repeats;
    }
}
