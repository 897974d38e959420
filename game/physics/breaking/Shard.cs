namespace KZ;

/// <summary>A fragment of a broken object. It is only visual: each machine has its own, which shrink and vanish after a while.</summary>
public sealed class Shard : Component
{
    /// <summary>The greatest number of shards. Beyond it the oldest vanish at once.</summary>
    public const int MostAlive = 96;

    /// <summary>The seconds for which a shard lies about, and those in which it shrinks.</summary>
    public const float Life = 4, Shrinking = 0.4f;

    static readonly List<Shard> Living = [];

    /// <summary>The visual part, which shrinks. Resizing the collider as well would be expensive.</summary>
    public Transform? Look;

    float age;

    public static int Alive => Living.Count;

    /// <summary>Whether a collider is debris, which a headless host doesn't have.</summary>
    public static bool Is(Collider collider) => collider.GameObject.Layer == GameLayers.Debris;

    internal static void ResetStatics() => Living.Clear();

    protected override void OnEnabled()
    {
        Living.Add(this);
        if (Living.Count > MostAlive) Living[0].GameObject.SetActive(false);
    }

    protected override void OnFrame()
    {
        age += Clock.Delta;
        if (age >= Life + Shrinking) GameObject.SetActive(false);
        else if (age > Life && Look != null) Look.LocalScale = new Vector3(1 - (age - Life) / Shrinking);
    }

    protected override void OnDisabled() => Living.Remove(this);
}
