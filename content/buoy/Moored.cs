using KZ.Gamemodes;
using KZ.Networking.Utils;
using Wire;

namespace KZ.Content;

/// <summary>Holds a floe in its place in the game of flags, so that there is always a way across.</summary>
sealed class Moored : Component
{
    /// <summary>A factor that brings the floes nearer to the middle in the game of flags.</summary>
    public const float Closer = 0.88f;

    /// <summary>The pull towards the place, in metres a second squared for each metre.</summary>
    const float Pull = 1;

    Vector3 home;
    Body body = null!;

    public static bool IsWanted => KZNetUtils.GetCurrentMode() == GameModeEnum.CaptureTheFlag;

    /// <summary>Whether the floe carries a base or leads to one. It then does not move and never cracks.</summary>
    public bool Fast { get; set; }

    protected override void OnStarted()
    {
        Enabled = NetworkServer.active && IsWanted;
        if (!Enabled) return;
        home = Transform.Position * Closer;
        body = Get<Body>()!;
        Transform.Position = home;
        var floe = Get<BuoyStageMechanics>()!;
        floe.centripicalForce = 0;
        if (!Fast) return;
        body.Kinematic = true;
        floe.SetHasBroken(true);
    }

    protected override void OnStep()
    {
        if (!Fast) body.Push((home - Transform.Position) with { Y = 0 } * Pull, PushKind.Acceleration);
    }
}
