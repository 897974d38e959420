using KZ.Gamemodes;
using KZ.Networking.Utils;
using Voriz;

namespace KZ.Content;

/// <summary>
/// Keeps the lorries side by side while the last two bruisers stand on one each, who would otherwise wait for each other. In the game of
/// flags they always are, since nobody jumps far with a flag in their hands.
/// </summary>
sealed class Abreast : Component
{
    /// <summary>Half the range of a lorry along the road and across it.</summary>
    static readonly Vector3 Free = new(3, 0, 0.6f), Close = new(0.5f, 0, 0.15f);

    /// <summary>The metres by which each lorry then drives nearer to the other lane.</summary>
    const float Nearer = 0.45f;

    public TruckBase[] Lorries { get; set; } = [];

    bool aboutFlags;

    protected override void OnCreated() => aboutFlags = KZNetUtils.GetCurrentMode() == GameModeEnum.CaptureTheFlag;

    protected override void OnStep()
    {
        var (near, far) = (0, 0);
        foreach (var actor in Actor.CachedActors)
        {
            if (!actor.initialized || actor.actorState == Actor.ActorState.Dead) continue;
            if (actor.bodyHandeler.Hips.Position.Z < 0) near++;
            else far++;
        }
        var isClose = aboutFlags || near == 1 && far == 1;
        foreach (var lorry in Lorries)
        {
            var (room, middle) = isClose ? (Close, Vector3.UnitZ * (-MathF.Sign(lorry.startPos.Z) * Nearer)) : (Free, Vector3.Zero);
            (lorry.min, lorry.max) = (middle - room, middle + room);
        }
    }
}
