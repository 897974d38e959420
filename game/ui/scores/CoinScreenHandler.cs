using Audio;
using KZ.Core.UI;
using KZ.Core.UI.Options;
using KZ.Data;

namespace KZ.UI.CoinScreen;

/// <summary>The score of a crew. The first colour is the crew's.</summary>
public sealed record ScoreSimplifier(Colour[] balloonColours, int score);

/// <summary>The score screen between rounds. It has a row for each crew, with a star for every win that the game takes.</summary>
public sealed class CoinScreenHandler : Component
{
    public const string COIN_SCREEN_SCORE_ENTRY_PATH = "CoinScreen/CoinScreenEntry";

    /// <summary>Limits for the numbers that a server sends.</summary>
    public const int MostRows = 32, MostStars = 30;

    /// <summary>The parent of the rows, which lays them out.</summary>
    public RectArea EntryFieldParentRef = null!;

    public AudioClip? InflateAudioClip, PopAudioClip;

    readonly List<CoinScreenScorerEntry> _spawnedEntries = [];
    int _cachedMaxScore;

    /// <summary>Raised when the screen is shown and hidden.</summary>
    public static event Action? OnCoinScreenShow, OnCoinScreenHide;

    public static Template? CoinScreenEntry => UIDirector.Current.Live()?.TemplateOf(COIN_SCREEN_SCORE_ENTRY_PATH);

    public bool CoinScreenActive { get; private set; }

    /// <summary>The rows, from the top.</summary>
    public IReadOnlyList<CoinScreenScorerEntry> Entries => _spawnedEntries;

    /// <summary>The player's saved volumes.</summary>
    public float prevSFXVolume { get; private set; }
    public float prevVocalVolume { get; private set; }

    /// <summary>Creates all rows again.</summary>
    public void Setup(int maxScore, Colour[] scorers, int[] startScores)
    {
        ClearSpawnedEntries();
        _cachedMaxScore = maxScore;
        for (var i = 0; i < scorers.Length; i++) AddRow(scorers[i], scorers.Length, startScores[i], maxScore);
    }

    /// <summary>
    /// Creates the rows again if the crews or the maximum score have changed. A crew keeps the score that was shown last.
    /// </summary>
    public void Follow(int maxScore, Colour[] scorers, int[] startScores)
    {
        if (maxScore == _cachedMaxScore && _spawnedEntries.Select(static row => row.CrewColour).SequenceEqual(scorers)) return;
        Setup(maxScore, scorers, [.. scorers.Select((colour, i) => _spawnedEntries.Find(row => row.Is(colour)).Live()?.Score ?? startScores[i])]);
    }

    /// <summary>
    /// Adds and removes rows until they match a list of colours. Grey stands for a crew without a colour, which gets no row.
    /// </summary>
    public void AppendSetup(int maxScore, Colour[] allScorers, int startScore)
    {
        if (maxScore != _cachedMaxScore) LogLV.LogFormatW("Appending to existing coin screen with different max scores - is this intended?");
        if (allScorers.Length == 0) return;
        var colours = allScorers.Where(static colour => !CoinScreenScorerEntry.Same(colour, ColorCacheHandler._primaryGray)).ToList();
        for (var i = _spawnedEntries.Count - 1; i >= 0; i--)
            if (!colours.Contains(_spawnedEntries[i].CrewColour)) RemoveRow(i);

        var count = colours.Count;
        foreach (var row in _spawnedEntries)
            if (colours.Remove(row.CrewColour)) row.ResizeEntry(count);
        foreach (var colour in colours) AddRow(colour, count, startScore, maxScore);
    }

    /// <summary>Updates the score of each row, by colour. Rows beyond the number of scores are removed.</summary>
    public void UpdateHandler(ScoreSimplifier[]? scores)
    {
        if (scores is null) return;
        foreach (var row in _spawnedEntries)
            if (Array.Find(scores, one => one.balloonColours is [var colour, ..] && row.Is(colour)) is { } own) row.UpdateScoreSection(own.score);
        while (_spawnedEntries.Count > scores.Length) RemoveRow(scores.Length);
    }

    public void Show() => Switch(true, OnCoinScreenShow);
    public void Hide() => Switch(false, OnCoinScreenHide);

    public void ClearSpawnedEntries()
    {
        while (_spawnedEntries.Count > 0) RemoveRow(0);
    }

    protected override void OnCreated()
    {
        CopyVolumes();
        VolumeOptions.OnVolumeSettingsChanged += CopyVolumes;
    }

    protected override void OnDestroyed() => VolumeOptions.OnVolumeSettingsChanged -= CopyVolumes;

    void CopyVolumes() => (prevSFXVolume, prevVocalVolume) = (VolumeLevels.kSFXVolume, VolumeLevels.kVocalVolume);

    void Switch(bool on, Action? listeners)
    {
        if (CoinScreenActive == on) return;
        CoinScreenActive = on;
        GameObject.SetActive(on);
        SafeCall.Raise(listeners);
    }

    void AddRow(Colour colour, int rows, int score, int maxScore)
    {
        if (_spawnedEntries.Count == MostRows) return;
        if (CoinScreenEntry.Live()?.Instantiate(parent: EntryFieldParentRef)?.Get<CoinScreenScorerEntry>() is not { } row) return;
        _spawnedEntries.Add(row);
        row.SetupBruiserSection(colour, rows);
        row.SetupScoreSection(score, Math.Clamp(maxScore, 0, MostStars), rows, InflateAudioClip, PopAudioClip);
    }

    void RemoveRow(int index)
    {
        _spawnedEntries[index].Live()?.GameObject.Destroy();
        _spawnedEntries.RemoveAt(index);
    }

    internal static void ResetStatics() => OnCoinScreenShow = OnCoinScreenHide = null;
}
