using KZ.Game;
using KZ.Game.Gameplay;
using KZ.Objetos;
using Wire;
using static InteractableObject;
using Side = Voriz.MovementHandeler.Side;

namespace Voriz;

/// <summary>Lies on each physical part of a bruiser, and turns its contacts into damage, grabs, ground contact, sounds and death.</summary>
/// <remarks>Only the server evaluates contacts. Every machine notices kill volumes, for their effects and for the right cry.</remarks>
public sealed class CollisionHandeler : Component
{
    public enum PartType { Foot, Limb, Body, Head }

    /// <summary>The seconds for which a pad vibrates after a usual hit.</summary>
    public const float DAMAGE_HAPTIC_DURATION = 0.2f;

    /// <summary>The distance from its hold at which a hand is put back.</summary>
    public const float projectionDistance = 0.1f;

    /// <summary>The force and torque that tear a hand off what it holds.</summary>
    const float GrabBreakForce = 15000;

    /// <summary>The mass above which things hit no harder.</summary>
    const float Heaviest = 40;

    public Actor actor = null!;
    public bool grabCheck, groundCheck, damageCheck, emitSounds;

    /// <summary>The least speeds of a contact that hurts, and of one that makes a sound.</summary>
    public float damageMinimumVelocity = 0.25f, soundsMinimumVelocity = 0.5f;

    public float damageModifier = 1;
    public PartType partType = PartType.Body;

    /// <summary>Whether the part touches ground that the bruiser can stand on.</summary>
    public bool partOnGround;

    /// <summary>The colour that the part's debug shape takes when a contact ends.</summary>
    public Colour collisionExitColor = Colour.White;

    Renderer? thisRenderer;
    int actorLayer, killVolumeLayer;

    static Dice Dice => Dice.Shared;

    /// <summary>Whether this machine may destroy the bruiser. On a client the server decides that.</summary>
    bool MayDestroy => NetworkServer.active || !actor.isClient;

    protected override void OnAttached()
    {
        if (actor == null) actor = GetInParents<Actor>()!;
        thisRenderer = Get<Renderer>();
        actorLayer = Layers.Find("Actor");
        killVolumeLayer = Layers.Find("Kill Volume");
    }

    protected override void OnContactBegan(Contact contact)
    {
        if (!NetworkServer.active || IsOwn(contact.Other)) return;
        if (InteractableObjectManager.GetInstance(false).Live() is not { } registry) return;
        var touched = contact.OtherObject.Transform;
        if (registry.GetInteractableObjectFromTransform(touched, InteractableObjectSearchType.DamageDealing) is not { } record) return;
        if (KZEscudoCapitan.Lleva(actor, out var shield) && shield.Takes(contact, record)) return;

        if (grabCheck) GrabCheck(actor, Transform, record, contact);
        if (damageCheck) DamageCheck(record, contact);
        if (groundCheck) GroundCheck(contact);
        if (record.movingPlatform) actor.controlHandeler.RideOn(touched);
        if (emitSounds) Sound(contact);
    }

    protected override void OnContactEnded(Contact contact)
    {
        if (IsOwn(contact.Other)) return;
        if (groundCheck) partOnGround = false;
        if (thisRenderer != null && thisRenderer.Enabled) thisRenderer.Material.Live()?.SetColour("_BaseColor", collisionExitColor);
    }

    protected override void OnTriggerEntered(Collider other)
    {
        if (other.GameObject.Layer != killVolumeLayer || actor.actorState == Actor.ActorState.Dead) return;
        switch (other.GameObject.Tag)
        {
            case "Helper (Falling Kill Volume)":
                Die(Actor.DeathType.Falling);
                break;
            case "Helper (Kill Volume)":
                KillVolumeCheck(other);
                break;
            case "Helper (Despawn Volume)":
                Die(Actor.DeathType.Default);
                if (MayDestroy) actor.GameObject.Destroy(1);
                break;
        }
    }

    void KillVolumeCheck(Collider other)
    {
        if (other.Get<KillVolume>() is not { } volume)
        {
            Die(Actor.DeathType.Default);
        }
        else if (actor.killedBy != volume && volume.CanKill(actor) && actor.statusHandeler.TryKill(volume.CanKillImmortal))
        {
            actor.killedBy = volume;
            actor.deathType = volume.DeathType;
            if (volume.Despawn && MayDestroy) actor.Run(actor.DespawnAfterFrame());
            volume.ExtraEffect(actor);
        }
    }

    void Die(Actor.DeathType how)
    {
        actor.statusHandeler.TryKill(true);
        actor.deathType = how;
    }

    /// <summary>Whether a collider belongs to this bruiser.</summary>
    internal bool IsOwn(Collider other) => other.Transform.IsBelow(actor.Transform);

    internal void DamageCheck(InteractableObjectData record, Contact contact)
    {
        var other = contact.OtherBody;
        var mass = other == null ? Heaviest : Math.Clamp(other.Mass, 0, Heaviest);
        var held = other != null && (other == actor.bodyHandeler.leftGrabRigidbody || other == actor.bodyHandeler.rightGrabRigidbody);
        var fastEnough = contact.RelativeVelocity.Length() > damageMinimumVelocity;
        foreach (var point in contact.Points)
        {
            var impact = MathF.Abs(mass * Vector3.Dot(contact.RelativeVelocity, point.Normal) / 1100) * damageModifier * Vulnerability();
            var damage = MathF.Round(held ? impact : TakeBlow(record, point, impact));
            if (damage < 1 || !fastEnough) continue;
            actor.statusHandeler.AddDamage(record.damageModifier, damage, contact.OtherObject);
            actor.statusHandeler.NoteHit(point.Position);
        }
    }

