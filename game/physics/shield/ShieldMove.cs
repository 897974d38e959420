namespace KZ.Objetos;

/// <summary>A strike of the shield. Its directions are right, up and ahead, relative to the attack.</summary>
/// <param name="Drawn">The direction of the arm during the wind-up. The trunk turns to the right by <paramref name="Twist"/>
/// degrees.</param>
/// <param name="Bow">The angle, in degrees, by which the trunk bends forward in the wind-up. The strike bends it the other way.</param>
/// <param name="Swing">The direction in which the arm is flung first. It ends in the direction <paramref name="End"/>.</param>
/// <param name="Lunge">The velocity that the whole carrier gains as the strike begins.</param>
/// <param name="Launch">The direction in which a victim is launched: <c>Away</c> from the carrier, and <c>Along</c> a direction of the
/// attack.</param>
readonly record struct ShieldMove(
    Vector3 Drawn, float Twist, float Bow, Vector3 Swing, Vector3 End, Vector3 Lunge, (float Away, Vector3 Along) Launch)
{
    static readonly ShieldMove[] Moves =
    [
        /* Barrido */ new(new(-1, 0, 0.7f), -55, 5, new(1, 0, 0.5f), new(1, 0, -0.1f), new(3.5f, 0, 0), (0.6f, new(0.5f, 0.4f, 0))),
        /* Embestida */ new(new(0.45f, 0, -1), 36, -10, new(-0.1f, 0, 1), new(-0.2f, 0, 1), new(0, 1.2f, 5), (0.3f, new(0, 0.4f, 0.7f))),
        /* Gancho */ new(new(0.3f, -1, 0.2f), 20, 30, new(-0.1f, 1, 0.8f), new(-0.1f, 1, 0.5f), new(0, 2.8f, 3), (0.2f, new(0, 1, 0))),
        /* Picado */ new(new(0.55f, 1, -0.1f), 10, -25, new(0, -0.8f, 1), new(0, -1, 0.3f), new(0, -3, 3.5f), (0.9f, new(0, -0.45f, 0))),
    ];

    /// <summary>The direction of the arm in the guard.</summary>
    public static Vector3 GuardArm => new(-0.55f, 0.2f, 0.8f);

    public static ShieldMove Of(KZEscudoCapitan.Movimiento move) => Moves[(int)move];
}
