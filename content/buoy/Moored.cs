using KZ.Gamemodes;
using KZ.Networking.Utils;
using Wire;

namespace KZ.Content;

/// <summary>On a floe, for the game of flags: it keeps its place, so that there is a way across.</summary>
sealed class Moored : Component
{
    /// <summary>How much nearer to the middle the pack lies then.</summary>
    public const float Closer = 0.88f;

    /// <summary>Metres a second squared for each metre.</summary>
    const float Pull = 1;

    Vector3 home;
    Body body = null!;

    public static bool IsWanted => KZNetUtils.GetCurrentMode() == GameModeEnum.CaptureTheFlag;

    /// <summary>It carries a base or leads to one, does not stir and never cracks.</summary>
    public bool Fast { get; set; }

    protected override void OnStarted()
    {
        Enabled = NetworkServer.active && IsWanted;
        if (!Enabled) return;
        (home, body) = (Transform.Position * Closer, Get<Body>()!);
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
