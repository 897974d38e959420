namespace KZ;

/// <summary>A fragment that is only a picture: each machine has its own, and it shrinks away after a while.</summary>
public sealed class Shard : Component
{
    /// <summary>Beyond this number the oldest go at once.</summary>
    public const int MostAlive = 96;

    /// <summary>It lies about for so many seconds, and then takes so many to shrink.</summary>
    public const float Life = 4, Shrinking = 0.4f;

    static readonly List<Shard> Living = [];

    /// <summary>What shrinks. The collider stays as it is: resizing that is dear.</summary>
    public Transform? Look;

    float age;

    public static int Alive => Living.Count;

    /// <summary>Whether a collider is debris, of which a headless host has none.</summary>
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
