using KZ.Game.Critters;
using Wire;
using State = TentacleControllerState;

/// <summary>A segment of a tentacle. On the server it applies the forces of its state, and grabs what enters its trigger.</summary>
public sealed partial class TentacleSegment : Component
{
    const float LeastProvokingSpeed = 3, FlingFactor = 40, FastestFling = 35, HeardWithin = 10, HeardUpTo = 50;

    public TentacleController? controller;
    public bool rootSegment, tipSegment, showDebugLines;

    /// <summary>The lever of the force that turns a low segment away from the middle of the stage.</summary>
    public float upForce = 1000;

    public Body? thisRigidbody;
    public Collider? thisCollider;

    /// <summary>The joint of the grip, and the body in it.</summary>
    public ConfigurableJoint? joint;
    public Body? grabbedRigidBody;
    public bool hasGrip;

    public State state, lastState;

    /// <summary>The height to which the segment belongs, and the share of the way there that it moves in a second.</summary>
    public Vector3 rootTargetPos;
    public float moveSpeedModifier = 1;

    int tentacleLayer, actorLayer;

    public void OnStateChanged(State next)
    {
        (lastState, state) = (state, next);
        ApplyStateTarget();
    }

    /// <summary>The vertical distance from the segment to the height of the root.</summary>
    public float RootToTarget() => thisRigidbody != null ? MathF.Abs(thisRigidbody.Position.Y - rootTargetPos.Y) : 0;

    /// <summary>The movement of the root in this step.</summary>
    public Vector3 GetRootSegmentMovement() => thisRigidbody == null
        ? default
        : Vector3.UnitY * (Math.Clamp(Clock.Step * moveSpeedModifier, 0, 1) * (rootTargetPos.Y - thisRigidbody.Position.Y));

    /// <summary>Opens the grip, and throws the catch on in its moving direction.</summary>
    public void ReleaseGrip()
    {
        if (!hasGrip) return;
        joint.Live()?.Destroy();
        if (grabbedRigidBody != null && controller != null)
        {
            var fling = Maths.MoveTowards(Vector3.Zero, grabbedRigidBody.Velocity * FlingFactor, FastestFling);
            grabbedRigidBody.Push(fling * controller.throwStrengthMultiplier, PushKind.Velocity);
        }
        joint = null;
        grabbedRigidBody = null;
        hasGrip = false;
        if (controller != null) controller.hasObject = false;
    }

    /// <summary>Empty, because a segment does nothing in a frame.</summary>
    public void SegmentUpdate(Vector3 position) { }

    internal void FindParts()
    {
        if (thisRigidbody == null) thisRigidbody = Get<Body>();
        if (thisCollider == null) thisCollider = Get<Collider>();
    }

    protected override void OnEnabled() => FindParts();

    protected override void OnStarted()
    {
        FindParts();
        if (thisRigidbody == null || thisCollider == null) return;
        boundsOffset = Transform.PointToLocal(thisCollider.Bounds.Centre);
        (tentacleLayer, actorLayer) = (Layers.Find("Tentacle"), Layers.Find("Actor"));
    }

    protected override void OnTriggerEntered(Collider other)
    {
        if (!NetworkServer.active || hasGrip || controller == null || controller.hasObject || other == null || thisRigidbody == null)
            return;
        var thing = other.GameObject;
        if (other.Body.Live() is not { Mass: > 1 } body || thing.Layer == tentacleLayer || !controller.CanGrabObject(thing)) return;
        var reference = thing.Get<InteractableObjectReference>();
        var record = (reference != null ? reference.interactableObject : thing.Get<InteractableObject>()).Live();
        if (reference != null && record == null) return;
        if (record != null && (record.ignoreStageHazards || record.priorityModifier == InteractableObject.Priority.Ignore)) return;

        joint = thisRigidbody.Grip(body, thing.Layer == actorLayer ? controller.playerGripStrength : controller.environmentGripStrength);
        grabbedRigidBody = body;
        hasGrip = true;
        if (record != null) record.SignalOnGrab(joint);
        controller.SetGrabbedObject(thing);
        if (controller.grabAudioData != null) CritterExtensions.Play(controller.grabAudioData.GetClip(), Transform, HeardWithin, HeardUpTo);
    }

    protected override void OnContactBegan(Contact contact)
    {
        if (NetworkServer.active && controller != null && contact.OtherBody.Live() is { } other && other.GameObject.Layer == actorLayer
            && contact.RelativeVelocity.Length() > LeastProvokingSpeed)
            controller.AttackNewTarget(other);
    }

    protected override void OnJointBroke(Joint broken, float force)
    {
        if (NetworkServer.active) ReleaseGrip();
    }

    void ApplyStateTarget()
    {
        if (controller == null) return;
        (rootTargetPos, moveSpeedModifier) = state switch
        {
            State.Idle => (controller.idlePosition, controller.IdlePosMoveFactor),
            State.Retreting => (controller.retretePosition, controller.RetreatPosMoveFactor),
            State.Flailing => (controller.attackPosition, controller.FlailPosMoveFactor),
            State.AttackingTarget or State.AttackingEnviroment => (controller.attackPosition, controller.AttackPosMoveFactor),
            _ => (rootTargetPos, moveSpeedModifier),
        };
        moveSpeedModifier += Dice.Shared.Range(-controller.MoveFactorVariation, controller.MoveFactorVariation);
    }
}
