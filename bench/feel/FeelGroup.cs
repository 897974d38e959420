using System.Globalization;

namespace Bench.Feel;

/// <summary>
/// Measures how a bruiser handles, played through virtual pads. <c>bench feel punch edge</c> plays only those tries;
/// <c>bench feel punch --film F.png [--take N] [--pictures N] [--every STEPS] [--turn DEGREES] [--far METRES]</c> shows one.
/// </summary>
sealed partial class FeelGroup : Group
{
    Yard yard = null!;

    public override string Name => "feel";

    Dice Dice => yard.Dice;

    public override void Run()
    {
        (string Name, Action Play)[] tries =
        [
            ("walk", Walk), ("sprint", Sprint), ("jump", Jump), ("cheer", Cheer), ("giant", Giant), ("bighead", BigHead), ("ways", Ways),
            ("slope", Slope), ("sit", Sit),
            ("air", BlowsThroughAir), ("punch", Punch), ("bout", Bout), ("kick", Kick), ("headbutt", Headbutt),
            ("dive", Dive), ("dropkick", DropKick), ("knockout", KnockOut), ("wake", Wake),
            ("sleeper", CarrySleeper), ("awake", CarryAwake), ("throw", Throw), ("crate", ThrowCrate),
            ("edge", Edge), ("ledge", Ledge),
        ];
        var arguments = Environment.GetCommandLineArgs()[2..];
        var names = arguments.TakeWhile(static word => !word.StartsWith('-')).ToList();
        if (names.Except(tries.Select(static known => known.Name)).Any())
        {
            Console.Error.WriteLine($"The tries are: {string.Join(' ', tries.Select(static known => known.Name))}.");
            Missed = true;
            return;
        }

        var file = Option("--film");
        var view = (Player.Way(Number("--turn", 60)) + new Vector3(0, 0.3f, 0)) * Number("--far", 4.6f);
        var film = new Film((int)Number("--take", 0), (int)Number("--pictures", 12), (int)Number("--every", 3), view);
        yard = new Yard(Arguments(), file is null ? null : film);
        foreach (var (name, play) in tries)
            if (names.Count == 0 || names.Contains(name)) play();
        yard.Film?.Save(file!);
        Engine.Close();

        string? Option(string name) => arguments.SkipWhile(word => word != name).ElementAtOrDefault(1);
        float Number(string name, float usual) => Option(name) is { } text ? float.Parse(text, CultureInfo.InvariantCulture) : usual;
    }

    static float Median(IEnumerable<float> values) =>
        values.Order().ToArray() is { Length: > 0 } sorted ? sorted[sorted.Length / 2] : float.NaN;

    /// <summary>Prints how many tries meet a condition.</summary>
    void Count<T>(string name, List<T> tries, Func<T, bool> counts, int? least = null, int? most = null) =>
        Figure(name, tries.Count(counts), $"of {tries.Count}", most, least);

    /// <summary>Prints a figure that stages are laid out for.</summary>
    void WithinATenth(string name, float value, string unit, double wanted) => Figure(name, value, unit, wanted * 1.1, wanted * 0.9);
}
