using System.Globalization;
using KZ.Content;
using KZ.Gamemodes;

namespace KZ.Tour;

/// <summary>The command line of the tour and of the show scene "match". A mistake is a <see cref="StartException"/> of one line.</summary>
public sealed class TourOptions(string[] arguments)
{
    public const string Usage =
        "[--stage KEY] [--mode ID] [--players N] [--seed S] [--seeds N] [--minutes M] [--pictures FOLDER] [--quality 0..4] "
        + "[--jobs N] [--guest] [--speed N] [--short]";

    public const string GuestOption = "--guest";

    /// <summary>Plays one line a stage, in its first mode, and fails it only for faults that a single round can show.</summary>
    public const string ShortOption = "--short";

    static readonly string[] WithoutValue = [GuestOption, ShortOption];

    /// <summary>The menu offers these on every melee stage, also where its row does not name them.</summary>
    const GameModeEnum OnAnyMeleeStage = KZExtraModes.Modes | GameModeEnum.Libre;

    public int Seeds => Whole("--seeds", 1, 1000) ?? 1;

    /// <summary>How long a line plays before its last round is played out.</summary>
    public double Minutes => Text("--minutes") switch
    {
        null => Short ? 0.2 : 3,
        var text when double.TryParse(text, CultureInfo.InvariantCulture, out var minutes) && minutes is > 0 and <= 600 => minutes,
        _ => throw new StartException("--minutes needs a number above 0, such as 0.5."),
    };

    public bool Short => Has(ShortOption);

    public string? Pictures => Text("--pictures");

    /// <summary>How much faster than the wall clock a line with a guest may run.</summary>
    public int Speed => Whole("--speed", 1, 16) ?? LedProcess.Speed;

    /// <summary>The preset of the picture; null for that of a first start.</summary>
    public int? Quality => Whole("--quality", 0, 4);

    /// <summary>Processes side by side.</summary>
    public int Jobs => Whole("--jobs", 1, 256) ?? Math.Max(1, System.Environment.ProcessorCount / 2);

    /// <summary>A plan for each stage and mode that the options leave, with the first seed.</summary>
    public List<MatchPlan> Plans()
    {
        var stages = Content.Stages.All;
        if (Text("--stage") is { } key)
        {
            stages = Array.FindAll(stages, stage => stage.Key.Equals(key, StringComparison.OrdinalIgnoreCase));
            if (stages.Length == 0) throw Unknown($"There is no stage \"{key}\"", Content.Stages.All.Select(static stage => stage.Key));
        }
        var id = Text("--mode");
        List<MatchPlan> plans =
        [
            .. from stage in stages
               from mode in GameModes.All
               where id is null ? stage.LocalModes.HasFlag(mode.Mode) : mode.Id == id && Offers(stage, mode)
               select new MatchPlan(stage.Key, mode.Mode, Whole("--players", 1, 8) ?? MatchPlan.UsualPlayers(mode.Mode), Whole("--seed", 0, 1 << 30) ?? 1)
               {
                   WithGuest = Has(GuestOption),
               },
        ];
        if (Short) plans = [.. plans.DistinctBy(static plan => plan.Stage)];
        if (plans.Exists(static plan => plan is { WithGuest: true, Players: 1 })) throw new StartException("A guest needs a second player.");
        if (plans.Count > 0) return plans;
        var offered = GameModes.All.Where(mode => stages.Any(stage => Offers(stage, mode))).Select(static mode => mode.Id);
        throw Unknown($"There is no mode \"{id}\"{(stages is [var only] ? $" on {only.Key}" : "")}", offered);
    }

    public bool Has(string name) => arguments.Contains(name);

    /// <summary>Refuses an option that the tour does not know: a slip of the finger must not play everything.</summary>
    public TourOptions Checked()
    {
        var unknown = arguments.Where(static word => !WithoutValue.Contains(word)).Where(static (_, at) => at % 2 == 0)
            .FirstOrDefault(static name => !Usage.Contains($"[{name} "));
        return unknown is null ? this : throw new StartException($"There is no option \"{unknown}\". Known: {Usage}");
    }

    static bool Offers(StageRow stage, ModeRow mode) =>
        stage.LocalModes.HasFlag(mode.Mode) || (stage.LocalModes.HasFlag(GameModeEnum.Melee) && OnAnyMeleeStage.HasFlag(mode.Mode));

    static StartException Unknown(string mistake, IEnumerable<string> known) => new($"{mistake}. Known: {string.Join(", ", known)}.");

    internal string? Text(string name) => Array.IndexOf(arguments, name) switch
    {
        < 0 => null,
        var at when at + 1 < arguments.Length => arguments[at + 1],
        _ => throw new StartException($"{name} needs a value."),
    };

    int? Whole(string name, int least, int most) => Text(name) switch
    {
        null => null,
        var text when int.TryParse(text, out var number) && number >= least && number <= most => number,
        _ => throw new StartException($"{name} needs a whole number from {least} to {most}."),
    };
}
