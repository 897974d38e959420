namespace KZ.Content;

/// <summary>A trapdoor in a floor, held shut by a spring. It sags under a load, and swings down while the spring is off.</summary>
public sealed class Hatch : Component
{
    internal const float Thick = 0.15f, Mass = 80;

    HingeJoint hinge = null!;
    double shutsAt = double.PositiveInfinity, rattlesUntil;

    public Piece Piece { get; internal set; } = null!;

    /// <summary>The middle of the hinge, in the world.</summary>
    public Vector3 Hinge => Transform.PointToWorld(hinge.Anchor);

    /// <summary>The side of the hinge along x: -1 or 1.</summary>
    public float HingeSide => MathF.Sign(hinge.Anchor.X);

    /// <summary>Whether the hatch rattles, or is free to swing.</summary>
    public bool Threatens => Clock.Now < rattlesUntil || !hinge.UseSpring;

    /// <summary>Rattles, as a warning.</summary>
    public void Warn()
    {
        rattlesUntil = Clock.Now + Stage.WarningSeconds;
        Piece.Rattle();
    }

    /// <summary>
    /// Lets the hatch swing free for some seconds, or for longer if an earlier call asked for that. A remote client ignores it.
    /// </summary>
    public void Open(float seconds)
    {
        if (!Stage.HasAuthority) return;

        shutsAt = Math.Max(hinge.UseSpring ? 0 : shutsAt, Clock.Now + seconds);
        hinge.UseSpring = false;
        Piece.Body.Wake();
    }

    protected override void OnAttached() => hinge = Get<HingeJoint>()!;

    protected override void OnStep()
    {
        if (Clock.Now >= shutsAt) (hinge.UseSpring, shutsAt) = (true, double.PositiveInfinity);
    }
}
