/*
 * Poses three dolls: one hangs from the beam, one is stuck in a bush and one is carried off by
 * balloons. Each goes through the same steps: Doll makes and paints it, Bend sets its limbs, and
 * Swing ties one point of it to a pivot that rocks. No Site is involved, so the places are world
 * positions, with the gate at the origin.
 */
using Voriz;

namespace KZ.Content;

/// <summary>The cubs round the gate, who are already fighting. They are dolls, posed by code.</summary>
static class Rascals
{
    public static void Build()
    {
        CarriedOff();

        // The first cub hangs from the beam by one mitten.
        var hanging = Doll(new(0.3f, 0.68f, 0.2f), FaceShape.Surprised, FaceShape.MouthSurprised)
            .Bend(("leftArm", new(0, 0, -160)), ("rightArm", new(0, 0, 75)), ("leftThigh", new(-35, 0, -14)),
                ("rightThigh", new(20, 0, 20)));
        // The point is the raised mitten in the doll's own coordinates, so it must be measured
        // again if the left arm's bend changes. With a rise of 0 the mitten stays at the beam.
        Swing(hanging, new(-0.55f, 2.08f, -1.05f), new(-0.4f, 1.17f, 0), new(0, 175, -24), 0, 7, 2.6f);

        // The second cub has landed in a bush, head first.
        var stuck = Doll(new(0.66f, 0.36f, 0.88f), FaceShape.EyesClosed)
            .Bend(("leftThigh", new(-25, 0, -24)), ("rightThigh", new(20, 0, 24)), ("leftArm", new(0, 0, -100)),
                ("rightArm", new(0, 0, 100)));
        Swing(stuck, new(-5.3f, 0.72f, -1.6f), new(0, 0.85f, 0), new(0, 20, 168), 0, 6, 0.9f);
    }

    static void CarriedOff()
    {
        var doll = Doll(new(0.95f, 0.42f, 0.66f), FaceShape.Happy, FaceShape.MouthHappy)
            .Bend(("leftArm", new(0, 0, -155)), ("rightArm", new(0, 0, 95)), ("leftThigh", new(-30, 0, -10)),
                ("rightThigh", new(15, 0, 16)));
        var hand = Swing(doll, new(8.2f, 6.75f, 4.2f), new(-0.42f, 1.15f, 0), new(0, 195, -16), 0.2f, 3, 6);
        var balloons = new StuffSet();
        ReadOnlySpan<Vector3> places = [new(-0.35f, 1.05f, 0.1f), new(0.45f, 0.9f, -0.1f), new(0.12f, 1.35f, 0.5f)];
        for (var i = 0; i < places.Length; i++)
        {
            // Leans outwards like its string: x = -0.35 gives 7 degrees and x = 0.45 gives -9.
            balloons.Egg(Stuff.China.Dyed(Dyes.InTurn(i)), places[i], new(0.42f, 0.5f, 0.42f), new(0, 0, -places[i].X * 20), 20);
            balloons.Rod(Stuff.China, 0.012f, Vector3.Zero, places[i]);
        }
        balloons.Show("Balloons", hand);
    }

    static FigureDoll Doll(Colour colour, params ReadOnlySpan<FaceShape> face)
    {
        var doll = new FigureDoll("Rascal");
        ToyFigure.Dress(doll.Root);
        return doll.Paint(colour).Look(face);
    }

    /// <summary>Fixes a point of the doll at a place, and lets the doll rock about it.</summary>
    static Transform Swing(FigureDoll doll, Vector3 place, Vector3 point, Vector3 angles, float rise, float lean, float period)
    {
        var pivot = new GameObject("Swing");
        pivot.Transform.Position = place;
        pivot.Add<Bobbing>(bobbing =>
        {
            bobbing.Height = rise;
            bobbing.Lean = lean;
            bobbing.Period = period;
        });
        var figure = doll.Root.Transform;
        // Parented first, as the local values below count from the pivot. Taking away the turned
        // point brings that point to the pivot's origin: with no turn, a point 0.85 up puts the
        // doll 0.85 down.
        figure.SetParent(pivot.Transform);
        (figure.LocalEulerAngles, figure.LocalPosition) = (angles, -Vector3.Transform(point, Maths.FromEuler(angles)));
        return pivot.Transform;
    }
}
