using Skein.Pooling;

namespace KZ.Content;

/// <summary>A pooled toy without rules of its own. It returns to its pool when it has fallen off the stage.</summary>
public sealed class PooledToy : PooledSyncItem
{
    /// <summary>The height below which the toy counts as fallen.</summary>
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
