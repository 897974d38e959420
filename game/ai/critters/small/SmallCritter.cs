using KZ;
using KZ.Game.Critters;
using KZ.Utils;
using Voriz;

/// <summary>
/// The common behaviour of fish and mice: they idle, find a bruiser, alert others of their kind, bite, and are knocked out.
/// </summary>
/// <remarks>The step runs on every machine. Contacts arrive only if a component on the body passes them on.</remarks>
public abstract class SmallCritter : Component
{
    public enum CollisionType { Enter, Stay, Exit }

    /// <summary>The greatest spin of a flapping part, and the change of its spin in a step.</summary>
    protected const float FlapSpin = 20, FlapTwist = 40;

    /// <summary>The probability, in percent, that an idle critter looks for a bruiser when it does something.</summary>
    protected const float SearchChance = 20;

    /// <summary>Health regenerates by one a second.</summary>
    public float health, maxHealth, maxUnconsciousTime;

    /// <summary>
    /// A factor on all pushes, the lift while the critter holds a bruiser, and the squared speed above which it stops pushing.
    /// </summary>
    public float force, upForce, maxVelocity;

    /// <summary>The point to which the critter drags a bruiser.</summary>
    public Vector3 exitPosition;

    public float searchDistance;
    public int targetingLayerMask;

    public Body? body;

    /// <summary>The waist of the targeted bruiser, and the joint of the bite.</summary>
    public Body? target;
    public ConfigurableJoint? joint;

    /// <summary>Whether the critter is knocked out. Only the host knows its health, but all machines get this flag.</summary>
    public bool isOut;

    public float idleTimer, unconsciousTimer, flapTimer;
    public bool flap, setup;

    readonly Collider[] found = new Collider[BruiserColliders.MostInReach];

    public abstract bool IsAttacking { get; }

    protected SkinnedRenderer? Skin { get; private set; }
    protected Body?[] Parts { get; set; } = [];

    /// <summary>Takes the damage of a contact, and bites a bruiser at the first touch.</summary>
    public void OnCollision(in Contact contact, CollisionType type)
    {
        CheckDamage(contact);
        if (type == CollisionType.Enter && joint == null && IsAttacking && health > 0 && body != null && contact.Other != null
            && contact.OtherBody.Live() is { } other && contact.Other.Transform.Root.Name.Contains("Actor"))
            joint = Bite(body, other);
    }

    public void CheckDamage(in Contact contact) => health -= HitDamage.Of(contact);

    public void CheckHealth()
    {
        if (health > 0)
        {
            health = Math.Min(health + Clock.Step, maxHealth);
            return;
        }
        (health, unconsciousTimer) = (0, Dice.Shared.Range(1, maxUnconsciousTime));
        EnterKnockOut();
    }

    public void BreakJoint() => CritterExtensions.BreakGrip(joint);

    /// <summary>Called when the bite has been torn off or released.</summary>
    public void JointBroken() => StartAttack();

    public void ChangePartGravity(bool on)
    {
        foreach (var part in Parts)
            if (part != null) part.UsesGravity = on;
    }

    /// <summary>Drops the target and returns to idling.</summary>
    public abstract void GiveUp();

    protected abstract void FindParts();
    protected abstract void StartAttack();
    protected abstract void EnterKnockOut();
    protected abstract ConfigurableJoint Bite(Body own, Body other);

    protected override void OnStarted()
    {
        FindParts();
        Skin = Get<SkinnedRenderer>();
        setup = body != null;
    }

    protected override void OnJointBroke(Joint broken, float force) => JointBroken();

    /// <summary>Chooses a random bruiser nearby, and shares targets with others of the same kind.</summary>
    protected void FindTarget<T>(List<Actor> bruisers, List<T> others) where T : SmallCritter
    {
        if (body == null) return;
        bruisers.Clear();
        others.Clear();
        foreach (var collider in found.AsSpan(0, Physics.OverlapSphere(body.Position, searchDistance, found, targetingLayerMask, true)))
        {
            if (collider.Body == null || collider.Body == body) continue;
            var root = collider.Transform.Root;
            if (root.Get<Actor>() is { } bruiser) bruisers.Add(bruiser);
            if (root.Get<T>() is not { } other) continue;
            others.Add(other);
            ShareTarget(other);
        }
        if (bruisers.Count > 0) target = bruisers[Dice.Shared.Range(0, bruisers.Count - 1)].bodyHandeler.Waist.PartRigidbody;
        // These static lists would keep an unloaded stage in memory.
        bruisers.Clear();
        others.Clear();
    }

    /// <summary>Idles for a step. Now and then it returns a random number from 0 to 100, which decides what the critter does.</summary>
    protected float? RollIdleAction()
    {
        if ((idleTimer += Clock.Step) <= Dice.Shared.Range(0.5f, 2.5f)) return null;
        idleTimer = 0;
        return Dice.Shared.Range(0, 100f);
    }

    /// <summary>Runs a step of a knock-out. True when that is over.</summary>
    protected bool UpdateKnockOut()
    {
        ChangePartGravity(true);
        BreakJoint();
        if ((unconsciousTimer -= Clock.Step) > 0) return false;
        unconsciousTimer = 0;
        health = maxHealth;
        return true;
    }

    /// <summary>Advances the flapping by a step, and returns the twist of that step.</summary>
    protected float NextFlapTwist()
    {
        if ((flapTimer += 0.1f) > 0.5f) (flapTimer, flap) = (0, !flap);
        return flap ? -FlapTwist : FlapTwist;
    }

    protected void Push(Vector3 change) => body!.Push(change, PushKind.Velocity);

    protected void Upright(float speed) => body!.Align(body!.Transform.Up, Vector3.UnitY, 0.1f, speed);

    /// <summary>Turns the critter in its moving direction, with its back up.</summary>
    protected void AlignWithVelocity()
    {
        body!.Align(body!.Transform.Forward, body.Velocity, 0.1f, 10);
        Upright(10);
    }

    void ShareTarget(SmallCritter other)
    {
        if (other.target != null)
        {
            target = other.target;
        }
        else if (target != null)
        {
            other.target = target;
            other.StartAttack();
        }
    }
}
