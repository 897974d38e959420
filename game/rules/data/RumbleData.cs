namespace KZ.Game.Data;

/// <summary>The line-up of a stage's rumble.</summary>
public sealed class RumbleData : EntrantsData
{
    /// <summary>The seconds between two entrants.</summary>
    public float spawnTime;

    public List<BruiserSetup> bruisers = [];
}
