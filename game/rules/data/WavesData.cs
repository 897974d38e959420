namespace KZ.Game.Data;

/// <summary>The waves of a stage.</summary>
public sealed class WavesData : EntrantsData
{
    public const int DEFAULT_AI = 10;

    public List<Wave> levelWaves = [];
}
