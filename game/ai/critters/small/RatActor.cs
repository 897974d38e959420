/*
 * Updates the blink and then runs one state per step, using the health, search and bite code of
 * SmallCritter. An idle roll may start a search, which takes one step and ends in Attacking or
 * Idle. While attacking, the mouse pushes towards its target until a contact makes the joint, and
 * then towards exitPosition. Gravity depends on the state: an attack turns it off, and a knock-out
 * or GiveUp turns it on again.
 */
using KZ.Game.Critters;
using Voriz;

/// <summary>A mouse. It scurries and somersaults, and attacks bruisers nearby until it is knocked out.</summary>
/// <remarks>The mouse has the build of a bird, and its parts have a bird's names.</remarks>
public sealed class RatActor : SmallCritter
{
    public enum State { Idle, LookingForTarget, Attacking, Carrying, Unconscious }

    public enum SqueakType { Idle, Angry }

    const float BiteStrength = 2000, Shut = 101;

    /// <summary>Scratch lists for the search of any mouse.</summary>
    [KeptOnReset("empty between two searches")] public static readonly List<Actor> actorsInSphere = [];
    [KeptOnReset("empty between two searches")] public static readonly List<RatActor> ratsInSphere = [];

    public State state;
    public Body? leftWing, rightWing, tail;

    /// <summary>The blend weight of the eyelids, which are shut at 100.</summary>
    public float blink;

    public override bool IsAttacking => state == State.Attacking;

    static Vector3 Noise => Dice.Shared.Direction() * 10;

    public void FindTarget() => FindTarget(actorsInSphere, ratsInSphere);

    public void FlapWings()
    {
        var twist = Vector3.UnitZ * NextFlapTwist();
        if (leftWing != null) leftWing.TwistLocal(twist, PushKind.Velocity);
        if (rightWing != null) rightWing.TwistLocal(-twist, PushKind.Velocity);
    }

    public override void GiveUp()
    {
        target = null;
        state = State.Idle;
        ChangePartGravity(true);
    }

    // The mouse shares these methods with birds but needs none of them. All its behaviour is in its step.
    public void BlinkCheck() { }
    public void BlinkClose() { }
    public void BlinkOpen() { }
    public void Idle() { }
    public void LookForTarget() { }
    public void Attack() { }
    public void Carry() { }
    public void Unconscious() { }
    public void Squeak(SqueakType type) { }
    public void Run() { }
    public void CollisionCheck(in Contact contact) { }

    protected override void FindParts()
    {
        (body, tail) = (this.Part("bird_body_collider"), this.Part("bird_tail_collider"));
        (leftWing, rightWing) = (this.Part("bird_leftWing_collider"), this.Part("bird_rightWing_collider"));
        Parts = [body, leftWing, rightWing, tail];
        if (leftWing != null && rightWing != null) leftWing.SpinLimit = rightWing.SpinLimit = FlapSpin;
    }

    protected override void StartAttack() => state = State.Attacking;

    protected override void EnterKnockOut() => state = State.Unconscious;

    protected override ConfigurableJoint Bite(Body own, Body other) => own.Grip(other, BiteStrength, swivels: true);

    protected override void OnStep()
    {
        if (!setup || body == null) return;
        // About one step in a hundred shuts the eyes. They then open by 10 a second, so without
        // another blink 101 takes 10.1 seconds to reach 0, and the weight on the skin stays at 100
        // for the first tenth.
        blink = isOut || Dice.Shared.Range(0, 100f) > 99 ? Shut : Math.Clamp(blink - 10 * Clock.Step, 0, Shut);
        if (Skin != null) Skin.SetBlend(0, Math.Min(blink, 100));
        switch (state)
        {
            case State.Idle:
                UpdateIdle(body);
                break;
            case State.LookingForTarget:
                // FindTarget leaves the field as it is when it finds nobody, and ShareTarget
                // passes it on to others, so an old target must go first.
                target = null;
                FindTarget();
                state = target != null ? State.Attacking : State.Idle;
                break;
            case State.Attacking:
                UpdateAttack(body);
                break;
            case State.Unconscious when UpdateKnockOut():
                // The knock-out keeps the target, so the mouse can resume its attack if that is
                // within searchDistance. UpdateKnockOut has already refilled the health; at zero,
                // the next CheckHealth would knock the mouse out again.
                state = target != null && Vector3.Distance(target.Position, body.Position) <= searchDistance ? State.Attacking : State.Idle;
                break;
        }
    }

    void UpdateIdle(Body own)
    {
        CheckHealth();
        switch (RollIdleAction())
        {
            case <= SearchChance:
                state = State.LookingForTarget;
                break;
            // Must stand before the case for 80, which also matches 95. Rolls above 20 and up to
            // 80 do nothing.
            case > 90:
                own.Hop(tail);
                break;
            case > 80:
                own.Velocity = new Vector3(0, -10, 0);
                // Taken before the backward part is added to the body, so the tail gets (0, 10, 0)
                // while the body goes down.
                if (tail != null) tail.Velocity = -own.Velocity;
                (own.Velocity, own.Spin) = (own.Velocity - own.Transform.Forward * 1.5f, new Vector3(100, 0, 0));
                break;
        }
        Upright(2);
    }

    void UpdateAttack(Body own)
    {
        CheckHealth();
        ChangePartGravity(false);
        if (own.Velocity.LengthSquared() < maxVelocity)
        {
            if (joint != null) DragTarget(exitPosition - own.Position);
            else if (target != null) Push((target.Position - own.Position + Noise) * force);
        }
        FlapWings();
        AlignWithVelocity();
    }

    void DragTarget(Vector3 toExit)
    {
        Push((toExit + Noise) * force);
        // Height is ignored: an offset of (0.5, 6, -0.9) lets go, and (1.2, 0, 0) does not.
        if (MathF.Abs(toExit.X) < 1 && MathF.Abs(toExit.Z) < 1) BreakJoint();
        else if (toExit.Y > 0) Push(Vector3.UnitY * upForce);
    }
}
