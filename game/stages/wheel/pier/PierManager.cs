namespace KZ.Stages;

/// <summary>Counts the fallen planks of a pier, and secures the rest when enough have fallen.</summary>
public sealed class PierManager : Component
{
    public List<PlankChunk> PlankChunkRefs = [];

    /// <summary>Range of the random limit. The upper end is exclusive.</summary>
    public int MinimumChunkAllowance = 12, MaximumChunkAllowance = 15;

    public int cachedChunkAllowance { get; private set; }

    public int chunksFallen { get; private set; }

    public void AlertChunkFell(PlankChunk chunk)
    {
        if (++chunksFallen < cachedChunkAllowance) return;
        foreach (var other in PlankChunkRefs) other.Live()?.BlockFalling();
    }

    protected override void OnStarted()
    {
        cachedChunkAllowance = Dice.Shared.Range(MinimumChunkAllowance, MaximumChunkAllowance);
        chunksFallen = 0;
        foreach (var chunk in PlankChunkRefs) chunk.Live()?.Initialise(this);
    }
}
