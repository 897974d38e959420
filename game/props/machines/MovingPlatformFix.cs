using Voriz;

/// <summary>Helps a bruiser ride a moving platform: its limbs have drag, and by friction alone it would slide off the back.</summary>
/// <remarks>A proxy for each part rides on the platform for one step; the way that it has come is the part's pull.</remarks>
public sealed class MovingPlatformFix : Component
{
    /// <summary>A platform that comes farther in one step has been put somewhere else.</summary>
    const float LongestWay = 1;

    /// <summary>The change of velocity for each metre of the platform's way. The parts' drag is just cancelled by an equal number.</summary>
    public float forceAdjustment;

    public Body[] rigidbodyParts = [];
    public Actor? actor;

    Transform[] proxyParts = [];
    Transform? proxyParent;

    /// <summary>Where the proxies were put in the last step; null when they were not.</summary>
    Vector3?[] placed = [];

    /// <summary>The pull sets in over a second on a platform, and wears off as long after it.</summary>
    public float forceFalloff { get; private set; }

    protected override void OnStep()
    {
        if (actor == null || actor.controlHandeler is not { } driver) return;
        forceFalloff = Math.Clamp(forceFalloff + (driver.onMovingPlatform ? Clock.Step : -Clock.Step), 0, 1);
        if (forceFalloff == 0)
        {
            Array.Clear(placed);
            return;
        }
        // The proxies are made for the first ride, and go with a platform that is destroyed.
        if (proxyParent == null) MakeProxies();
        if (driver.onMovingPlatform && driver.currentMovingPlatform.Live() is { } platform && proxyParent!.Parent != platform)
            proxyParent.SetParent(platform);

        for (var i = 0; i < proxyParts.Length && rigidbodyParts[i] != null; i++)
        {
            if (proxyParts[i].Position - placed[i] is { } way && way.Length() is > 1e-4f and < LongestWay)
                rigidbodyParts[i].Push(way * (forceAdjustment * forceFalloff), PushKind.Velocity);
            placed[i] = proxyParts[i].Position = rigidbodyParts[i].Position;
        }
    }

    protected override void OnDestroyed() => proxyParent.Live()?.GameObject.Destroy();

    void MakeProxies()
    {
        proxyParent = new GameObject($"{Name} Proxy Parent").Transform;
        var parts = rigidbodyParts.TakeWhile(static part => part != null);
        proxyParts = [.. parts.Select(part => new GameObject($"Proxy Part: {part.Name}", proxyParent).Transform)];
        placed = new Vector3?[proxyParts.Length];
    }
}
