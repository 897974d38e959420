/*
 * Covers how hits, queued damage, kills and grabs change a bruiser's health, stamina and state,
 * and how those values are serialised. Two tables feed the theories. `Hit` hands a contact made by
 * hand to the chest's damage check, so no simulated collision is needed, and `Hang` fills a grab
 * slot just as directly. Tests that queue damage with `AddDamage` advance time before they read
 * health. `Written` returns the bytes of one serialisation for comparison or for feeding to a
 * second bruiser.
 */
using Voriz;
using Wire;
using Damage = InteractableObject.Damage;
using Grab = InteractableObject.Grab;
using Side = Voriz.MovementHandeler.Side;
using State = Voriz.Actor.ActorState;

namespace Tests.game.character;

/// <summary>The effects of blows and holds on health and strength.</summary>
public sealed class StatusTests : BruiserTest
{
    // Kind of hit, its mass and speed, the state of who is hit, and the damage that follows for a part without any protection.
    public static readonly TheoryData<Damage, float, float, State, float> Hits = new()
    {
        { Damage.Default, 40, 27.5f, State.Stand, 1 },
        { Damage.Default, 40, 27.5f, State.Jump, 2 },
        { Damage.Default, 40, 27.5f, State.Fall, 4 },
        { Damage.Default, 400, 27.5f, State.Stand, 1 },
        { Damage.Ignore, 40, 27.5f, State.Stand, 0 },
        { Damage.Object, 11, 5, State.Stand, 1 },
        { Damage.Punch, 4, 27.5f, State.Stand, 7 },
        { Damage.Kick, 4, 27.5f, State.Stand, 14 },
        { Damage.Headbutt, 12, 27.5f, State.Stand, 24 },
        { Damage.DivingHeadbutt, 12, 27.5f, State.Stand, 60 },
        { Damage.Knockout, 1, 1, State.Stand, 1_000_000 },
        { Damage.Knockout, 1, 0.2f, State.Stand, 0 },
        // Half a point is none, one and a half are two.
        { Damage.Default, 20, 27.5f, State.Stand, 0 },
        { Damage.Default, 30, 55, State.Stand, 2 },
    };

    /// <summary>
    /// Standing, the Default rows follow mass * speed / 1100 with halves rounded to even: 40 * 27.5
    /// gives 1, 20 * 27.5 gives 0.5 and so 0, 30 * 55 gives 1.5 and so 2. The exception is mass
    /// 400, which still gives 1. Jump doubles the result and Fall quadruples it.
    /// </summary>
    [Theory, MemberData(nameof(Hits))]
    public void A_hit_hurts_by_its_kind(Damage kind, float mass, float speed, State state, float expected)
    {
        var victim = Bruiser(settles: 0.1);
        var hitter = Crate(new(20, 0.3f, 0), mass: mass);
        Steps(1);
        // Set after the step, because `Hit` advances no time and the state is therefore still in
        // force when the damage is worked out.
        victim.actorState = state;
        Hit(victim, hitter, kind, speed);
        Assert.Equal(expected, victim.statusHandeler.healthDamage);
    }

    [Fact]
    public void A_held_body_deals_only_base_damage_to_its_holder()
    {
        var victim = Bruiser(settles: 0.1);
        var hitter = Crate(new(20, 0.3f, 0), mass: 40);
        Steps(1);
        var hand = victim.bodyHandeler.LeftHand.PartTransform.GameObject.Add<FixedJoint>(joint => joint.Connected = hitter);
        // The joint alone does not fill the slot; `Hold` records the hitter as held, and that is
        // the only setup here that the table's hits lack.
        victim.bodyHandeler.Grab(Side.Left).Hold(hand, hitter, hitter.Get<InteractableObject>()!.interactableObjectData);
        // 40 * 55 / 1100 = 2 is left, with nothing added for the kick. In the table a kick with a
        // tenth of this mass and half the speed does 14.
        Hit(victim, hitter, Damage.Kick, 55);
        Assert.Equal(2, victim.statusHandeler.healthDamage);
    }

