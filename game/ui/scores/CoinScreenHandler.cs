namespace KZ.UI.CoinScreen;

/// <summary>The scores between two games; it shows nothing yet.</summary>
public sealed class CoinScreenHandler : Component
{
    public bool CoinScreenActive { get; private set; }

    public void Setup(int maxScore, Colour[] scorers, int[] startScores) { }
    public void AppendSetup(int maxScore, Colour[] allScorers, int startScore) { }
    public void UpdateHandler(ScoreSimplifier[]? scores) { }
    public void Show() => CoinScreenActive = true;
    public void Hide() => CoinScreenActive = false;
}

/// <summary>One row of the coin screen.</summary>
public sealed record ScoreSimplifier(Colour[] Colours, int Score);
