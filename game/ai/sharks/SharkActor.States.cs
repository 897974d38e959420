/*
 * Decides what the shark does in each step. OnStep calls Act, which runs the method of
 * currentState; that method moves the body with the gait's methods and asks for a change by
 * writing nextState, which OnStep makes current only after Act. A search can end in an attack,
 * directly or through a breach, a bite leads to carrying and diving, and a shark that gives up
 * retreats until it can search again. stateTimer runs on through a change of state, so code that
 * wants a fresh count must set it to 0 itself.
 */
using KZ.Utils;

// The states of the shark, and how it changes between them.
partial class SharkActor
{
    /// <summary>The seconds after which a breach counts as blocked, and a carried bruiser as wedged.</summary>
    const float LongestBreach = 10, LongestCarry = 15;

    /// <summary>The forces that break the bite while the shark carries, and while it dives.</summary>
    const float Bite = 20_000, DivingBite = 50_000;

    public Vector3 destination;
    public int currentSearchNode;

    /// <summary>Whether the shark patrols its ring by increasing index.</summary>
    public bool searchDirection;

    Vector3 currentNodeDirection, lastNodeDirrection, nodeVelocity;
    float carriedFor;

    /// <summary>
    /// True for one step after a change, because OnStep moves currentState into lastState after
    /// Act. Setting nextState to the running state does not count as entering it, so a search that
    /// EndSearch prolongs keeps its node and direction.
    /// </summary>
    bool HasJustEntered => currentState != lastState;

    void Act()
    {
        switch (currentState)
        {
            // The condition covers both states and is tested first, so Attack can rely on a
            // target.
            case State.Attacking or State.Breaching when target == null: nextState = State.Retreating; break;
            case State.Sleeping: Sleep(); break;
            case State.Searching: Search(); break;
            case State.Attacking: Attack(target!.Position); break;
            case State.Breaching: Breach(); break;
            case State.Carrying: Carry(); break;
            case State.Retreating: Retreat(); break;
            case State.Diving: Dive(); break;
        }
    }

    void Sleep()
    {
        useBuoyancy = true;
        if (stateTimer < sleepTime) return;
        stateTimer = 0;
        if (!inWater && Dice.Shared.Range(0f, 100f) <= 50 && target != null) BeginAttack();
        else nextState = inWater ? State.Searching : State.Retreating;
    }

    void Search()
    {
        useBuoyancy = true;
        if (HasJustEntered)
        {
            currentSearchNode = FindClosestNode(searchNodes);
            searchDirection ^= Dice.Shared.Range(0, 2) == 1;
        }
        var node = searchNodes[currentSearchNode].Position;
        (lastNodeDirrection, currentNodeDirection) = (currentNodeDirection, DirectionTo(node));
        var heading = Maths.SmoothDamp(lastNodeDirrection, currentNodeDirection, ref nodeVelocity, 0.5f, Clock.Step);
        Move(heading);
        LookAtTarget(heading);
        // Adding Length - 1 steps back by one without a negative remainder: in a ring of 8, index
        // 0 leads to (0 + 7) % 8 = 7.
        if (DistanceTo(node) < 1) currentSearchNode = (currentSearchNode + (searchDirection ? 1 : searchNodes.Length - 1)) % searchNodes.Length;
        if (stateTimer >= searchTime) EndSearch();
    }

    void EndSearch()
    {
        stateTimer = 0;
        if (!inWater) nextState = State.Retreating;
        else if (target == null) nextState = State.Searching;
        else if (target.Position.Y < 0) BeginAttack();
        else RollForBreach();
    }

    void RollForBreach()
    {
        if (KZProbabilidadEmbestida >= 1 || Dice.Shared.Unit() < KZProbabilidadEmbestida)
        {
            KZEmbestidas++;
            nextState = State.Breaching;
            return;
        }
        // nextState is still Searching here, so the patrol simply goes on for another drawn time.
        KZEmbestidasEvitadas++;
        DrawSearchTime();
    }

    /// <summary>
    /// Callers set stateTimer to 0 first, because Attack compares it with the time drawn here.
    /// </summary>
    void BeginAttack()
    {
        DrawAttackTime();
        nextState = State.Attacking;
    }

    void Attack(Vector3 prey)
    {
        // SharkCollisionHandeler fills rigidbodyInMouth, and OnStep empties it after each step
        // that ends without a joint, so the trigger must report a loose body anew.
        if (rigidbodyInMouth == null) Chase(DirectionTo(prey), DistanceTo(prey));
        else Snap(DirectionTo(prey));
        if (stateTimer >= attackTime) (stateTimer, nextState) = (0, State.Retreating);
    }

