namespace LV.CorePlatform.Utils.Data;

// The rating boards and their labels. Lookups ignore case. The two console lists spell some boards in their own way.
partial class PlatformAgeRatingDatabase
{
    /// <summary>A board's labels in upper case and in order, each with a number.</summary>
    public readonly struct AgeCarrier
    {
        public readonly string board;
        public readonly OrderedDictionary<string, int> levels = [];

        /// <param name="newLevels">Labels and numbers, alternately.</param>
        public AgeCarrier(string newBoard, params object[] newLevels)
        {
            board = newBoard.ToUpperInvariant();
            foreach (var pair in newLevels.Chunk(2))
                if (pair is [string label, int value]) levels.TryAdd(label.ToUpperInvariant(), value);
        }
    }

    public readonly struct PS4CountryCodesCarrier(string newBoard, params string[] newCodes)
    {
        public readonly string board = newBoard.ToUpperInvariant();
        public readonly string[] codes = newCodes;
    }

    public readonly struct PS4RegionBoardCarrier(string newRegion, params string[] newBoard)
    {
        public readonly string region = newRegion;
        public readonly string[] board = newBoard;
    }

    const int LevelOfUnknownBoard = 11;

    /// <summary>The minimum age for each label, in years.</summary>
    public static IReadOnlyList<AgeCarrier> BoardAges => Column(static label => label.Age);

    /// <summary>The console's parental-control level for each label.</summary>
    public static IReadOnlyList<AgeCarrier> PS4PublishSettings => Column(static label => label.Level);

    public static IReadOnlyList<PS4CountryCodesCarrier> PS4CountryCodes =>
    [
        new("ESRB", "us", "ca", "mx"),
        new("PEGI", ("ae at au be bg bh ch cy cz de dk es fi fr gb gr hr hu ie il in is it kw lb lu mt nl no nz om pl pt qa ro ru sa se si sk "
            + "tr ua za pk").Split(' ')),
        new("PEGI (Portugal)", "pt"), new("USK", "de"), new("FPB", "za"), new("CLASS_BOARD", "au"), new("OFLC", "nz"), new("PCPB", "ru"),
        new("IDB", "hk"), new("MDA", "sg"), new("CERO", "jp"), new("GRAC", "kr"),
    ];

    public static IReadOnlyList<PS4RegionBoardCarrier> PS4RegionBoards =>
    [
        new("SIEJA", "CERO", "GRB", "IDB", "MDA"),
        new("SIEA", "ESRB"),
        new("SIEE", "PEGI", "PEGI (Portugal)", "USK", "FPB", "Classification Board", "OFLC", "PCBP"),
    ];

    static (string Board, (string Text, int Age, int Level)[] Labels)[] Boards =>
    [
        ("CERO", [("A", 0, 3), ("Statistical", 0, 3), ("B", 12, 5), ("C", 15, 7), ("D", 17, 8), ("Z", 18, 9)]),
        ("ESRB", [("C", 3, 2), ("E", 6, 3), ("E 10+", 10, 4), ("T", 13, 5), ("M", 17, 9), ("A", 18, 10)]),
        ("PEGI", [("3", 3, 2), ("7", 7, 3), ("12", 12, 5), ("16", 16, 7), ("18", 18, 9)]),
        ("PEGI (Portugal)", [("4", 4, 2), ("6", 6, 3), ("12", 12, 5), ("16", 16, 7), ("18", 18, 9)]),
        ("USK", [("0", 3, 1), ("6", 6, 3), ("12", 12, 5), ("16", 16, 7), ("18", 18, 9)]),
        ("FPB", [("A", 3, 1), ("PG", 6, 2), ("7-9 PG", 7, 3), ("10", 10, 4), ("10-12 PG", 10, 4), ("13", 13, 5), ("16", 16, 7), ("18", 18, 9)]),
        ("ACB", [("G", 3, 1), ("PG", 8, 3), ("M", 13, 7), ("MA", 15, 8), ("R", 18, 9)]),
        ("OFLC", [("G", 3, 1), ("PG", 8, 3), ("RP13", 13, 7), ("M", 15, 7), ("16", 16, 9), ("18", 18, 9)]),
        ("PCBP", [("0", 3, 1), ("6", 6, 3), ("12", 12, 5), ("16", 16, 7), ("18", 18, 9)]),
        ("GRB", [("A", 0, 3), ("12", 12, 5), ("15", 15, 7), ("18", 18, 9)]),
        ("IDB", [("0", 0, 1), ("6", 6, 3), ("12", 12, 5), ("15", 15, 7), ("18", 18, 9)]),
        ("MDA", [("16", 16, 7), ("M18", 18, 9)]),
    ];

    /// <summary>The minimum age for a label; -1 for an unknown board or label.</summary>
    public static int GetBoardAge(string board, string age) => LevelsOf(BoardAges, board)?.GetValueOrDefault(age.ToUpperInvariant(), -1) ?? -1;

    /// <summary>The parental-control level for a label; -1 for an unknown label, and above every level for an unknown board.</summary>
    public static int GetSonyLevelAge(string board, string age) =>
        LevelsOf(PS4PublishSettings, board)?.GetValueOrDefault(age.ToUpperInvariant(), -1) ?? LevelOfUnknownBoard;

    public static bool HasBoard(string board) => LevelsOf(BoardAges, board) is not null;
    public static bool HasPublishLevel(string board, string age) => GetBoardAge(board, age) >= 0;

    /// <summary>Replaces the list with a board's labels. False when it has none.</summary>
    public static bool GetPossableAges(string board, ref List<string>? ages)
    {
        (ages ??= []).Clear();
        if (LevelsOf(BoardAges, board) is { } levels) ages.AddRange(levels.Keys);
        return ages.Count > 0;
    }

    static OrderedDictionary<string, int>? LevelsOf(IReadOnlyList<AgeCarrier> table, string board) =>
        table.FirstOrDefault(entry => entry.board.Equals(board, StringComparison.OrdinalIgnoreCase)).levels;

    static AgeCarrier[] Column(Func<(string Text, int Age, int Level), int> number) =>
        Array.ConvertAll(Boards, entry => new AgeCarrier(entry.Board, [.. entry.Labels.SelectMany(label => new object[] { label.Text, number(label) })]));
}
