using KZ.Gamemodes;
using KZ.Networking.Utils;
using Voriz;

namespace KZ.Content;

/// <summary>
/// While the last two stand on a lorry each, the lorries drive side by side, or they would wait for each other. So they do when it is
/// about flags: nobody leaps far with one in their hands.
/// </summary>
sealed class Abreast : Component
{
    /// <summary>Half the way that a lorry has along the road and across it.</summary>
    static readonly Vector3 Free = new(3, 0, 0.6f), Close = new(0.5f, 0, 0.15f);

    /// <summary>How much nearer to the other lane each then keeps.</summary>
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