    /// <summary>
    /// Runs one hit without a simulation step. The chest's modifier is set to 1 and the damage so
    /// far to 0, so `healthDamage` afterwards holds this hit alone.
    /// </summary>
    static void Hit(Actor victim, Body hitter, Damage kind, float speed)
    {
        hitter.Get<InteractableObject>()!.damageModifier = kind;
        var chest = victim.bodyHandeler.Chest;
        chest.PartCollisionHandeler!.damageModifier = 1;
        victim.statusHandeler.healthDamage = 0;
        var contact = new Contact(chest.PartCollider!, hitter.Get<Collider>()!, hitter, new Vector3(-speed, 0, 0),
            [(chest.Position, -Vector3.UnitX)], 1);
        chest.PartCollisionHandeler.DamageCheck(hitter.Get<InteractableObject>()!.interactableObjectData, contact);
    }

    // Damage in one frame, whether health 0 kills, and what is left.
    public static readonly TheoryData<float, bool, State, float> Losses = new()
    {
        { 9, false, State.Stand, 91 },
        { 24, false, State.Stand, 76 },
        { 30, false, State.Unconscious, 70 },
        { 200, false, State.Unconscious, 0 },
        { 200, true, State.Dead, 0 },
    };

    /// <summary>
    /// Health starts at 100 and stops at 0: 9 leaves 91, and 200 leaves 0 rather than -100. A loss
    /// of 30 knocks out where 24 does not, and `canDie` decides whether reaching 0 means Dead or
    /// Unconscious.
    /// </summary>
    [Theory, MemberData(nameof(Losses))]
    public void Lost_health_hurts_knocks_out_or_kills(float damage, bool canDie, State expected, float left)
    {
        var status = Bruiser().statusHandeler;
        status.canDie = canDie;
        // Without this, health regained during the frame could blur the exact remainders in the
        // table.
        status.healthRegeneration = 0;
        status.AddDamage(Damage.Punch, damage, null);
        Frames(1, 0.001);
        Assert.Equal((expected, left), (status.Get<Actor>()!.actorState, status.health));
        if (expected == State.Unconscious) Assert.InRange(status.unconsciousTime, 4.9f, 5);
    }

    [Fact]
    public void Invulnerable_and_immortal_bruisers_die_only_by_a_forced_kill()
    {
        var status = Bruiser().statusHandeler;
        (status.invulnerable, status.immortal) = (true, true);
        status.AddDamage(Damage.Knockout, 1_000_000, null);
        var told = false;
        // A refused kill returns false and must not run the callback, which `told` would reveal
        // two steps later.
        Assert.False(status.TryKill(false, () => told = true));
        Steps(2);
        Assert.Equal((false, State.Stand, 100), (told, status.Get<Actor>()!.actorState, status.health));

        // Both protections are still on, so only the `true` argument makes this kill succeed.
        Assert.True(status.TryKill(true));
        Steps(2);
        Assert.Equal(State.Dead, status.Get<Actor>()!.actorState);
        status.Resurrect();
        Steps(3);
        Assert.Equal(100, status.health);
        Assert.False(status.Get<Actor>()!.IsLimp);
    }

    /// <summary>
    /// Both slots draw on the one stamina, so the slowly draining hand lets go as well once the
    /// strength is spent.
    /// </summary>
    [Fact]
    public void Holding_on_to_slippery_things_costs_strength_until_the_hand_lets_go()
    {
        var climber = Bruiser(settles: 0.5);
        var status = climber.statusHandeler;
        var hands = (Left: climber.bodyHandeler.Grab(Side.Left), Right: climber.bodyHandeler.Grab(Side.Right));
        Hang(climber, hands.Left, Grab.DrainFast);
        Hang(climber, hands.Right, Grab.DrainSlow);
        Seconds(1);
        Assert.Equal(60, status.stamina, 1f);
        Seconds(1.6);
        Assert.Equal((false, false), (hands.Left.Holds, hands.Right.Holds));
    }

