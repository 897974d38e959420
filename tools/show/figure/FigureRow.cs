using KZ.Content;

namespace KZ.Show;

/// <summary>Eight crews side by side, from the front.</summary>
public sealed class FigureRow : ShowScene
{
    internal static readonly string[] Crews = ["F5502C", "FFB81F", "A5D42A", "1FB66B", "1FC3DB", "3A6BF0", "9B4DF2", "F55CA8"];

    static readonly (string, Vector3)[][] Poses =
    [
        [("leftArm", new(0, 0, -20)), ("rightArm", new(0, 0, 20)), ("leftForarm", new(-20, 0, 0)), ("rightForarm", new(-20, 0, 0))],
        [("leftArm", new(0, 0, -165)), ("rightArm", new(0, 0, 160)), ("head", new(-12, 0, 5))],
        [("leftArm", new(-85, 20, 0)), ("leftForarm", new(-30, 0, 0)), ("rightArm", new(-40, 0, 30)), ("rightForarm", new(-110, 0, 0)), ("waist", new(0, 18, 0))],
        [("leftArm", new(0, 0, -35)), ("leftForarm", new(0, 0, 95)), ("rightArm", new(0, 0, 35)), ("rightForarm", new(0, 0, -95)), ("head", new(0, -15, -6))],
        [("leftArm", new(0, 0, -15)), ("rightArm", new(0, 0, 150)), ("rightForarm", new(0, 0, 25)), ("chest", new(0, 0, 6)), ("head", new(0, 0, 10))],
        [("leftArm", new(25, 0, -25)), ("rightArm", new(-60, 0, 10)), ("rightForarm", new(-50, 0, 0)), ("leftThigh", new(-40, 0, 0)), ("leftLeg", new(45, 0, 0))],
        [("leftArm", new(0, 0, -60)), ("rightArm", new(0, 0, 60)), ("leftThigh", new(0, 0, -12)), ("rightThigh", new(0, 0, 12)), ("waist", new(0, 0, -8)), ("head", new(8, 0, 12))],
        [("leftArm", new(-150, 0, -15)), ("leftForarm", new(-40, 0, 0)), ("rightArm", new(-150, 0, 15)), ("rightForarm", new(-40, 0, 0)), ("chest", new(-10, 0, 0))],
    ];

    /// <summary>The blend shape that each face shows; -1 for the plain one. The mouths follow four further on.</summary>
    static readonly int[] Faces = [-1, 0, 1, 1, 2, 1, -1, 2];

    public override string Name => "figures";
    public override string Shows => "eight crews in a row, each with a pose and a face of its own";

    public override void Build()
    {
        Light();
        for (var i = 0; i < Crews.Length; i++)
        {
            var doll = new FigureDoll($"Toy {i + 1}");
            ToyFigure.Dress(doll.Root);
            doll.Bend(Poses[i]).Paint(Colour.FromHex(Crews[i])!.Value);
            var head = doll.Root.Transform.Find("actor_head_skinnedMesh")!.Get<SkinnedRenderer>()!;
            head.SetBlend(Faces[i], 100);
            if (Faces[i] >= 0) head.SetBlend(Faces[i] + 4, 100);
            doll.Root.Transform.Position = new Vector3((i - 3.5f) * 0.92f, 0, i % 2 * 0.35f);
            doll.Root.Transform.LocalEulerAngles = new Vector3(0, 180 + (i - 3.5f) * 4, 0);
        }
    }

    internal static void Light()
    {
        Sun(new Colour(1, 0.95f, 0.86f));
        Look(new Vector3(0, 1.6f, -8.6f), new Vector3(0, 0.72f, 0), 30);

        var floor = new GameObject("Floor").Add<MeshRenderer>();
        floor.Mesh = MeshKit.Box(12, 0.5f, 7, 0.08f);
        floor.Transform.Position = new Vector3(0, -0.25f, 1.5f);
        floor.SharedMaterial = Material.Lit(new Colour(0.62f, 0.74f, 0.56f), "Floor");
    }
}
