/*
 * Sets thirteen dolls in two rows, seven on a shelf behind and six on the floor before it, and
 * takes colour, pose and face for each from three tables by its index. Light makes the sun, camera
 * and floor, and other scenes call it to stand on the same ground.
 */
using KZ.Content;
using Voriz;
using static Voriz.FaceShape;

namespace KZ.Show;

/// <summary>All crews in two rows, from the front.</summary>
public sealed class FigureRow : ShowScene
{
    /// <summary>
    /// One doll for each colour. HoursScene takes the first eight, so the list must not get shorter
    /// than that.
    /// </summary>
    internal static readonly string[] Crews =
        ["CC0B0A", "1455FD", "FFED3D", "0BB674", "7A11AF", "FE91BE", "33CBFF", "FF7308", "9FD629", "722E11", "F7FCFF", "232333", "999999"];

    /// <summary>
    /// Names must match the joints of FigureDoll, or Bend throws. About z, minus raises the left
    /// arm sideways and plus the right: 90 is level, 112 above the shoulder.
    /// </summary>
    static readonly (string, Vector3)[][] Poses =
    [
        [("leftForarm", new(-35, 0, 0)), ("rightForarm", new(-35, 0, 0))],
        [("leftArm", new(0, 0, -112)), ("rightArm", new(0, 0, 108)), ("head", new(-8, 0, 5))],
        [("leftArm", new(-85, -10, 0)), ("rightArm", new(-30, 0, 55)), ("rightForarm", new(-95, 0, 0)), ("waist", new(0, 18, 0))],
        [("leftArm", new(0, 0, -90)), ("leftForarm", new(0, 0, -45)), ("rightArm", new(0, 0, 90)), ("rightForarm", new(0, 0, 45))],
        [("rightArm", new(0, 0, 95)), ("rightForarm", new(0, 0, 40)), ("chest", new(0, 0, 6)), ("head", new(0, 0, 12))],
    ];

    static readonly FaceShape[][] Faces =
    [
        [], [Surprised, MouthSurprised], [Angry, MouthAngry], [Happy, MouthHappy], [MouthHappy], [EyesClosed],
        [EyesClosed, KnockedOut, MouthSurprised],
    ];

    public override string Name => "figures";
    public override string Shows => "cubs in all colours, each with a pose and a face of its own";

    public override void Build()
    {
        Light();
        for (var i = 0; i < Crews.Length; i++)
        {
            var doll = new FigureDoll($"Toy {i + 1}");
            ToyFigure.Dress(doll.Root);
            // Five poses against seven faces repeat as a pair only after 35 dolls, so all thirteen
            // differ: doll 5 has pose 0 again, but face 5.
            doll.Bend(Poses[i % Poses.Length]).Paint(Colour.FromHex(Crews[i])!.Value).Look(Faces[i % Faces.Length]);
            // The back row stands at 1.3, the top of the shelf. The front row runs from -3.25 to
            // 3.25, half a step off, so it looks through the gaps.
            doll.Root.Transform.Position = i < 7 ? new((i - 3) * 1.3f, 1.3f, 2) : new((i - 9.5f) * 1.3f, 0, 0);
            // Reads the position just set: at x 3.9 the yaw is 195.6, which turns the doll inwards
            // to the camera.
            doll.Root.Transform.LocalEulerAngles = new Vector3(0, 180 + doll.Root.Transform.Position.X * 4, 0);
        }
        var shelf = new GameObject("Shelf").Add<MeshRenderer>();
        shelf.Mesh = MeshKit.Box(10, 1.3f, 1.4f, 0.08f);
        shelf.Transform.Position = new Vector3(0, 0.65f, 2);
        shelf.SharedMaterial = Material.Lit(new Colour(0.72f, 0.64f, 0.55f), "Shelf");
    }

    internal static void Light()
    {
        Sun(new Colour(1, 0.95f, 0.86f));
        Look(new Vector3(0, 2.4f, -8.6f), new Vector3(0, 1.1f, 0), 30);

        var floor = new GameObject("Floor").Add<MeshRenderer>();
        floor.Mesh = MeshKit.Box(12, 0.5f, 7, 0.08f);
        // Half of its thickness of 0.5 lies below, which puts the top at height 0, where the
        // figures stand.
        floor.Transform.Position = new Vector3(0, -0.25f, 1.5f);
        floor.SharedMaterial = Material.Lit(new Colour(0.62f, 0.74f, 0.56f), "Floor");
    }
}