    void Chase(Vector3 direction, float distance)
    {
        if (distance <= 3) OpenMouth(direction);
        else LookAtTarget(direction);
        useBuoyancy = inWater;
        // In water the push shrinks with distance: 4 away it is 1 / 8 of the full one, and from 1
        // inwards it is whole.
        Move(inWater && distance > 1 ? direction / (2 * distance) : direction);
    }

    void Snap(Vector3 direction)
    {
        CloseMouth(direction);
        if (biteJoint != null) return;
        biteJoint = Hold(rigidbodyInMouth!);
        nextState = State.Carrying;
    }

    FixedJoint Hold(Body bitten) =>
        neck.GameObject.Add<FixedJoint>(bite =>
        {
            bite.BreakForce = Bite;
            bite.BreakTorque = Bite;
            bite.Connected = bitten;
        });

    void Breach()
    {
        if (HasJustEntered) breachState = BreachState.Travelling;
        // Taken before the switch, so it points to the destination that the previous step has set.
        var direction = DirectionTo(destination);
        useBuoyancy = breachState is not (BreachState.Diving or BreachState.Breaching);
        switch (breachState)
        {
            case BreachState.Travelling:
                // At the neck's own height only the horizontal distance counts for the arrival
                // below.
                destination = Closest(diveNodes) with { Y = neck.Position.Y };
                MoveInWater(direction);
                if (DistanceTo(destination) > 1) break;
                breachState = BreachState.Diving;
                SafeCall.Raise(TookRunUp);
                break;
            case BreachState.Diving:
                destination = Closest(diveNodes);
                MoveInWater(direction);
                if (neck.Position.Y <= destination.Y) breachState = BreachState.Breaching;
                break;
            case BreachState.Breaching:
                destination = Closest(breachNodes);
                MoveInWater(direction);
                if (neck.Position.Y >= destination.Y) breachState = BreachState.Attacking;
                break;
            case BreachState.Attacking:
                (nextState, breachState) = (State.Attacking, BreachState.Inactive);
                break;
        }
        CloseMouth(direction);
        Steer(direction, 1);
        if (stateTimer < LongestBreach) return;
        breachState = BreachState.Inactive;
        SetFloating(true);
        GiveUp();
    }

    void Carry()
    {
        Leave(Closest(retreatNodes));
        // The carry needs its own count, since stateTimer still holds the time of the attack.
        carriedFor = HasJustEntered ? 0 : carriedFor + Clock.Step;
        if (rigidbodyInMouth == null) nextState = State.Attacking;
        else if (IsOver(torso, within: 0.5f)) nextState = State.Diving;
        else if (carriedFor >= LongestCarry) GiveUp();
    }

    void Retreat()
    {
        Leave(Closest(retreatNodes) with { Y = neck.Position.Y });
        if (!IsOver(neck, within: 1.5f) || !inWater) return;
        (stateTimer, nextState) = (0, State.Searching);
        DrawSearchTime();
    }

    void Leave(Vector3 to)
    {
        useBuoyancy = true;
        destination = to;
        var direction = DirectionTo(to);
        CloseMouth(direction);
        Move(direction);
        Steer(direction, 1);
    }

    void Dive()
    {
        if (HasJustEntered)
        {
            // Set once on entry, so the shark aims at a fixed point and not at one that drifts
            // along with its neck.
            destination = neck.Position with { Y = Bottom };
            useBuoyancy = false;
            if (biteJoint != null) biteJoint.BreakForce = biteJoint.BreakTorque = DivingBite;
        }
        var direction = DirectionTo(destination);
        CloseMouth(direction);
        foreach (var part in (ReadOnlySpan<Body>)[neck, torso, tailStart, tailMid, tailEnd])
            part.Couple(torso.Transform.Forward, direction * 10);
        BeatTail();
        var thrust = direction * (inWaterDiveStrength * Stroke);
        tailEnd.Push(-thrust, PushKind.Velocity);
        neck.Push(thrust, PushKind.Velocity);
        if (rigidbodyInMouth == null) nextState = State.Attacking;
        // Checked last, so that at the bottom the retreat wins over a new attack.
        if (torso.Position.Y <= destination.Y) GiveUp();
    }

    void GiveUp()
    {
        biteJoint.Live()?.Destroy();
        (stateTimer, nextState) = (0, State.Retreating);
    }

    /// <summary>
    /// Ignores height: a part 8 above the destination and 0.3 to its side is over it.
    /// </summary>
    bool IsOver(Body part, float within) => ((part.Position - destination) with { Y = 0 }).Length() <= within;
}
