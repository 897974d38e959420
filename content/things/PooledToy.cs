using Skein.Pooling;

namespace KZ.Content;

/// <summary>A pooled thing without rules of its own: it goes back when it has fallen off the stage.</summary>
public sealed class PooledToy : PooledSyncItem
{
    /// <summary>Below this height it is lost.</summary>
    public float Floor = -30;

    public override void PostSpawn()
    {
        base.PostSpawn();
        Run(WatchFall());
    }

    IEnumerator<Wait> WatchFall()
    {
        while (Active && Transform.Position.Y > Floor) yield return 0.25f;
        Repool();
    }
}
