/*
 * Builds six dolls in one row on the stage that FigureRow.Light sets up. Each goes through the
 * same steps: FigureDoll makes the standing rig, ToyFigure.Dress clothes it, and Bend and Paint
 * pose and colour it. Dress has to come before Paint, which colours just the skinned renderers it
 * finds under the root.
 */
using KZ.Content;

namespace KZ.Show;

/// <summary>Shows a figure from all sides, bent as far as a brawl bends it.</summary>
public sealed class FigurePoses : ShowScene
{
    /// <summary>
    /// Turn is the yaw of the whole doll, 180 facing the camera, and Lift its height. About x,
    /// minus swings a hanging limb forwards: -88 brings a thigh almost level, while 75 on a leg
    /// folds it back.
    /// </summary>
    internal static readonly (float Turn, float Lift, (string, Vector3)[] Bend)[] Poses =
    [
        (180, 0, []),
        (270, 0, [("leftForarm", new(-30, 0, 0)), ("rightForarm", new(-30, 0, 0))]),
        (10, 0, []),
        // Sitting, with the legs straight out.
        (205, -0.22f, [("leftThigh", new(-88, -20, 0)), ("rightThigh", new(-88, 20, 0)), ("head", new(10, 0, 8))]),
        // A punch.
        (235, 0, [("rightArm", new(-90, 10, 0)), ("leftForarm", new(-110, 0, 0)), ("waist", new(0, -20, 0)), ("leftThigh", new(-35, 0, 0)),
            ("leftLeg", new(35, 0, 0)), ("rightThigh", new(25, 0, 0))]),
        // Every joint at its stop.
        (245, 0.1f, [("waist", new(-18, 0, 0)), ("chest", new(-18, 0, 0)), ("head", new(-28, 0, 0)), ("leftArm", new(-150, 0, -20)),
            ("rightArm", new(-150, 0, 20)), ("leftThigh", new(-95, 0, 0)), ("leftLeg", new(75, 0, 0)), ("rightLeg", new(75, 0, 0))]),
    ];

    public override string Name => "figure-poses";
    public override string Shows => "one toy from all sides: standing, fading, sitting, punching, bent backwards";

    public override void Build()
    {
        FigureRow.Light();
        for (var i = 0; i < Poses.Length; i++)
        {
            var doll = new FigureDoll($"Pose {i + 1}");
            ToyFigure.Dress(doll.Root);
            doll.Bend(Poses[i].Bend).Paint(new Colour(0.98f, 0.45f, 0.13f));
            // The 2.5 centres six poses, from x -3.25 to 3.25; another pose needs another middle.
            doll.Root.Transform.Position = new Vector3((i - 2.5f) * 1.3f, Poses[i].Lift, 0);
            doll.Root.Transform.LocalEulerAngles = new Vector3(0, Poses[i].Turn, 0);
            if (i == 2) Fade(doll);
        }
    }

    static void Fade(FigureDoll doll)
    {
        foreach (var material in doll.Root.GetAllInChildren<SkinnedRenderer>(inactive: true).SelectMany(static skin => skin.Materials))
        {
            // Paint has run by now, so the colour read back is the doll's own, and just its alpha
            // changes.
            material.Shader = Shader.Find(ToyFigure.FlockFade)!;
            material.SetColour("_BaseColor", material.GetColour("_BaseColor").WithAlpha(0.5f));
        }
    }
}
