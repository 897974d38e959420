using static KZ.Content.Lorry;

namespace KZ.Content;

/// <summary>
/// One level of a lorry's roof rack. It keeps bruisers aboard at first, until a sign that is too low for it tears it off.
/// </summary>
sealed class RoofRail : Component
{
    /// <summary>The heights of the two levels. The lower one passes under the boards, the upper one does not.</summary>
    const float Low = 0.46f, High = 0.98f;

    const float Thick = 0.1f, Gate = 0.9f, FlightSeconds = 2.5f;

    /// <summary>
    /// The speed in metres a second across the road, away from all cameras, at which a torn rail leaves. Otherwise it would fill the
    /// picture.
    /// </summary>
    const float Aside = 9;

    Gantry[] signs = [];
    Cue tear = null!;

    /// <param name="side">The lorry's side of the road. The upper level has a gate towards the other lorry.</param>
    public static void Build(Stage stage, Piece frame, float side, Gantry[] signs, bool upper)
    {
        var (foot, top) = upper ? (Roof + Low, Roof + High) : (Roof, Roof + Low);
        var front = CabFront + Thick / 2;
        var back = Tail - Thick / 2;
        var outer = side * (Flank - Thick / 2);
        Vector3[] corners = [new(front, foot, -outer), new(front, foot, outer), new(back, foot, outer), new(back, foot, -outer)];
        corners = upper ? [corners[0] with { X = -Gate }, .. corners, corners[0] with { X = Gate }] : [corners[3], .. corners[..3]];

        var rail = frame.Group("Roof rail");
        for (var i = 1; i < corners.Length; i++)
        {
            var size = Vector3.Abs(corners[i] - corners[i - 1]) + new Vector3(Thick, top - foot, Thick);
            rail.Block("Rail", (corners[i] + corners[i - 1]) / 2, size, Stuff.Steel).Unseen().Target(false);
        }
        // The whole tail belongs to the upper level, or a board would jam its victims there and drag the lorry along.
        Vector3[] tail = [new(back, Roof, -outer), new(back, Roof, outer)];
        if (upper) rail.Block("Rail", new Vector3(back, Roof, 0), new Vector3(Thick, Low, Flank * 2), Stuff.Steel).Unseen().Target(false);
        Piece? look = null;
        stage.VisualOnly(() =>
        {
            var steel = Stuff.Steel.Dyed(Dyes.Cream);
            (look = frame.Group("Roof rail's look")).Rail("Rail", top - foot - 0.05f, steel, corners);
            if (upper) look.Rail("Rail", Low - 0.05f, steel, tail);
        });
        var tear = stage.Cue(lasts: true, effect: () =>
        {
            rail.Object.SetActive(false);
            if (stage.CatchingUp) look?.Object.SetActive(false);
            else if (look is not null) stage.Run(FlyOff(look.Transform, side));
        });
        rail.Add<RoofRail>(made =>
        {
            made.signs = upper ? signs : Array.FindAll(signs, static sign => sign.IsLow);
            made.tear = tear;
            made.Enabled = Stage.HasAuthority;
        });
    }

    protected override void OnStep()
    {
        var front = Transform.Position + Vector3.UnitX * CabFront;
        foreach (var sign in signs)
        {
            if (sign.SecondsTo(front) is not (> 0 and < 0.06f) || !sign.Sweeps(front)) continue;
            tear.Fire();
            return;
        }
    }

    static IEnumerator<Wait> FlyOff(Transform rail, float side)
    {
        MachineSounds.Play("lorry-squeal", rail.Position, 0.6f, 1.4f);
        for (var time = 0f; time < FlightSeconds; time += Clock.Delta)
        {
            rail.LocalPosition = new Vector3(Trucks.Speed * time, (13 - 7 * time) * time, Aside * time);
            rail.LocalEulerAngles = new Vector3(side * 70 * time, 25 * time, -50 * time);
            yield return Wait.NextFrame;
        }
        rail.GameObject.SetActive(false);
    }
}