    /// <summary>
    /// Three ways to lose a hold are tried: a Break grab goes within 0.1 s, a destroyed joint
    /// clears the slot at once, and a destroyed object clears it within two steps. The Perminant
    /// grab outlasts 0.3 s in between, which shows that time alone does not end it.
    /// </summary>
    [Fact]
    public void A_grab_slot_is_cleared_when_its_joint_breaks_or_its_object_is_destroyed()
    {
        var climber = Bruiser(settles: 0.5);
        var hand = climber.bodyHandeler.Grab(Side.Left);
        Hang(climber, hand, Grab.Break);
        Seconds(0.1);
        Assert.False(hand.Holds);
        Hang(climber, hand, Grab.Perminant);
        Seconds(0.3);
        Assert.True(hand.Holds);

        hand.Joint!.Destroy();
        Assert.Equal((false, null), (hand.Holds, hand.Interactable));
        var ledge = Block(new(0, 9, 0), Vector3.One);
        Hang(climber, hand, Grab.Perminant, ledge);
        ledge.Destroy();
        Steps(2);
        Assert.False(hand.Holds);
    }

    /// <summary>
    /// Fills the slot without reaching for anything. The body is null and the grab kind comes
    /// straight from the data made here, so no real surface has to be found; without `on`, the
    /// climber itself serves as the held object.
    /// </summary>
    static void Hang(Actor climber, GrabSlot hand, Grab kind, GameObject? on = null)
    {
        if (on == null) on = climber.GameObject;
        var joint = climber.bodyHandeler.Chest.PartTransform.GameObject.Add<FixedJoint>();
        hand.Hold(joint, null, new InteractableObjectData { gameObject = on, grabModifier = kind });
    }

    [Fact]
    public void The_actor_serialises_a_dirty_mask_and_only_the_changed_fields()
    {
        var actor = Bruiser();
        Assert.Equal([0, 0, 251, 255, 255, 255, 255, 4, 0, 0, 0], Written(actor, initial: true));
        // With nothing changed, a later update is only the empty mask, whereas the initial one
        // carries the fields regardless.
        Assert.Equal([0], Written(actor, initial: false));

        var heard = new List<string>();
        Actor.OnActorStateChangedClient += (_, _, state) => heard.Add($"client {state}");
        Actor.OnActorStateChangedServer += (_, _, state) => heard.Add($"server {state}");
        actor.actorState = State.Jump;
        // Both events are raised inside the setter, client before server, as no frame runs between
        // the assignment and this check.
        Assert.Equal(["client Jump", "server Jump"], heard);
        Assert.Equal([8, 16, 0, 0, 0], Written(actor, initial: false));
    }

    [Fact]
    public void Health_and_stamina_are_serialised_by_dirty_bit()
    {
        var (host, copy) = (Bruiser(settles: 0).statusHandeler, Bruiser(new(3, 0, 0), settles: 0.2).statusHandeler);
        Assert.Equal([0], Written(host, initial: false));
        host.stamina = 40;
        // The mask comes first, with only the stamina bit set, followed by the four bytes of the
        // float 40, lowest byte first.
        Assert.Equal([2, 0, 0, 32, 66], Written(host, initial: false));
        host.health = 70;
        // The copy never received the message above, yet it must read 40 here too: writing does
        // not clear the dirty bits, so this update carries both health and stamina.
        copy.OnDeserialize(new NetworkReader(Written(host, initial: false)), false);
        Assert.Equal((70, 40), (copy.health, copy.stamina));
        (host.health, host.stamina) = (20, 10);
        copy.OnDeserialize(new NetworkReader(Written(host, initial: true)), true);
        Assert.Equal((20, 10), (copy.health, copy.stamina));
    }

    static byte[] Written(NetworkBehaviour part, bool initial)
    {
        var writer = new NetworkWriter();
        part.OnSerialize(writer, initial);
        return writer.ToArray();
    }

    [Fact]
    public void Whom_the_computer_has_steered_for_a_while_is_knocked_out_no_longer_than_before()
    {
        var bruiser = Bruiser(settles: 0.1);
        var status = bruiser.statusHandeler;
        var before = (status.minUnconsciousTime, status.maxUnconsciousTime);
        bruiser.ControlledBy = Actor.ControlledTypes.AI;
        // Assigned twice on purpose. If the second assignment saved the already altered times as
        // the ones to restore, the return to Human would bring back the wrong values.
        bruiser.ControlledBy = Actor.ControlledTypes.AI;
        Assert.NotEqual(before, (status.minUnconsciousTime, status.maxUnconsciousTime));
        bruiser.ControlledBy = Actor.ControlledTypes.Human;
        Assert.Equal(before, (status.minUnconsciousTime, status.maxUnconsciousTime));
    }
}
