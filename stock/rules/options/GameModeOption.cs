/// <summary>
/// Describes one menu setting as a name, a kind and a value holder that matches the kind. Each
/// public constructor goes through the private one, which sets name and kind, and then creates its
/// own holder, so the other holders stay null and a reader should check GameModeOptionType first.
/// Text and stage choices share the selection logic of ChoiceOption. A stage list can be given at
/// construction or filled later by GetLevels, which replaces the array that the moves work on.
/// </summary>
public enum GameModeOptionType { Bool, Int, Float, String, Levels }

/// <summary>A setting that a mode offers in a menu. Only the member for its kind has a value.</summary>
public sealed class GameModeOption
{
    public string OptionName;
    public BoolOption? Bool;
    public IntOption? Int;
    public FloatOption? Float;
    public StringChoiceOption? StringChoice;
    public LevelsOption? Levels;

    public GameModeOption(string name, bool value, bool useOverride, bool overrideWhen, string overrideOptionName)
        : this(name, GameModeOptionType.Bool) => Bool = new BoolOption(value, useOverride, overrideWhen, overrideOptionName);

    public GameModeOption(string name, int value, bool useMinMax, int min, int max)
        : this(name, GameModeOptionType.Int) => Int = new IntOption(value, useMinMax, min, max);

    public GameModeOption(string name, float value, bool useMinMax, float min, float max)
        : this(name, GameModeOptionType.Float) => Float = new FloatOption(value, useMinMax, min, max);

    public GameModeOption(string name, string[] choices, int selected)
        : this(name, GameModeOptionType.String) => StringChoice = new StringChoiceOption(choices, selected);

    public GameModeOption(string name, LevelData[]? levels, int selected)
        : this(name, GameModeOptionType.Levels) => Levels = new LevelsOption(levels, selected);

    GameModeOption(string name, GameModeOptionType type) => (OptionName, GameModeOptionType) = (name, type);

    public GameModeOptionType GameModeOptionType { get; }

    /// <summary>A switch, which in one of its positions can override another option.</summary>
    public sealed class BoolOption(bool value, bool useOverride, bool overrideWhen, string overrideOptionName)
    {
        public bool Value = value, UseOverride = useOverride, OverrideWhen = overrideWhen;
        public string OverrideOptionName = overrideOptionName;

        /// <summary>
        /// Compares the switch positions alone: with OverrideWhen false, it is true while Value is
        /// false. UseOverride plays no part in the result, so a caller has to read it separately.
        /// </summary>
        public bool Override() => Value == OverrideWhen;
    }

    public sealed class IntOption(int value, bool useMinMax, int min, int max)
    {
        /// <summary>
        /// The limits are stored beside the value and not applied to it here; whoever changes Value
        /// does the clamping.
        /// </summary>
        public int Value = value, MinValue = min, MaxValue = max;
        public bool UseMinMax = useMinMax;
    }

    public sealed class FloatOption(float value, bool useMinMax, float min, float max)
    {
        public float Value = value, MinValue = min, MaxValue = max;
        public bool UseMinMax = useMinMax;
    }

    /// <summary>A list with a selection that wraps at both ends.</summary>
    public abstract class ChoiceOption<T>(T[]? choices, int selected) where T : class
    {
        /// <summary>
        /// A null list becomes an empty one, so the length checks below need no null test.
        /// </summary>
        public T[] ValueArray = choices ?? [];
        public int SelectedValueIndex = selected;

        /// <summary>The new selection; null for an empty list.</summary>
        protected T? Move(int step)
        {
            if (ValueArray.Length == 0) return null;
            var index = SelectedValueIndex + step;
            // With three entries, stepping on from 2 gives 3, which wraps to 0, and stepping back
            // from 0 gives -1, which wraps to 2. The new index is stored before the entry is
            // returned.
            SelectedValueIndex = index < 0 ? ValueArray.Length - 1 : index < ValueArray.Length ? index : 0;
            return ValueArray[SelectedValueIndex];
        }
    }

    public sealed class StringChoiceOption(string[] choices, int selected) : ChoiceOption<string>(choices, selected)
    {
        public string? MoveNext() => Move(1);
        public string? MovePrevious() => Move(-1);
    }

    public sealed class LevelsOption(LevelData[]? levels, int selected) : ChoiceOption<LevelData>(levels, selected)
    {
        /// <summary>Whether <see cref="GetLevels"/> has been called.</summary>
        public bool Init { get; private set; }

        /// <summary>Lists the stages of a mode. A mode that no stage offers leaves the list as it is.</summary>
        public void GetLevels(string modeId, bool includeUnfinished)
        {
            // Set before the search, so it is true even when no stage offers the mode.
            Init = true;
            var offering = BuiltIn.All<LevelData>(LevelData.Folder).FindAll(level => level.GameModes.Contains(modeId));
            if (offering.Count == 0) return;
            // The early return above looks at all stages of the mode, finished or not. If a mode
            // has just unfinished stages and they are not wanted, the list therefore becomes empty
            // instead of staying as it was.
            ValueArray = [.. offering.Where(level => includeUnfinished || level.Finished)];
            // A new list starts at its first stage, since the old index may lie beyond its end.
            if (ValueArray.Length > 0) SelectedValueIndex = 0;
        }

        public LevelData? MoveNextLevel() => Move(1);
        public LevelData? MovePreviousLevel() => Move(-1);
        /// <summary>
        /// This moves the selection like MoveNextLevel, so calling it merely to show a name also
        /// advances the choice.
        /// </summary>
        public string? MoveNextLevelName() => Move(1).Live()?.Name;
        public int GetNumLevels() => ValueArray.Length;

        /// <summary>Any stage of the list; the selection stays.</summary>
        public LevelData? Random() => ValueArray.Length > 0 ? Dice.Shared.Pick(ValueArray) : null;

        public void RandomizeStartIndex()
        {
            // An empty list keeps its index, as there is nothing to select.
            if (ValueArray.Length > 0) SelectedValueIndex = Dice.Shared.Range(0, ValueArray.Length);
        }
    }
}
