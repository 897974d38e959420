/*
 * Checks the toy figure's skin: its materials and mesh limits, cloth cut from one of its regions,
 * copies with bones of their own, and the volume that it keeps in hard poses. The constructor
 * registers the catalogue, and Dressed builds a doll and hands out its head and body renderers.
 * Poses go in through Bend, frames run so that the bones follow, and MeshBaker turns a mesh and
 * its bones into plain positions to compare or measure.
 */
using KZ.Content;

namespace Tests.content;

public class FigureTests : EngineTest
{
    public FigureTests() => Catalogue.Register();

    /// <summary>
    /// Builds a new doll at each call. Both skins are found by the names of their objects, so a
    /// renamed one fails here, before any check.
    /// </summary>
    static (FigureDoll Doll, SkinnedRenderer Head, SkinnedRenderer Body) Dressed()
    {
        var doll = new FigureDoll("Toy");
        ToyFigure.Dress(doll.Root);
        return (doll, doll.Root.Transform.Find("actor_head_skinnedMesh")!.Get<SkinnedRenderer>()!,
            doll.Root.Transform.Find("actor_body_skinnedMesh")!.Get<SkinnedRenderer>()!);
    }

    [Fact]
    public void The_skin_has_what_colours_blinking_and_special_skins_look_for()
    {
        var (_, head, body) = Dressed();
        Assert.Contains("Primary", head.SharedMaterials[0].Name);
        Assert.Contains("Primary", body.SharedMaterials[0].Name);
        Assert.DoesNotContain("Primary", head.SharedMaterials[1].Name);
        Assert.True(head.Mesh!.BlendShapes.Length > 3);
        // Skinning pairs bones and bind poses by index, so the two lists must be equally long.
        Assert.Equal(head.Bones.Length, head.Mesh.BindPoses.Length);
        Assert.True(head.Mesh.TriangleCount + body.Mesh!.TriangleCount < 12000);
        // A second doll gets the same mesh object, so a change to it would show on both.
        Assert.Same(head.Mesh, Dressed().Head.Mesh);
    }

    [Fact]
    public void Cloth_cut_from_a_region_lies_on_the_skin_in_any_pose()
    {
        var (doll, _, body) = Dressed();
        doll.Bend(("leftForarm", new Vector3(-90, 0, 0)), ("leftArm", new Vector3(-60, 0, -40)), ("chest", new Vector3(0, 20, 0)));
        Frames(2);
        var bones = Array.ConvertAll(CubSkeleton.Find(doll.Root.Transform), static bone => bone.DrawnMatrix);
        Mesh skin = new(), sleeve = new();
        // Both bakes take the same bone matrices, so a vertex that cloth and skin share lands on
        // exactly the same position and needs no tolerance.
        MeshBaker.Bake(body.Mesh!, bones, [], Matrix4x4.Identity, skin);
        MeshBaker.Bake(CubSkin.Of(SkinRegion.LeftArm), bones, [], Matrix4x4.Identity, sleeve);
        Assert.Subset(skin.Positions.ToHashSet(), sleeve.Positions.ToHashSet());
        // An empty sleeve would be a subset too; the bounds prove that there is cloth and that it
        // follows the bent left arm.
        Assert.True(sleeve.Bounds.Max.Z > 0.25f && sleeve.Bounds.Max.X < 0.1f, $"the sleeve is no left arm that reaches ahead: {sleeve.Bounds}");
    }

    [Fact]
    public void A_copied_toy_bends_with_its_own_bones()
    {
        var (doll, _, _) = Dressed();
        var copy = doll.Root.Copy();
        var bones = copy.GetInChildren<SkinnedRenderer>()!.Bones;
        Frames(2);
        var before = Array.ConvertAll(bones, static bone => bone.WorldMatrix);
        doll.Bend(("leftForarm", new Vector3(-140, 0, 0)));
        Frames(2);
        // A bone that still belonged to the first doll would have another root, and would move
        // with it.
        Assert.All(bones, bone => Assert.Same(copy.Transform, bone.Root));
        Assert.Equal(before, Array.ConvertAll(bones, static bone => bone.WorldMatrix));
    }

    public static TheoryData<string, (string, Vector3)[]> Poses => new()
    {
        { "arms up", [("leftArm", new(0, 0, -150)), ("rightArm", new(0, 0, 150))] },
        { "elbows and knees bent", [("leftForarm", new(-110, 0, 0)), ("rightForarm", new(-110, 0, 0)), ("leftLeg", new(75, 0, 0)), ("rightLeg", new(75, 0, 0))] },
        { "sitting", [("leftThigh", new(-100, 0, 0)), ("rightThigh", new(-100, 0, 0))] },
        { "twisted", [("head", new(20, 50, 20)), ("leftArm", new(-90, 80, 0)), ("rightArm", new(60, -80, 0)), ("waist", new(20, 20, 0))] },
    };

    [Theory, MemberData(nameof(Poses))]
    public void The_skin_bends_without_collapsing(string name, (string, Vector3)[] pose)
    {
        var (doll, head, body) = Dressed();
        var standing = Volume(head, body);
        doll.Bend(pose);
        var bent = Volume(head, body);
        // With a standing volume of 0.070, a pose may leave between 0.0651 and 0.0749.
        Assert.True(bent > standing * 0.93f && bent < standing * 1.07f, $"{name}: {bent / standing:P0} of the volume is left");

        // Sums the signed volumes of the tetrahedra between the origin and each triangle. The
        // corners (1,0,0), (0,1,0) and (0,0,1) give 1/6; triangles that face the other way
        // subtract, so a closed surface yields what it encloses, wherever the origin lies. Only
        // the first submesh counts.
        static float Volume(params ReadOnlySpan<SkinnedRenderer> skins)
        {
            Frames(2);
            var volume = 0f;
            foreach (var skin in skins)
            {
                var baked = new Mesh();
                MeshBaker.Bake(skin.Mesh!, Array.ConvertAll(skin.Bones, static bone => bone.DrawnMatrix), [], Matrix4x4.Identity, baked);
                var corners = baked.SubMeshes[0];
                for (var i = 0; i < corners.Length; i += 3)
                    volume += Vector3.Dot(baked.Positions[corners[i]], Vector3.Cross(baked.Positions[corners[i + 1]], baked.Positions[corners[i + 2]])) / 6;
            }
            return volume;
        }
    }
}
