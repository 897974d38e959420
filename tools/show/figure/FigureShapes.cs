/*
 * Lays twelve meshes out in two rows of six on the ground of FigureRow.Light. The outlines and
 * paths come first, then a table pairs each mesh with a height and angles, and the loop turns each
 * entry into an object with a material of its own.
 */
namespace KZ.Show;

/// <summary>Everything that the mesh kit makes, on one table.</summary>
public sealed class FigureShapes : ShowScene
{
    public override string Name => "shapes";
    public override string Shows => "boxes, balls, lathed, extruded and swept things from the mesh kit";

    public override void Build()
    {
        FigureRow.Light();
        // An open path for the tube; Smooth rounds it before the tube is drawn along it.
        Vector3[] wave = [new(-0.5f, 0, 0), new(-0.2f, 0.5f, 0.15f), new(0.2f, 0.1f, -0.15f), new(0.5f, 0.6f, 0)];
        // Four corners without the first one repeated, since closed: true joins the last to it.
        Vector3[] frame = [new(-0.45f, 0.1f, 0), new(0.45f, 0.1f, 0), new(0.45f, 1, 0), new(-0.45f, 1, 0)];
        // Radius and height, from the axis up the outside to the lip at 0.9, then down the inside
        // and back to the axis at 0.7. Both ends lie on the axis, which leaves no hole.
        Vector2[] vase = [new(0, 0), new(0.2f, 0), new(0.32f, 0.25f), new(0.28f, 0.5f), new(0.14f, 0.72f),
            new(0.2f, 0.9f), new(0.15f, 0.9f), new(0.08f, 0.72f), new(0, 0.7f)];
        Vector2[] arrow = [new(-0.5f, -0.15f), new(0, -0.15f), new(0, -0.4f), new(0.5f, 0), new(0, 0.4f), new(0, 0.15f), new(-0.5f, 0.15f)];
        // The parts stack by their centres: the foot ends at 0.1, where the pole starts, and the
        // pole's top at 1.1 reaches into the shade, which starts at 1.05.
        var lamp = MeshKit.Merge("Lamp",
            new MeshPart(MeshKit.Cylinder(0.2f, 0.1f, 0.04f), new(0, 0.05f, 0), new Colour(0.3f, 0.33f, 0.4f)),
            new MeshPart(MeshKit.Cylinder(0.04f, 1), new(0, 0.6f, 0), new Colour(0.3f, 0.33f, 0.4f)),
            new MeshPart(MeshKit.Cone(0.3f, 0.12f, 0.3f, 0.03f), new(0, 1.2f, 0), new Colour(0.98f, 0.8f, 0.35f)));

        (Mesh Mesh, float Height, Vector3 Angles)[] things =
        [
            (MeshKit.Box(0.8f, 0.8f, 0.8f, 0.08f), 0.4f, new(0, 30, 0)),
            (MeshKit.Cylinder(0.4f, 0.8f, 0.06f), 0.4f, default),
            (MeshKit.Capsule(0.25f, 1), 0.5f, default),
            (MeshKit.Ring(0.35f, 0.13f), 0.13f, default),
            (MeshKit.Cone(0.4f, 0, 0.9f, 0.05f), 0.45f, default),
            (MeshKit.Lathe(vase, 32), 0, default),
            (MeshKit.Extrude(Outline.Rounded(Outline.Star(5, 0.55f, 0.28f), 0.08f), 0.25f, 0.05f), 0.5f, new(0, 20, 0)),
            (MeshKit.Extrude(Outline.Rounded(arrow, 0.05f), 0.2f, 0.04f), 0.5f, new(0, -25, 0)),
            (MeshKit.Tube(MeshKit.Smooth(wave), 0.09f), 0.1f, default),
            (MeshKit.Sweep(frame, Outline.Rectangle(0.12f, 0.2f), closed: true), 0, new(0, 25, 0)),
            (lamp, 0, default),
            (MeshKit.Sphere(0.4f), 0.4f, default),
        ];
        for (var i = 0; i < things.Length; i++)
        {
            var thing = new GameObject(things[i].Mesh.Name).Add<MeshRenderer>();
            thing.Mesh = things[i].Mesh;
            // The lamp's parts bring their own colours, so its material stays white. The others
            // step through the hues by twelfths, a number that goes with the length of the table.
            thing.SharedMaterial = Material.Lit(things[i].Mesh == lamp ? Colour.White : Colour.FromHsv(i / 12f, 0.55f, 0.92f));
            thing.ShadesGround = true;
            // i / 6 is a whole-number division: things 0 to 5 stand at z 1.2, things 6 to 11
            // nearer to the camera at -0.5. Height lifts a mesh that is centred on its origin onto
            // the ground.
            thing.Transform.Position = new Vector3((i % 6 - 2.5f) * 1.2f, things[i].Height, i / 6 * -1.7f + 1.2f);
            thing.Transform.LocalEulerAngles = things[i].Angles;
        }
    }
}
