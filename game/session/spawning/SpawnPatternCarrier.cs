using KZ.Gamemodes;

namespace KZ.Networking.Utils.Spawn;

/// <summary>Says which spawn points of a stage are used in a mode, for so many crews.</summary>
public sealed class SpawnPatternCarrier : Asset
{
    public sealed class Pattern
    {
        public GameModeEnum Mode = GameModeEnum.CrewMelee;

        /// <summary>The fewest and the most crews; -1 for no bound.</summary>
        public int MinCrews = -1, MaxCrews = -1;

        /// <summary>The ids of the points that stay active.</summary>
        public List<int> SpawnOptions = [];

        internal bool Holds(int crews) => (MinCrews < 0 || MinCrews <= crews) && (MaxCrews < 0 || MaxCrews >= crews);
    }

    public List<Pattern> _options = [];

    /// <summary>One of the patterns for the running mode and its crews, by chance; null when none fits.</summary>
    public Pattern? FindActivePattern()
    {
        var fitting = FindPatterns(KZNetUtils.GetCurrentMode(), KZNetUtils.GetActiveCrewIDs().Count);
        return fitting.Count == 0 ? null : Dice.Shared.Pick(fitting);
    }

    /// <summary>All patterns for a mode and so many crews, or with -1 for any number.</summary>
    public List<Pattern> FindPatterns(GameModeEnum mode, int crews) =>
        _options.FindAll(pattern => (pattern.Mode & mode) != 0 && (crews == -1 || pattern.Holds(crews)));
}
