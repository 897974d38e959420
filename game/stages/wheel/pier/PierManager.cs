namespace KZ.Stages;

/// <summary>Counts the planks of a pier that give way, and makes the rest safe when enough have.</summary>
public sealed class PierManager : Component
{
    public List<PlankChunk> PlankChunkRefs = [];

    /// <summary>The limit is drawn from the least up to one below the most.</summary>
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
        (cachedChunkAllowance, chunksFallen) = (Dice.Shared.Range(MinimumChunkAllowance, MaximumChunkAllowance), 0);
        foreach (var chunk in PlankChunkRefs) chunk.Live()?.Initialise(this);
    }
}
