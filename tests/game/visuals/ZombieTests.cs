/*
 * Cuts bruisers into ten chunks, through a dying zombie or by calling KZDesmembrar directly, and
 * checks the number, place and size of the pieces. Chunks are kept in KZTrozo's static lists and
 * counters, so later cuts in a test depend on the earlier ones. Looks picks the shadow-casting
 * renderers of the chunks for the checks of materials, scale and triangles.
 */
using Costumes;
using KZ.Zombis;
using Tests.game.character;
using Voriz;
using Wire;

namespace Tests.game.visuals;

public sealed class ZombieTests : BruiserTest
{
    [Fact]
    public void A_zombie_is_never_knocked_out_and_its_chunks_outlast_it_and_are_used_again()
    {
        var figure = Player.Instantiate()!;
        var actor = figure.Get<Actor>()!;
        (actor.ControlledBy, actor.IsAI) = (Actor.ControlledTypes.AI, true);
        NetworkServer.Spawn(figure);
        var zombie = figure.Add<KZZombiPrueba>();
        Seconds(4.5);
        actor.statusHandeler.healthDamage = 50;
        Seconds(1);
        // Damage of 50 empties half of the bar and leaves the zombie standing.
        Assert.Equal((false, 0.5f), (actor.IsLimp, MathF.Round(((RectArea)zombie.Barra!.GetChild(0)).AnchorMax.X, 1)));

        actor.statusHandeler.healthDamage = 1000;
        // Stops at the step in which the zombie dies, so that the chunks are looked at fresh.
        // After 250 steps it gives up and the checks below fail.
        for (var i = 0; i < 250 && !zombie.Muerto; i++) Steps(1);
        Assert.Equal(KZDesmembrar.Nombres.Select(static name => "KZ Trozo " + name).Order(), KZTrozo.Todos.Select(static one => one.Name).Order());
        Assert.Equal(90, KZRelleno.Sistema!.Count);
        Assert.DoesNotContain(figure.GetAllInChildren<Collider>(), static collider => collider.Enabled);

        Seconds(2);
        Assert.True(figure == null && Find.All<Transform>().TrueForAll(static thing => thing.Name != "KZ Ancla zombi"));
        Assert.All(KZTrozo.Todos, static chunk => Assert.InRange(chunk.Transform.Position.Y, -0.1f, 1));
        // The figure is gone by now, so this shows that the chunks' materials did not go with it.
        Assert.All(Looks().SelectMany(static look => look.SharedMaterials), static material => Assert.True(material != null));
        Seconds(4.6);
        Assert.Equal(0, KZTrozo.Activos);
        KZDesmembrar.Desmembrar(Bruiser(settles: 0.1), 4);
        // Ten created and ten reused means that the second cut made no new chunk.
        Assert.Equal((10, 10, 10), (KZTrozo.Activos, KZTrozo.Creados, KZTrozo.Reutilizados));
        // A reused chunk must be back at full size.
        Assert.All(Looks(), static look => Assert.Equal(Vector3.One, look.Transform.LocalScale));
    }

    [Fact]
    public void The_seventh_cut_within_a_chunks_life_still_gives_ten_and_destroyed_chunks_make_room()
    {
        for (var cut = 0; cut < 7; cut++) KZDesmembrar.Desmembrar(Bruiser(new(cut * 4, 0, 0), settles: 0.1), 4);
        // Seven cuts ask for 70 chunks but only 60 are made, so the last cut takes over ten older
        // ones. It happens at x = 6 * 4 = 24, and the cuts lie 4 apart, so a tolerance of 1 counts
        // only its own pieces.
        Assert.Equal((60, 10), (KZTrozo.Creados, KZTrozo.Todos.Count(static chunk => Math.Abs(chunk.Transform.Position.X - 24) < 1)));

        // Destroys all but ten. The next cut adds ten, which makes 20.
        foreach (var chunk in KZTrozo.Todos.Skip(10)) chunk.GameObject.Destroy();
        KZDesmembrar.Desmembrar(Bruiser(settles: 0.1), 4);
        Assert.Equal(20, KZTrozo.Activos);
    }

    [Fact]
    public void Every_triangle_of_skin_and_cloth_stays_with_its_own_limb_and_a_fallen_hat_with_none()
    {
        var actor = Bruiser(settles: 0.1);
        var costume = actor.CostumeCompRef!;
        var king = CostumePool.I!.m_CostumePresetDatabase!.GetCostumeByPresetName("KING")!;
        costumes.DressingTests.Grow(king);
        costume.GrowsMeshes = true;
        costume.SetCostumeSeq(king);
        Seconds(1);
        // The push knocks the hat off, and the teleport then takes it well away from the body
        // before the cut.
        costume.Hat!.Get<Body>()!.Velocity = new Vector3(0, 0, 40);
        Seconds(0.1);
        costume.Hat.Get<Body>()!.Teleport(new Vector3(10, 1, 0), Quaternion.Identity);
        Seconds(1);
        // Counts the triangles before the cut, without the renderers that have the hat among their
        // bones.
        var worn = actor.GetAllInChildren<SkinnedRenderer>().Where(look => !look.Bones.Contains(costume.Hat.Transform))
            .Sum(static look => look.Mesh!.TriangleCount);

        KZDesmembrar.Desmembrar(actor, 4);
        // Equal sums show that no triangle was lost, doubled or taken from the hat.
        Assert.Equal((worn, worn), (KZDesmembrar.UltimosTriangulos, Looks().Sum(static look => look.Mesh!.TriangleCount)));
        // Length is the diagonal of the box. A triangle given to the wrong limb would stretch the
        // box past its limit, which is wider for head and torso.
        Assert.All(KZTrozo.Todos, static chunk =>
            Assert.InRange(chunk.Get<BoxCollider>()!.Size.Length(), 0.2f, chunk.Name is "KZ Trozo Cabeza" or "KZ Trozo Torso" ? 1.5f : 0.6f));
    }

    /// <summary>The outsides of all pieces that fly.</summary>
    static IEnumerable<MeshRenderer> Looks() =>
        KZTrozo.Todos.SelectMany(static chunk => chunk.GetAllInChildren<MeshRenderer>()).Where(static look => look.CastsShadows);
}
