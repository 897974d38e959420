using Voriz;

/// <summary>Helps a bruiser to ride a moving platform. Its limbs have drag, so with friction alone it would slide off the back.</summary>
/// <remarks>
/// Each body part has a proxy that rides on the platform for one physics step. The proxy's movement gives the push on the part.
/// </remarks>
public sealed class MovingPlatformFix : Component
{
    /// <summary>Longest movement in a step, in metres. Beyond it the platform has teleported, and pushes nobody.</summary>
    const float LongestWay = 1;

    /// <summary>
    /// Change of velocity for each metre of the platform's movement. A value equal to the parts' drag just cancels that drag.
    /// </summary>
    public float forceAdjustment;

    public Body[] rigidbodyParts = [];
    public Actor? actor;

    Transform[] proxyParts = [];
    Transform? proxyParent;

    /// <summary>Positions of the proxies in the last step; null where there was none.</summary>
    Vector3?[] placed = [];

    /// <summary>Strength of the push, from 0 to 1. Rises within a second on a platform, and falls within a second after it.</summary>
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
        // The proxies are created for the first ride, and again when a platform was destroyed with them.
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
