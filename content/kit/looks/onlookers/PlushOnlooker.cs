namespace KZ.Content;

/// <summary>
/// One plush animal of an <see cref="Audience"/>, which animates it. An animal in a crowd has no joints and turns as a whole.
/// </summary>
public sealed class PlushOnlooker
{
    const float WidestTurn = 50;

    readonly Transform body;
    readonly Transform[] arms = [];
    readonly Vector3 crown;

    // Varies speed and phase, so that neighbours don't move in step.
    readonly float variation;
    Vector2 gaze;

    internal PlushOnlooker(Transform seat, float temper, PlushPattern? pattern = null, Func<string, StuffSet, Transform,
        Transform>? show = null)
    {
        Seat = seat;
        this.variation = temper;
        Head = body = pattern is null ? new GameObject("Body", seat).Transform : show!("Body", pattern.Body, seat);
        if (pattern is null) return;
        Head = show!("Head", pattern.Head, body);
        (Head.LocalPosition, crown) = (pattern.Nape, pattern.Crown);
        arms = [show("Arm", pattern.Arm, body), show("Arm", pattern.Arm, body)];
        (arms[0].LocalPosition, arms[1].LocalPosition) = (PlushPattern.Shoulder * new Vector3(-1, 1, 1), PlushPattern.Shoulder);
        Move(seat.Position + seat.Forward * 100, 0, 0);
    }

    /// <summary>The place on which it sits. A stage may move it, or parent it to something that moves.</summary>
    public Transform Seat { get; }

    public Transform Head { get; }

    /// <summary>Puts on a hat, which is modelled with its brim round the origin for a head 1.6 wide.</summary>
    public void Wear(StuffSet hat) => hat.Show("Hat", Head, castsShadows: false).Transform.LocalPosition = crown;

    /// <param name="fright">From 0 to 1: how far the animal ducks and hides behind its paws.</param>
    /// <param name="joy">From 0 to 1: how high the animal hops and waves.</param>
    internal void Move(Vector3 watched, float fright, float joy)
    {
        var time = (float)(Clock.Now % 3600) * (0.85f + 0.3f * variation) + variation * 40;
        var way = Vector3.Transform(watched - Head.Position, Quaternion.Inverse(Seat.Rotation));
        // A true glance would not be seen from afar, so it is exaggerated. Its limits keep the face in view.
        var wish = new Vector2(
            Math.Clamp(-MathF.Atan2(way.Y, MathF.Abs(way.Z)) * Maths.ToDegrees - 6, -22, 10),
            Math.Clamp(MathF.Atan2(way.X, way.Z) * Maths.ToDegrees * 1.8f, -WidestTurn, WidestTurn));
        gaze = Vector2.Lerp(gaze, wish, 1 - MathF.Exp(-(2.5f + 3 * variation) * Clock.Delta));

        var hop = MathF.Abs(MathF.Sin(time * 7)) * joy;
        var stretch = 1 + 0.012f * MathF.Sin(time * 1.7f) - 0.16f * fright + 0.12f * (hop - joy / 2);
        var jointed = arms.Length > 0;
        body.LocalPosition = new Vector3(0, hop * (jointed ? 0.45f : 1.1f), 0);
        body.LocalScale = new Vector3(1 / MathF.Sqrt(stretch), stretch, 1 / MathF.Sqrt(stretch));
        body.LocalRotation = Maths.FromEuler(-12 * fright, gaze.Y * (jointed ? 0.25f : 1),
            MathF.Sin(time * (jointed ? 0.7f : 1.6f)) * (jointed ? 1.5f : 4));
        if (!jointed) return;

        Head.LocalRotation = Maths.FromEuler(gaze.X + 26 * fright - 12 * joy, gaze.Y * 0.75f * (1 - fright), MathF.Sin(time * 0.5f) * 6);
        for (var i = 0; i < arms.Length; i++)
        {
            var side = i * 2 - 1;
            var resting = Maths.FromEuler(-32, 0, side * 24);
            var waving = Maths.FromEuler(-10, 0, side * (118 + 20 * MathF.Sin(time * 14)));
            arms[i].LocalRotation = Quaternion.Slerp(Quaternion.Slerp(resting, Maths.FromEuler(-135, -side * 18, 0), fright), waving, joy);
        }
    }
}
