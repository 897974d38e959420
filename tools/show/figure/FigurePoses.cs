using KZ.Content;

namespace KZ.Show;

/// <summary>One toy from all sides, bent as far as a brawl bends it.</summary>
public sealed class FigurePoses : ShowScene
{
    static readonly (float Turn, float Lift, (string, Vector3)[] Bend)[] Poses =
    [
        (250, 0, [("leftArm", new(0, 0, -12)), ("rightArm", new(0, 0, 12))]),
        (20, 0, [("leftArm", new(0, 0, -25)), ("rightArm", new(0, 0, 25)), ("leftForarm", new(-30, 0, 0)), ("rightForarm", new(-30, 0, 0))]),
        // Sitting, with the legs straight out.
        (215, -0.45f, [("leftThigh", new(-88, 0, -14)), ("rightThigh", new(-88, 0, 14)), ("leftArm", new(25, 0, -25)), ("rightArm", new(25, 0, 25)), ("head", new(10, 0, 8))]),
        // Hanging from a ledge.
        (160, 0.25f, [("leftArm", new(0, 0, -172)), ("rightArm", new(0, 0, 172)), ("head", new(-25, 20, 0)), ("leftThigh", new(10, 0, -6)), ("rightThigh", new(-20, 0, 6)), ("rightLeg", new(35, 0, 0))]),
        // A punch.
        (235, 0, [("rightArm", new(-90, 0, 10)), ("leftArm", new(-45, 0, -20)), ("leftForarm", new(-120, 0, 0)), ("waist", new(0, -22, 0)), ("head", new(0, 15, 0)), ("leftThigh", new(-35, 0, 0)), ("leftLeg", new(35, 0, 0)), ("rightThigh", new(25, 0, 0))]),
        // Squatting with elbows and knees bent all the way.
        (200, -0.22f, [("leftThigh", new(-95, 0, -18)), ("rightThigh", new(-95, 0, 18)), ("leftLeg", new(115, 0, 0)), ("rightLeg", new(115, 0, 0)), ("leftArm", new(-30, 0, -25)), ("rightArm", new(-30, 0, 25)), ("leftForarm", new(-140, 0, 0)), ("rightForarm", new(-140, 0, 0))]),
        // Bent backwards.
        (265, 0, [("waist", new(-28, 0, 0)), ("chest", new(-28, 0, 0)), ("head", new(-35, 0, 0)), ("leftArm", new(-150, 0, -20)), ("rightArm", new(-150, 0, 20))]),
    ];

    public override string Name => "figure-poses";
    public override string Shows => "one toy from all sides: sitting, hanging, punching, squatting";

    public override void Build()
    {
        FigureRow.Light();
        for (var i = 0; i < Poses.Length; i++)
        {
            var doll = new FigureDoll($"Pose {i + 1}");
            ToyFigure.Dress(doll.Root);
            doll.Bend(Poses[i].Bend).Paint(new Colour(0.98f, 0.45f, 0.13f));
            doll.Root.Transform.Position = new Vector3((i - 3) * 1.02f, Poses[i].Lift, 0);
            doll.Root.Transform.LocalEulerAngles = new Vector3(0, Poses[i].Turn, 0);
        }
    }
}
