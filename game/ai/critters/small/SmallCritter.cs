using KZ;
using KZ.Game.Critters;
using KZ.Utils;
using Voriz;

/// <summary>What a fish and a mouse share: they idle, find a bruiser, call their like, bite, and are knocked out.</summary>
/// <remarks>The step runs on every machine. Contacts come only if something on the body hands them on.</remarks>
public abstract class SmallCritter : Component
{
    public enum CollisionType { Enter, Stay, Exit }

    /// <summary>The fastest spin of what flaps, and the change of its spin in a step.</summary>
    protected const float FlapSpin = 20, FlapTwist = 40;

    /// <summary>In so many percent of its whims it looks for somebody.</summary>
    protected const float SearchChance = 20;

    /// <summary>Health comes back by one a second.</summary>
    public float health, maxHealth, maxUnconsciousTime;

    /// <summary>The scale of its pushes, its lift while it has hold, and the squared speed at which it pushes no more.</summary>
    public float force, upForce, maxVelocity;

    /// <summary>Where it wants to take whom it has bitten.</summary>
    public Vector3 exitPosition;

    public float searchDistance;
    public int targetingLayerMask;

    public Body? body;

    /// <summary>The waist of the bruiser that it is after, and the bite.</summary>
    public Body? target;
    public ConfigurableJoint? joint;

    /// <summary>It is knocked out. Its health counts on the host only; this every machine hears of.</summary>
    public bool isOut;

    public float idleTimer, unconsciousTimer, flapTimer;
    public bool flap, setup;

    readonly Collider[] found = new Collider[96];

    public abstract bool IsAttacking { get; }

    protected SkinnedRenderer? Skin { get; private set; }
    protected Body?[] Parts { get; set; } = [];

    /// <summary>Takes the damage of a contact, and bites if that is a new one with a bruiser.</summary>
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
        Faint();
    }

    public void BreakJoint() => Crittering.Loosen(joint);

    /// <summary>The bite has been torn off or let go.</summary>
    public void JointBroken() => StartAttack();

    public void ChangePartGravity(bool on)
    {
        foreach (var part in Parts)
            if (part != null) part.UsesGravity = on;
    }

    /// <summary>Forgets its target and goes back to idling.</summary>
    public abstract void GiveUp();

    protected abstract void FindParts();
    protected abstract void StartAttack();
    protected abstract void Faint();
    protected abstract ConfigurableJoint Bite(Body own, Body other);

    protected override void OnStarted()
    {
        FindParts();
        (Skin, setup) = (Get<SkinnedRenderer>(), body != null);
    }

    protected override void OnJointBroke(Joint broken, float force) => JointBroken();

    /// <summary>Picks a bruiser nearby, and shares targets with the others of its kind.</summary>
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
            Confer(other);
        }
        if (bruisers.Count > 0) target = bruisers[Dice.Shared.Range(0, bruisers.Count - 1)].bodyHandeler.Waist.PartRigidbody;
        // They would keep a stage that has gone in memory.
        bruisers.Clear();
        others.Clear();
    }

    /// <summary>Idles for a step. Now and then that gives a whim, from 0 to 100.</summary>
    protected float? Whim()
    {
        if ((idleTimer += Clock.Step) <= Dice.Shared.Range(0.5f, 2.5f)) return null;
        idleTimer = 0;
        return Dice.Shared.Range(0, 100f);
    }

    /// <summary>Lies senseless for a step; true when that is over.</summary>
    protected bool ComesRound()
    {
        ChangePartGravity(true);
        BreakJoint();
        if ((unconsciousTimer -= Clock.Step) > 0) return false;
        (unconsciousTimer, health) = (0, maxHealth);
        return true;
    }

    /// <summary>Counts the beat on, and gives the twist of this step.</summary>
    protected float Beat()
    {
        if ((flapTimer += 0.1f) > 0.5f) (flapTimer, flap) = (0, !flap);
        return flap ? -FlapTwist : FlapTwist;
    }

    protected void Shove(Vector3 change) => body!.Push(change, PushKind.Velocity);

    protected void Upright(float speed) => body!.Align(body!.Transform.Up, Vector3.UnitY, 0.1f, speed);

    /// <summary>Nose first and back up.</summary>
    protected void Streamline()
    {
        body!.Align(body!.Transform.Forward, body.Velocity, 0.1f, 10);
        Upright(10);
    }

    void Confer(SmallCritter other)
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
