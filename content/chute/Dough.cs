namespace KZ.Content;

/// <summary>One ball in a clump of dough. It sticks to the tube that it comes down, so that those below have a second to leave.</summary>
sealed class Dough : Component
{
    /// <summary>The height of the tubes' lower ends.</summary>
    public const float TubeMouth = 7.1f;

    const float Radius = 0.28f;

    Body body = null!;

    /// <summary>A clump of three softly joined balls. It is parked in its pool from the start.</summary>
    public static GameObject Clump(Colour dye) => Piece.Make("Dough", clump =>
    {
        var balls = clump.Ring(3, default, 0.3f, (at, i) =>
        {
            var dough = Stuff.Dough.Dyed(Colour.Lerp(dye, Dyes.Pink, 0.25f + i * 0.15f));
            var ball = clump.Ball("Dough", at, Radius, dough).Unseen();
            ball.Egg("Lump", default, new(0.35f, 0.29f, 0.34f), dough).Scenery();
            return ball.Toy(8, synced: false).With<GrabEvent>().With<Dough>();
        });
        foreach (var ball in balls[1..]) ball.BallJointed(new(0, 0, -0.3f), new JointDrive(60, 6), to: balls[0]);
        Physics.Ignore(balls[1].Collider!, balls[2].Collider!);
        // One clump is one sound.
        foreach (var ball in balls[1..]) clump.Bench.Sounding.Remove(ball);
        foreach (var ball in balls) (ball.Body.Kinematic, ball.Body.SpinDrag) = (true, 3);
    });

    protected override void OnAttached() => body = Get<Body>()!;

    protected override void OnStep() => body.Drag = body.Position.Y > TubeMouth ? 17 : 0.1f;
}
