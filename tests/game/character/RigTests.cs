/*
 * Exercises the rig through whole bruisers: each test builds its scene with inherited helpers,
 * mostly lets simulated time pass with `Seconds` or `Frames`, and then reads bodies, colliders,
 * renderers or queued damage. Two tests skip the `Bruiser` helper and instantiate the template
 * themselves, to choose a parent or to set fields before activation. The last one builds its own
 * template from `Nested`, whose local `Chain` nests the colliders that the rig then has to find by
 * path.
 */
using Voriz;
using Wire;
using Damage = InteractableObject.Damage;

namespace Tests.game.character;

/// <summary>The rig as other subsystems use it: found on its template, pushed, parented, shown and put to rest.</summary>
public sealed class RigTests : BruiserTest
{
    [Fact]
    public void A_corpse_sleeps_and_a_resurrected_bruiser_stands_again()
    {
        var bruiser = Bruiser(settles: 0.5);
        bruiser.statusHandeler.Kill();
        // Every body of the rig has to come to rest in this time, as a single limb still awake
        // fails the check.
        Seconds(20);
        Assert.All(bruiser.bodyHandeler.GetAllRigidbodies(), static body => Assert.True(body.Asleep));
        // All bodies are asleep at this point, so resurrection also has to set them moving again
        // before the head can rise.
        bruiser.statusHandeler.Resurrect();
        Seconds(4);
        Assert.True(bruiser.bodyHandeler.Head.Position.Y > 0.9f);
    }

    [Fact]
    public void A_bruiser_below_a_parent_neither_grabs_nor_targets_itself()
    {
        // Below a parent the bruiser is not the root of its hierarchy; a part that took the
        // topmost transform for its owner would find the stand.
        var made = Player.Instantiate(parent: new GameObject("Stand").Transform)!;
        NetworkServer.Spawn(made);
        var bruiser = made.Get<Actor>()!;
        Assert.Equal(bruiser, bruiser.bodyHandeler.Head.PartInteractable!.actor);
        Hold(bruiser, "LeftGrab", "RightGrab");
        Seconds(2);
        Assert.True(bruiser.targetingHandeler.upperIntrest == null);
        Assert.True(bruiser.bodyHandeler.LeftHand.PartCollisionHandeler!.IsOwn(bruiser.bodyHandeler.RightHand.PartCollider!));
    }

    [Fact]
    public void The_damage_queue_names_kind_and_causer_and_overflow_still_hurts()
    {
        var status = Bruiser(settles: 0.1).statusHandeler;
        var crate = Crate(new(20, 0.3f, 0)).GameObject;
        (status._damageModifer, status.healthDamage) = (0.5f, 0);
        // The 33 calls start from an empty queue, and each adds 2 * 0.5 = 1. The queue takes 32
        // entries, so index 31 is the last, yet `healthDamage` counts all 33.
        status.ClearDamageTypes();
        for (var i = 0; i < 33; i++) status.AddDamage(Damage.DivingKick, 2, crate);
        Assert.Equal((32, 33, new(Damage.DivingKick, 1, crate)), (status.numOfDamageTypes, status.healthDamage, status.damageTypes[31]));
        Frames(1, 0.001);
        Assert.False(status.hasDamageTypes);
    }

    [Fact]
    public void A_dummy_is_a_puppet_with_inputs_whatever_its_control_type()
    {
        // Made inactive so that both fields are set before activation, the only step between
        // choosing AI and finding Animation.
        var made = Player.Instantiate(active: false)!;
        var dummy = made.Get<Actor>()!;
        (dummy._overrideDummyActor, dummy.ControlledBy) = (true, Actor.ControlledTypes.AI);
        made.SetActive(true);
        Assert.Equal(Actor.ControlledTypes.Animation, dummy.ControlledBy);
        Assert.IsType<ControlHandeler_Human>(dummy.controlHandeler);
    }

    [Fact]
    public void Toggling_renderers_swaps_skin_and_shapes_of_every_bruiser()
    {
        var rigs = new[] { Bruiser(settles: 0).bodyHandeler, Bruiser(new(3, 0, 0), settles: 0).bodyHandeler };
        // Gone before the toggle, so the static call must cope with a bruiser that has been
        // destroyed.
        Bruiser(new(6, 0, 0), settles: 0).GameObject.Destroy();
        BodyHandeler.ToggleRenderers();
        Assert.All(rigs, static rig => Assert.Equal((false, true), (rig.MeshBody.PartRenderer!.Enabled, rig.Chest.PartRenderer!.Enabled)));
    }

    [Fact]
    public void A_template_without_a_rig_component_is_found_by_its_nested_paths()
    {
        var bruiser = new Template("Nested", Nested).Instantiate()!.Get<Actor>()!;
        var rig = Assert.IsType<BodyHandeler_HumanoidMediumEctomorph>(bruiser.bodyHandeler);
        // A round trip for each value from Head to Spring: the name of the transform found must
        // lead back to the same value, which exposes a part bound to the wrong transform.
        for (var part = BodyEnum.Head; part <= BodyEnum.Spring; part++)
            Assert.Equal(part, BodyHandeler.BodyPartNameToEnum(rig.EnumToBodyPart(part).PartTransform.Name));
        Assert.True(Physics.Ignores(rig.Waist.PartCollider!, rig.LeftArm.PartCollider!));
        Assert.Equal(0.1f, rig.Hips.PartRigidbody!.Drag);
    }

    static GameObject Nested()
    {
        var root = new GameObject("Actor");
        var hips = Chain(new GameObject("colliders", root.Transform).Transform, "hips");
        Chain(hips, "spring", "ball");
        Chain(hips, "crotch");
        var waist = Chain(hips, "waist");
        Chain(waist, "stomach");
        var chest = Chain(waist, "chest");
        Chain(chest, "head");
        foreach (var side in (string[])["left", "right"])
        {
            Chain(chest, side + "Arm", side + "Forarm", side + "Hand");
            Chain(hips, side + "Thigh", side + "Leg", side + "Foot");
        }
        new GameObject("helper_camera_target", chest);
        new GameObject("helper_agent", new GameObject("helpers", root.Transform).Transform);
        var meshes = new GameObject("meshes", root.Transform).Transform;
        new GameObject("mesh_head", meshes);
        new GameObject("mesh_body", meshes);
        root.Add<Actor>();
        root.Add<StatusHandeler>();
        root.Add<EffectsHandeler>();
        return root;

        // Nests each name under the one before and returns the innermost transform: `Chain(hips,
        // "spring", "ball")` gives hips > spring > ball. Keep the result to branch from it, as
        // with waist and chest.
        static Transform Chain(Transform parent, params string[] names)
        {
            foreach (var name in names)
            {
                parent = new GameObject($"collider_{name}", parent).Transform;
                parent.GameObject.Add<Body>();
                parent.GameObject.Add<SphereCollider>();
            }
            return parent;
        }
    }
}
