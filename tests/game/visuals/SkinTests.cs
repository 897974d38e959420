/*
 * Dresses bruisers in special skins by setting their primary colour and checks which materials and
 * bones appear. Seen lists the materials that are being drawn and Bones the placement of the
 * skeleton's parts. The tests take such a list before a change and compare it with one taken
 * afterwards.
 */
using Costumes;
using KZ.Data;
using KZ.Visual;
using Tests.game.character;
using Voriz;
using static KZ.Visual.KZMaterialesEspeciales;

namespace Tests.game.visuals;

public sealed class SkinTests : BruiserTest
{
    static readonly Colour Red = new(1, 0, 0);

    [Theory]
    [InlineData(12, "KZ Oro")]
    [InlineData(13, "KZ Diamante")]
    [InlineData(14, "KZ Galaxia")]
    [InlineData(15, "KZ Slime")]
    [InlineData(16, "KZ Dibujo")]
    [InlineData(17, "KZ Metalico")]
    [InlineData(18, "KZ Hueso esqueleto")]
    public void A_skin_goes_on_outlasts_a_change_of_costume_and_comes_off_without_a_trace(int colour, string material)
    {
        var actor = Bruiser(settles: 0.1);
        actor.primaryColor = Red;
        // The list is compared at the end in full, so the same materials must come back in the
        // same order.
        var plain = Seen(actor);

        actor.primaryColor = ColorCacheHandler.GetColourAtIndex(colour).PlayerColour;
        AssertCovered();
        actor.CostumeCompRef!.SetCostumeSeq(CostumePool.I!.m_CostumePresetDatabase!.GetCostumeByPresetName("KING")!);
        AssertCovered();
        // An empty entry takes the costume off again, or the final list could not equal the plain
        // one.
        actor.CostumeCompRef.SetCostumeSeq(new CostumeSaveEntry());

        // Fetched while the skin is still on, since Seen no longer finds it afterwards. The
        // material must outlive its bruiser, and the return to red must not have tinted it.
        var shared = Seen(actor).First(one => one.Name == material);
        actor.primaryColor = Red;
        Assert.Equal(plain, Seen(actor));
        actor.GameObject.Destroy();
        Assert.True(shared != null && shared.Colour != Red);

        void AssertCovered()
        {
            Assert.Contains(Seen(actor), one => one.Name == material);
            Assert.DoesNotContain(Seen(actor), static one => one.Name.Contains("Primary"));
        }
    }

    [Fact]
    public void The_computer_is_only_tinted()
    {
        var bot = Bruiser(settles: 0.1);
        bot.IsAI = true;
        bot.primaryColor = OroPiel;
        // The body takes the colour of the gold skin, but no component for special materials is
        // added.
        Assert.Equal((OroPiel, null), (bot.CostumeCompRef!.Body!.SharedMaterial!.Colour, bot.Get<KZMaterialesEspeciales>()));
    }

    [Theory]
    [InlineData(15)]
    [InlineData(18)]
    public void Bones_hide_with_their_bruiser_and_stay_away_when_the_skin_went_meanwhile(int colour)
    {
        var actor = Bruiser(settles: 0.1);
        var plain = Seen(actor).Count;
        actor.primaryColor = ColorCacheHandler.GetColourAtIndex(colour).PlayerColour;
        var boned = Seen(actor).Count;
        Assert.Equal(0, CountAfterDrawing(false));
        actor.CostumeCompRef!.SetCostumeSeq(new CostumeSaveEntry());
        // The tuple is evaluated from left to right, so the bruiser is hidden, shown and hidden
        // again. The costume change made while hidden must neither reveal the skin nor lose it.
        Assert.Equal((0, boned, 0), (CountAfterDrawing(false), CountAfterDrawing(true), CountAfterDrawing(false)));
        // The skin goes while nothing is drawn, so drawing again must bring back the plain count
        // without bones.
        actor.primaryColor = Red;
        Assert.Equal(plain, CountAfterDrawing(true));

        int CountAfterDrawing(bool drawn)
        {
            actor.DrawBruiser = drawn;
            Frames(1);
            return Seen(actor).Count;
        }
    }

    [Fact]
    public void The_fifteen_bones_reach_their_joints_and_are_the_same_from_any_pose()
    {
        var actor = Bruiser();
        actor.primaryColor = EsqueletoPiel;
        var standing = Bones(actor);
        Assert.Equal(15, standing.Count);
        foreach (var (part, next) in new[] { (BodyEnum.LeftArm, BodyEnum.LeftForarm), (BodyEnum.RightLeg, BodyEnum.RightFoot) })
        {
            var bone = actor.bodyHandeler.EnumToBodyPart(part).PartTransform.GetAllInChildren<Renderer>().Single(static one => one.Name == "Malla");
            var joint = actor.bodyHandeler.EnumToBodyPart(next).PartTransform.Get<Joint>()!;
            // The centre of the bounds lies halfway along the bone, so doubling it and taking off
            // the origin gives the far end: origin 0 and centre 0.15 give 0.3.
            Assert.InRange(Vector3.Distance(2 * bone.Bounds.Centre - bone.Transform.Position, joint.Transform.PointToWorld(joint.Anchor)), 0, 0.02f);
        }

        // The knockout changes the pose before the bones are adjusted again.
        actor.statusHandeler.AddDamage(InteractableObject.Damage.Knockout, 1000, null);
        Seconds(1.5);
        KZEsqueletoAjustes.De("Mano_Izq").desplazamientoCm.X = 2;
        KZEsqueletoAjustes.Actual!.NotificarCambio();
        Frames(1);
        // Except compares name, position, rotation and scale exactly. Moving the left hand's entry
        // moves the right hand too, and the other thirteen bones must not differ at all.
        Assert.Equal(["KZ Hueso Mano_Der", "KZ Hueso Mano_Izq"], Bones(actor).Except(standing).Select(static bone => bone.Name).Order());
    }

    /// <summary>
    /// Counts material slots, not renderers: one with two materials gives two entries, and shared
    /// materials repeat.
    /// </summary>
    static List<Material> Seen(Actor actor) =>
    [
        .. actor.GetAllInChildren<Renderer>().Where(static renderer => renderer is { Enabled: true, ForcedOff: false })
            .SelectMany(static renderer => renderer.SharedMaterials),
    ];

    /// <summary>
    /// Local values leave out where the body stands and how its limbs are turned.
    /// </summary>
    static List<(string Name, Vector3, Quaternion, Vector3)> Bones(Actor actor) =>
    [
        .. actor.GetAllInChildren<Transform>().Where(static bone => bone.Name.StartsWith("KZ Hueso "))
            .Select(static bone => (bone.Name, bone.LocalPosition, bone.LocalRotation, bone.LocalScale)),
    ];
}
