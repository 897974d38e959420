using KZ.Gamemodes;

namespace KZ.Networking.Utils.Spawn;

/// <summary>The spawn patterns of a stage: which points are used in a mode, for a number of crews.</summary>
public sealed class SpawnPatternCarrier : Asset
{
    public sealed class Pattern
    {
        public GameModeEnum Mode = GameModeEnum.CrewMelee;

        /// <summary>The fewest and the most crews; -1 for no limit.</summary>
        public int MinCrews = -1, MaxCrews = -1;

        /// <summary>The ids of the points that stay active.</summary>
        public List<int> SpawnOptions = [];

        internal bool Holds(int crews) => (MinCrews < 0 || MinCrews <= crews) && (MaxCrews < 0 || MaxCrews >= crews);
    }

    public List<Pattern> _options = [];

    /// <summary>A random pattern among those for the running mode and its crews; null when none fits.</summary>
    public Pattern? FindActivePattern()
    {
        var fitting = FindPatterns(KZNetUtils.GetCurrentMode(), KZNetUtils.GetActiveCrewIDs().Count);
        return fitting.Count == 0 ? null : Dice.Shared.Pick(fitting);
    }

    /// <summary>All patterns for a mode and a number of crews; -1 for any number.</summary>
    public List<Pattern> FindPatterns(GameModeEnum mode, int crews) =>
        _options.FindAll(pattern => (pattern.Mode & mode) != 0 && (crews == -1 || pattern.Holds(crews)));
}
