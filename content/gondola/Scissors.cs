using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>A pair of scissors on a string. It comes down beside a chain, snips twice in the air, and then cuts the yarn.</summary>
sealed class Scissors
{
    /// <summary>The seconds from the scissors' arrival to the cut.</summary>
    public const float Lead = 3.2f;

    /// <summary>The link that the scissors cut, counted from the top: the highest that is in the picture.</summary>
    public const int CutAt = 2;

    const float Away = 16, Gape = 26, Blade = 2.1f;

    static readonly Vector3 Parked = new(0, 90, 0);

    /// <summary>The times at which the blades meet.</summary>
    static readonly float[] Snips = [1.5f, 2.1f, Lead];

    Chain.Link? link;
    Transform[] halves = [];
    float age;
    int snips;

    public static Scissors Hang(Stage stage)
    {
        var scissors = new Scissors();
        stage.VisualOnly(() =>
        {
            var pair = stage.Group("Scissors", Parked).Animated((place, _) => scissors.Act(place));
            pair.Rod("String", default, new(0, 40, 0), 0.03f, Stuff.Yarn.Dyed(White)).Shadowless();
            pair.Ball("Screw", default, 0.14f, Stuff.Steel.Dyed(Ochre));
            scissors.halves = pair.Mirror(side =>
            {
                var half = pair.Group("Half");
                var shape = half.Group("Shape", new(0, 0, side * 0.035f), new(side > 0 ? 0 : 180, 0, 0)).Merged();
                shape.Extrusion("Blade", default, [new(-0.7f, -0.3f), new(0, -0.08f), new(Blade, -0.03f), new(1.4f, 0.2f), new(0, 0.24f),
                    new(-0.75f, -0.12f)], 0.07f, Stuff.Steel.Dyed(Navy.Toned(1.35f)));
                shape.Shape("Bow", new(-1.1f, -0.45f, 0), static () => MeshKit.Ring(0.38f, 0.12f, 20), Stuff.Plastic.Dangerous())
                    .Turned(90, 0, 0);
                return half.Transform;
            });
        });
        return scissors;
    }

    /// <summary>Cuts a chain. Call it in play.</summary>
    public static void Cut(Chain chain)
    {
        if (Stage.HasAuthority) chain.Links[CutAt].Body.Get<RandomBreak>()!.Break(1);
    }

    /// <summary>Warns of the cut by showing the scissors. Call it in play. A chain that has broken already is cut without them.</summary>
    public void ComeFor(Chain chain)
    {
        link = chain.IsWhole ? chain.Links[CutAt] : null;
        age = 0;
        snips = 0;
    }

    void Act(Transform place)
    {
        if (link is null)
        {
            place.Position = Parked;
            return;
        }

        age += Clock.Delta;
        if (snips == Snips.Length)
        {
            place.Position += Vector3.UnitY * Math.Clamp(age - Lead - 0.4f, 0, 1) * Away * Clock.Delta;
            if (age > Lead + 5) link = null;
            return;
        }

        // The scissors come from over the basket, so that they are in full view.
        var yarn = Vector3.Transform(link.Top, link.Body.Transform.DrawnMatrix);
        var outwards = MathF.Abs(yarn.X) > 3.6f == yarn.X > 0 ? 1 : -1;
        var above = MathF.Pow(Math.Max(1 - age / 1.2f, 0), 3) * Away;
        var beside = Maths.Lerp(Blade + 0.4f, Blade / 2, (age - 2.4f) / 0.5f);
        place.SetPose(yarn + new Vector3(-outwards * beside, above, 0), Maths.FromEuler(0, outwards > 0 ? 0 : 180, MathF.Sin(age * 5) * 4));
        var sinceLast = age - (snips > 0 ? Snips[snips - 1] : 0);
        var open = Math.Clamp(Math.Min((Snips[snips] - age) / 0.1f, sinceLast / 0.3f), 0, 1) * Gape;
        (halves[0].LocalEulerAngles, halves[1].LocalEulerAngles) = (new Vector3(0, 0, -open), new Vector3(0, 0, open));
        if (age < Snips[snips]) return;
        snips++;
        MachineSounds.Play("shutter", place.Position, 0.5f, 0.75f);
    }
}
