/*
 * Runs a small state machine once a step, on top of the health, search and bite code in
 * SmallCritter. An idle roll leads to a dart, a leap or a search, which takes one step and may
 * start an attack. While attacking, the fish pushes towards its target until a contact makes the
 * joint, and then drags the target towards exitPosition. Without health it is Unconscious until
 * its timer runs out.
 */
using KZ.Game.Critters;
using Voriz;

/// <summary>A fish. It darts about below the surface, bites swimmers, and leaps home when it is out of the water.</summary>
public sealed class FishActor : SmallCritter
{
    public enum State { Idle, LookingForTarget, Attacking, Unconscious }

    const float BiteStrength = 4000, Breach = 0.1f;

    /// <summary>Scratch lists for the search of any fish.</summary>
    [KeptOnReset("empty between two searches")] public static readonly List<Actor> actorsInSphere = [];
    [KeptOnReset("empty between two searches")] public static readonly List<FishActor> fishsInSphere = [];

    public State state;
    public float waterLevel;
    public Body? leftFin, rightFin, upperFin, tailFin;

    public override bool IsAttacking => state == State.Attacking;

    static Vector3 Noise => Dice.Shared.Direction() * 5;

    public void FindTarget() => FindTarget(actorsInSphere, fishsInSphere);

    public void FlapWings()
    {
        var twist = NextFlapTwist();
        if (tailFin != null) tailFin.TwistLocal(Vector3.UnitY * twist, PushKind.Velocity);
    }

    public override void GiveUp() => (target, state) = (null, State.Idle);

    protected override void FindParts()
    {
        body = this.Part("fish_body_collider");
        tailFin = this.Part("fish_tailFin_collider");
        upperFin = this.Part("fish_upperFin_collider");
        (leftFin, rightFin) = (this.Part("fish_leftFin_collider"), this.Part("fish_rightFin_collider"));
        Parts = [body, leftFin, rightFin, upperFin, tailFin];
        if (tailFin != null) tailFin.SpinLimit = FlapSpin;
    }

    protected override void StartAttack() => state = State.Attacking;

    protected override void EnterKnockOut() => state = State.Unconscious;

    protected override ConfigurableJoint Bite(Body own, Body other) => own.Grip(other, BiteStrength);

    protected override void OnStep()
    {
        if (!setup || body == null) return;
        switch (state)
        {
            case State.Idle:
                UpdateIdle(body);
                break;
            case State.LookingForTarget:
                target = null;
                FindTarget();
                // A target above the surface is refused: with waterLevel 5, one at 5.2 sends the
                // fish back to Idle.
                state = target != null && target.Position.Y <= waterLevel ? State.Attacking : State.Idle;
                break;
            case State.Attacking:
                UpdateAttack(body);
                break;
            // The guard does the work: UpdateKnockOut counts down on each step in this state, and
            // the body runs only on the step that ends it.
            case State.Unconscious when UpdateKnockOut():
                GiveUp();
                break;
        }
    }

    void UpdateIdle(Body own)
    {
        CheckHealth();
        var swims = own.Position.Y <= waterLevel;
        // Without a roll the value is null and matches no case. A roll of 20 searches, and 20.1
        // swims or leaps, depending on the height of the body.
        switch (RollIdleAction())
        {
            case <= SearchChance:
                state = State.LookingForTarget;
                break;
            case not null when swims:
                Push(Noise * force + own.Transform.Forward * 2);
                FlapWings();
                break;
            case not null:
                // Swings between 0 and 10 with a period of two seconds: 0 when Clock.Now is 0, 5
                // at 0.5, 10 at 1, and 5 again at 1.5.
                var leap = 10 - MathF.Abs((float)(10 * Clock.Now % 20) - 10);
                Push(Vector3.UnitY * leap + (own.Towards(exitPosition) * 50 + Noise) * force);
                break;
        }
        if (swims) Upright(2);
    }

    void UpdateAttack(Body own)
    {
        CheckHealth();
        if (own.Position.Y > waterLevel + Breach)
        {
            BreakJoint();
            GiveUp();
        }
        if (own.Velocity.LengthSquared() < maxVelocity)
        {
            if (joint != null) DragTarget(own);
            else if (target != null) Push((own.Towards(target.Position) * 2 + Noise) * force);
        }
        FlapWings();
        AlignWithVelocity();
    }

    void DragTarget(Body own)
    {
        Push((own.Towards(exitPosition) + Noise) * force);
        // Only height counts for the release, so the bite opens at the depth of exitPosition
        // however far away that is sideways.
        if (own.Position.Y <= exitPosition.Y) BreakJoint();
        else Push(Vector3.UnitY * upForce);
    }
}
