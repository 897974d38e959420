namespace KZ.Content;

/// <summary>
/// The word mark: "Kerfuffle" in a wobbly bow over a big "Zoo" with eyes, 9 m wide and 5 m tall, seen along z. The Zoo stands on the
/// origin.
/// </summary>
/// <param name="Letters">The letters in reading order; each stands on its own origin.</param>
/// <param name="Eyes">The eye in each o. Scaled flat it is shut, and its child "Bead" turns to where it looks.</param>
public sealed record WordMark(Transform Root, Transform[] Letters, Transform[] Eyes)
{
    /// <summary>The circle on which "Kerfuffle" stands: its radius, and the height of its top.</summary>
    public const float BowRadius = 7.6f, BowTop = 2.95f;

    const string First = "Kerfuffle";
    const float FirstSize = 1.05f, ZooSize = 1.46f;

    static readonly Colour Rim = new(0.2f, 0.1f, 0.29f), Sun = new(0.95f, 0.76f, 0.14f), Orange = new(0.93f, 0.47f, 0.08f);

    public static WordMark Build(Transform? parent = null)
    {
        var root = new GameObject("Word mark", parent).Transform;
        var vinyl = Material.Make("KerfuffleZoo/Surface/VinylOrMetal")!;
        Transform[] letters = [.. Bow(root, vinyl), .. Zoo(root, vinyl)];
        return new WordMark(root, letters, [Eye(letters[^2], vinyl), Eye(letters[^1], vinyl)]);
    }

    static IEnumerable<Transform> Bow(Transform root, Material vinyl)
    {
        float[] leans = [-5, 2, -2, 2, -2, 3, -1, 1, 3], gaps = [0.02f, 0.1f, 0.06f, -0.07f, 0.11f, -0.07f, 0.13f, 0.01f, 0];
        Colour[] colours =
            [new(0.92f, 0.2f, 0.2f), new(0.96f, 0.56f, 0.1f), new(0.3f, 0.68f, 0.16f), new(0.1f, 0.62f, 0.92f), new(0.93f, 0.34f, 0.62f)];
        var along = -(First.Sum(VinylLetters.Width) + gaps.Sum()) / 2;
        for (var i = 0; i < First.Length; i++)
        {
            var width = VinylLetters.Width(First[i]);
            var angle = (along + width / 2) * FirstSize / (BowRadius + 0.4f);
            along += width + gaps[i];
            var colour = colours[i % colours.Length];
            var mesh = VinylLetters.Mould(First[i], colour, Colour.Lerp(colour, Colour.White, 0.13f), Rim);
            var foot = new Vector3(MathF.Sin(angle) * BowRadius, BowTop + (MathF.Cos(angle) - 1) * BowRadius + 0.06f, i % 2 * -0.05f);
            yield return Place(root, mesh, vinyl, foot, leans[i] - angle * Maths.ToDegrees * 0.9f, FirstSize);
        }
    }

    static Transform[] Zoo(Transform root, Material vinyl)
    {
        var o = VinylLetters.Mould('o', Orange, Sun, Rim);
        return
        [
            Place(root, VinylLetters.Mould('Z', Orange, Sun, Rim), vinyl, new(-1.8f, 0.12f, -0.5f), 4, ZooSize),
            Place(root, o, vinyl, new(0, 0.12f, -0.55f), -2, ZooSize),
            Place(root, o, vinyl, new(1.86f, 0.12f, -0.5f), 1, ZooSize * 0.96f),
        ];
    }

    static Transform Eye(Transform o, Material vinyl)
    {
        var middle = new Vector3(0, VinylLetters.MiddleOfO, 0);
        Place(o, new ToySet().Egg(default, new(0.36f, 0.38f, 0.1f), Orange).Join("Lid"), vinyl, middle, 0, 1);
        var eye = Place(o, new ToySet().Egg(default, new(0.35f, 0.37f, 0.27f), new(0.93f, 0.92f, 0.9f), sides: 28).Join("Eye"), vinyl,
            middle, 0, 1);
        var bead = new ToySet()
            .Egg(new(0, 0, -0.24f), new(0.17f, 0.185f, 0.11f), new(0.07f, 0.05f, 0.1f), sides: 20)
            .Egg(new(-0.045f, 0.075f, -0.325f), new(0.05f, 0.05f, 0.025f), Colour.White, sides: 10);
        Place(eye, bead.Join("Bead"), vinyl, default, 0, 1);
        return eye;
    }

    static Transform Place(Transform parent, Mesh mesh, Material vinyl, Vector3 at, float lean, float size)
    {
        var piece = new GameObject(mesh.Name, parent);
        piece.Transform.LocalPosition = at;
        piece.Transform.LocalEulerAngles = new(0, 0, lean);
        piece.Transform.LocalScale = new(size);
        // Shadows of its own would only speckle the mark.
        piece.Add<MeshRenderer>(renderer =>
        {
            renderer.Mesh = mesh;
            renderer.SharedMaterial = vinyl;
            renderer.ReceivesShadows = false;
        });
        return piece.Transform;
    }
}