    /// <summary>A factor on damage: a bruiser in the air is hit harder.</summary>
    float Vulnerability()
    {
        var factor = actor.actorState switch { Actor.ActorState.Fall => 4, Actor.ActorState.Jump => 2, _ => 0 };
        if (factor == 0) return 1;
        var driver = actor.controlHandeler;
        if (driver.kickDuck && driver.run) factor *= 4;
        if (driver.duck && driver.run) factor *= 2;
        return factor;
    }

    /// <summary>Pushes the hit part, vibrates the pad, and returns the damage.</summary>
    float TakeBlow(InteractableObjectData record, ContactPoint point, float impact)
    {
        var kind = record.damageModifier;
        var blow = Blow.Of(kind);
        var puncher = kind == Damage.Punch ? record.actor : null;
        var force = GameplayModifiers.punchForceMul * (puncher != null ? puncher.punchForceModifer : 1);
        var push = Blow.PushOf(kind, point.Normal, force);
        if (push != Vector3.Zero) point.Collider.Body.Live()?.Push(push, PushKind.Velocity);
        if (blow.Rumble > 0 && actor.inputHandler != null) actor.inputHandler.SetVibration(blow.Rumble, 0, blow.RumbleTime);
        if (blow.Staggers) actor.applyedForce = 0.5f;

        if (kind == Damage.Knockout) return 1_000_000;
        if (kind == Damage.Punch) impact *= GameplayModifiers.punchStrengthMul * (puncher != null ? puncher.punchDamageModifer : 1);
        return impact * blow.Harm;
    }

    void Sound(Contact contact)
    {
        var speed = contact.RelativeVelocity.Length();
        if (speed <= soundsMinimumVelocity) return;
        var pitch = Dice.Range(0.8f, 1.2f) - speed / 40;
        var volume = Math.Clamp(MathF.Log10(speed), 0, 1);
        var place = Vector3.Zero;
        foreach (var point in contact.Points) place += point.Position / contact.Points.Length;
        if (contact.Points.Length == 0) place = contact.OtherObject.Transform.Position;

        var landed = speed > 8 && actor.actorState is Actor.ActorState.Fall or Actor.ActorState.Jump &&
            actor.controlHandeler.fallTimer > 0.6f && contact.Other.GetInParents<Actor>() == null;
        var heavy = speed > 4 ? 1 : 0;
        var kind = landed ? EffectsHandeler.SoundType.HitGround : EffectsHandeler.SoundType.LightImpactFoot + (int)partType * 2 + heavy;
        actor.effectsHandeler.AudioEvent(kind, place, pitch, volume);
    }

    /// <summary>Sets the ground flag when the part stands on something flat enough. Other bruisers count at any slope.</summary>
    internal void GroundCheck(Contact contact)
    {
        var isBruiser = contact.OtherObject.Layer == actorLayer;
        // Otherwise a bruiser that falls with a limp one in its hands would stand on it, and the limp one on its carrier.
        if (isBruiser && (actor.IsLimp || actor.bodyHandeler.HoldsAloft(contact.Other))) return;
        var steepest = isBruiser ? 90 : 50;
        foreach (var point in contact.Points)
        {
            if (Maths.Angle(point.Normal, Vector3.UnitY) > steepest) continue;
            partOnGround = true;
            return;
        }
    }

    /// <summary>Closes a hand that wants to grab, on what it touches.</summary>
    internal static void GrabCheck(Actor actor, Transform hand, InteractableObjectData touched, Contact contact)
    {
        var driver = actor.controlHandeler;
        var side = hand == actor.bodyHandeler.LeftHand.PartTransform ? Side.Left : Side.Right;
        var wants = side == Side.Left ? driver.leftGrab : driver.rightGrab;
        var slot = actor.bodyHandeler.Grab(side);
        if (!wants || driver.grabDelay > 0 || slot.Holds || touched.grabModifier == Grab.Ignore) return;
        // A part may refuse hands though the body that it belongs to takes them.
        if (contact.Other.Get<InteractableObject>().Live() is { grabModifier: Grab.Ignore }) return;

        var body = contact.OtherBody;
        var joint = Join(hand, body);
        slot.Hold(joint, body, touched, contact.Other);
        if (body != null) CheckIGrabTarget(body.GameObject, joint);
        if (side == Side.Left) driver.leftCanClimb = true;
        else driver.rightCanClimb = true;
        actor.effectsHandeler.AudioEvent(EffectsHandeler.SoundType.GrabEnter, hand.Position, Dice.Range(0.9f, 1.1f), 0.4f);
    }

    /// <summary>Tells an object that listens for grabs that a joint has taken hold of it.</summary>
    public static void CheckIGrabTarget(GameObject go, Joint joint)
    {
        if (go.Get<GrabEvent>() is { } watch) watch.Grab(joint);
    }

    /// <summary>Gives a joint the settings of a grip, which breaks at a force.</summary>
    public static void ConfigureGrabJoint(Joint joint, float breakForce)
    {
        joint.BreakForce = joint.BreakTorque = breakForce;
        joint.ProjectionDistance = projectionDistance;
    }

    static FixedJoint Join(Transform hand, Body? body) => hand.GameObject.Add<FixedJoint>(joint =>
    {
        joint.Connected = body;
        ConfigureGrabJoint(joint, GameplayModifiers.grabStrengthMul * GrabBreakForce);
    });
}
