using KZ.Gamemodes;
using KZ.Misc;
using static KZ.Content.Billboard;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>
/// One section of a walkway: a small carton, hinged at the box and held by a stay of yarn. Without its stay it sags, and then falls.
/// </summary>
sealed class Walkway
{
    /// <summary>
    /// The break force of the stay. A tussle on the section, or one punch on the taut yarn, jerks it with up to 60,000 N for a step.
    /// </summary>
    const float StayStrength = 80_000;

    /// <summary>The mass of a section. It is enough to count as firm ground for a bruiser who climbs onto it.</summary>
    const float Mass = 500;

    /// <summary>Half the gap in the rail at the stay.</summary>
    const float StayGap = 0.36f;

    const float SagAngle = 35, SagSeconds = 6, DownSeconds = 15, HaulSeconds = 4;

    readonly Stage stage;
    readonly Vector3 home;
    readonly Cue fall, hauled;

    /// <param name="side">-1 for a section in front of the box, 1 behind it.</param>
    /// <param name="number">The place of the section, from -2 on the left to 2 on the right.</param>
    public Walkway(Stage stage, float side, int number)
    {
        this.stage = stage;
        var (inner, outer) = side < 0 ? (Edge.Back, Edge.Front) : (Edge.Front, Edge.Back);
        var carton = Stuff.Cardboard.Dyed(number % 2 == 0 ? White : Cream).Printed(Posters.Label.On(Faces.Front | Faces.Back));
        Floor = stage.Floor("Walkway", x: (number * 2 - 0.98f, number * 2 + 0.98f), z: (side * 1.02f, side * 3.4f), top: Level, carton,
            sills: outer);
        home = Floor.Transform.Position;

        var arm = ArmTip(side, number);
        var tip = arm - Vector3.UnitY * 0.25f;
        var eye = arm with { Y = Level + 0.05f };
        Floor.Shape("Eyelet", eye - home - Vector3.UnitY * 0.1f, static () => MeshKit.Ring(0.17f, 0.05f, 12), Stuff.Steel).Scenery();
        var rim = side * (3.4f - RailInset) - home.Z;
        // The gap in the rail lets fists reach the yarn, but is too narrow for a bruiser.
        var gap = eye.X - home.X;
        var end = 0.9f;
        if (gap - StayGap > -end) Fence(Floor, new(-end, 0, rim), new(gap - StayGap, 0, rim));
        if (gap + StayGap < end) Fence(Floor, new(gap + StayGap, 0, rim), new(end, 0, rim));
        Floor.Hinged(inner, new HingeLimits(-1, SagAngle), new HingeSpring(0, 18_000), Mass).Creaks("plank-creak", every: 0.5f);
        Floor.Joint!.GivingWay(BreakForce.Solid);

        stage.Rod("Arm", new(eye.X, Lid - 0.5f, side * 1.05f), arm, 0.08f, Straw(Teal)).Ungrabbable().Shadowless();
        Stay = Cables.Tie("Stay", new(tip), new(eye, Floor.Body), StayStrength, colour: Navy, radius: 0.04f);
        Stay.OnBroken += () =>
        {
            if (Stage.HasAuthority) stage.Run(GiveWay());
        };

        fall = stage.Warned(Floor.Rattle, Floor.Drop);
        var wire = stage.Rod("Wire", eye, tip, 0.035f, Stuff.Steel).Scenery().Unmerged().Object;
        wire.SetActive(false);
        hauled = stage.Cue(() => wire.SetActive(true), lasts: true);
    }

    public Piece Floor { get; }
    public Cable Stay { get; }

    /// <summary>The end of the straw from which a section's stay hangs. The stays leave room for the hill between them.</summary>
    public static Vector3 ArmTip(float side, int number) => new(number * 2 + Math.Sign(number) * 0.4f, 10.15f, side * 3.52f);

    /// <summary>Warns that the stay is about to break: the yarn twangs, sheds fluff and wears thin.</summary>
    public void Fray()
    {
        if (Stay.IsBroken) return;
        Floor.Rattle();
        if (Stage.HasAuthority) stage.Run(Wear(Stay.Links[Stay.Links.Length / 2]));

        static IEnumerator<Wait> Wear(CableLink link)
        {
            for (var i = 0; i < 4; i++)
            {
                link.Damage(link.MaxHealth * link.Left * 0.4f);
                yield return Stage.WarningSeconds / 4;
            }
        }
    }

    IEnumerator<Wait> GiveWay()
    {
        yield return SagSeconds - Stage.WarningSeconds;
        fall.Fire();
        // In modes with respawning the section returns too.
        if (GameModes.Current.IsElimination) yield break;
        yield return Stage.WarningSeconds + DownSeconds;
        HaulUp();
    }

    /// <summary>Hauls the section up on a wire that no fist can cut: first upright and under its place, then straight up.</summary>
    void HaulUp()
    {
        var from = Floor.Body.Position;
        var turn = Floor.Body.Rotation;
        hauled.Fire();
        Floor.Driven((body, time) =>
        {
            float aligned = AnimValue<float>.SmoothStep(time / (HaulSeconds / 3)), risen = AnimValue<float>.SmoothStep(time / HaulSeconds);
            body.MoveTo(Vector3.Lerp(from, home, aligned) with { Y = float.Lerp(from.Y, home.Y, risen) });
            body.TurnTo(Quaternion.Slerp(turn, Quaternion.Identity, aligned));
        });
    }
}
