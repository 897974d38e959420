/*
 * Builds the tank's small inhabitants from bare objects and checks how they move: kelp, a
 * jellyfish, a meat pool and an anemone. Each test first makes the children, body, mesh or zone
 * that the component works on, then adds it, lets time pass and reads the bones, blend weights or
 * scale.
 */
namespace Tests.content.aquarium;

public sealed class TankLifeTests : EngineTest
{
    [Fact]
    public void Kelp_finds_its_bones_by_the_digits_of_their_names_and_keeps_the_first_one_still()
    {
        var kelp = new GameObject("Kelp");
        // Shuffled on purpose: kelp_00 is the first bone and stays still, "leaf" has no digits,
        // and kelp_07 comes after a gap in the numbers. Only 01 and 02 may turn, listed below in
        // the order of this array.
        var children = Array.ConvertAll(["kelp_02", "leaf", "kelp_00", "kelp_01", "kelp_07"], name =>
            new GameObject(name, kelp.Transform).Transform);
        kelp.Add<KelpWiggle>();
        Frames(20);
        Assert.Equal(["kelp_02", "kelp_01"], children.Where(static bone => bone.LocalRotation != Quaternion.Identity).Select(static bone =>
            bone.Name));
    }

    [Theory]
    [InlineData(0, -40, -39)]
    [InlineData(1, -30, 70)]
    public void A_jellyfish_beats_only_while_it_swims(float speed, float least, float most)
    {
        var body = new GameObject("Jellyfish").Add<Body>(static made => made.UsesGravity = false);
        var arms = Enumerable.Range(0, 5).Select(i => new GameObject($"tentacle_{i}", body.Transform).Transform).ToList();
        body.GameObject.Add<JellyfishWiggle>();
        body.Velocity = Vector3.UnitX * speed;
        Seconds(2.6);
        // The angle is taken as a signed turn from 0, so 320 counts as -40. At rest even the
        // highest arm stays near -40.
        Assert.InRange(arms.Max(static arm => Maths.AngleBetween(0, arm.LocalEulerAngles.X)), least - 0.1f, most);
    }

    [Fact]
    public void A_meat_pool_goes_round_all_its_shapes_but_the_last()
    {
        var mesh = new Mesh { BlendShapes = [.. Enumerable.Repeat(new BlendShape("Heave", [], []), 4)] };
        var skin = new GameObject("Pool").Add<SkinnedRenderer>(made => made.Mesh = mesh);
        skin.GameObject.Add<MeatPool>(pool =>
        {
            pool.thisMesh = mesh;
            pool.thisRenderer = skin;
            pool.blendSpeed = 100;
        });
        // Each element waits a second and then gives the index of the strongest shape. Of the
        // indices 0 to 3, the last must not come up before the round starts again.
        Assert.Equal([0, 1, 2, 0, 1], Enumerable.Range(0, 5).Select(_ =>
        {
            Seconds(1);
            return Enumerable.Range(0, 4).MaxBy(skin.GetBlend);
        }));
    }

    [Theory]
    [InlineData("Tentacle", 1.5f)]
    [InlineData("Fish", 1)]
    public void An_anemone_swells_to_its_full_size_only_for_bruisers_and_tentacles(string visitor, float size)
    {
        var anemone = new GameObject("Anemone").Add<SphereCollider>(static zone => zone.Trigger = true).GameObject;
        anemone.Add<Aquarium_ScaleWhenNear>(made =>
        {
            made.thisTransform = anemone.Transform;
            made.scaleSpeed = 2500;
            made.startScale = 1;
            made.endScale = 1.5f;
        });
        // Both visitors have the same collider and body and appear at the anemone's place, so only
        // the name tells them apart.
        new GameObject(visitor).Add<SphereCollider>().GameObject.Add<Body>().UsesGravity = false;
        Seconds(2);
        Assert.Equal(size, anemone.Transform.LocalScale.X, 0.04f);
    }
}
