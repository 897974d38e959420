/*
 * Accepts every point whatever its transform, and is registered with PlayAreaCache from being
 * enabled until disabled.
 */
namespace KZ.Game.PlayArea;

/// <summary>Unlimited play area.</summary>
public class PlayAreaWorld : Component, IPlayArea
{
    public bool InArea(Vector3 point) => true;

    protected override void OnEnabled() => PlayAreaCache.RegisterArea(this);
    protected override void OnDisabled() => PlayAreaCache.DeregisterArea(this);
}
