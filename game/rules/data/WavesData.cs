namespace KZ.Game.Data;

/// <summary>A stage's data for waves: its enemies' templates, and the listed waves.</summary>
public sealed class WavesData : EntrantsData
{
    public const int DEFAULT_AI = 10;

    public List<Wave> levelWaves = [];
}
