using KZ.FSM.Bird;

namespace KZ.Game.Critters;

// How the gull grabs, releases and throws things.
partial class BirdActor
{
    const float BruiserGrip = 10_000, ToyGrip = 25_000, FastestThrow = 10, ThrowBrake = 0.5f;

    /// <summary>The height above the victim's waist from which a toy is thrown, and how near to that point the gull must be.</summary>
    public float environmentDropHeight = 3, environmentDropRadius = 1;

    /// <summary>The speed of a throw. Values above 10 count as 10.</summary>
    public float ThrowStrength = 20;

    /// <summary>The toy in the gull's grip, or the root of the bruiser.</summary>
    public GameObject? GrabbedItem;
    public ConfigurableJoint? joint;

    public bool waitingToThrow;
    public Body? throwRB;

    /// <summary>The waist of the targeted bruiser, or null.</summary>
    internal Transform? VictimsWaist => WaistOf(targetActor)?.PartTransform;

    /// <summary>Grabs what the gull has touched, if it is attacking and holds nothing.</summary>
    public void CheckAndSetupGrab(in Contact contact)
    {
        if (GetCurrentState() is BirdStateID.AttackEnvironment or BirdStateID.AttackActor && joint == null) SetupGrab(contact);
    }

    public void SetupGrab(in Contact contact)
    {
        if (health <= 0 || body == null || _BirdManager == null || contact.Other == null || contact.OtherBody.Live() is not { } held)
            return;
        var layer = 1 << contact.Other.GameObject.Layer;
        var isBruiser = (_BirdManager.ActorLayerMask & layer) != 0;
        if (!isBruiser && (_BirdManager.EnvironmentLayerMask & layer) == 0) return;

        GrabbedItem = isBruiser ? contact.Other.Transform.Root.GameObject : contact.Other.GameObject;
        joint = body.Grip(held, isBruiser ? BruiserGrip : ToyGrip, swivels: true);
        Change(isBruiser ? BirdStateID.CarryActor
            : Dice.Shared.Range(0, 100f) <= _BirdManager.birdDropOnTargetChance ? BirdStateID.DropOnActor
            : BirdStateID.CarryEnvironemnt);
    }

    /// <summary>Releases the grip in the next physics step, which then calls <see cref="JointBroken"/>.</summary>
    public void BreakJoint() => CritterExtensions.BreakGrip(joint);

    /// <summary>Releases the grip at once, without a change of state.</summary>
    public void ResetJoint()
    {
        joint.Live()?.Destroy();
        joint = null;
        GrabbedItem = null;
    }

    public void ThrowObject()
    {
        if (joint == null) return;
        (throwRB, waitingToThrow) = (joint.Connected, true);
        BreakJoint();
    }

    /// <summary>Completes a pending throw, and starts to wander. That also ends a knock-out.</summary>
    public void JointBroken()
    {
        if (waitingToThrow && throwRB != null)
        {
            throwRB.Push(Maths.Direction(throwRB.Velocity) * -ThrowBrake, PushKind.Velocity);
            if (VictimsWaist.Live() is { } waist)
                throwRB.Push(throwRB.Towards(waist.Position) * Math.Clamp(ThrowStrength, -FastestThrow, FastestThrow), PushKind.Velocity);
        }
        (waitingToThrow, throwRB) = (false, null);
        ResetJoint();
        Change(BirdStateID.Wandering);
    }
}
