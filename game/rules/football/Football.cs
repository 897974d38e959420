using Audio;
using KZ.Networking.Utils.Spawn;
using Voriz;
using Wire;

/// <summary>The football, which bruisers dribble, kick and head. Its rules run on the server; clients only play its effects.</summary>
public sealed class Football : NetworkBehaviour
{
    public const float PlayMass = 50, PoppedMass = 200, Fastest = 14;

    const int RpcSetBallColorHash = 0x1f0b7a31, RpcOnBallPoppedHash = 0x2c64d9e7, RpcOnResetBallHash = 0x5a83c10d;
    const float KickLift = 6, HeaderLift = 8, KickSpeed = 8, StrikeSeconds = 0.5f, RiseSeconds = 0.5f, FloatHeight = 2.5f;

    public ParticleSystem? ballParticleSystem;
    public IReadOnlyList<AudioClip> popClip = [], raspClip = [];
    public Material? defaultMaterial, overtimeMaterial;

    /// <summary>The camera's target: it follows the ball, and glides ahead to the spawn point while the ball is popped.</summary>
    public CMTargetObject? CameraHelperTarget;

    /// <summary>The nearest hips at the ball in this physics step, and their bruiser.</summary>
    Transform? targetTransform;
    Actor? actor;

    Body thisRigidbody = null!;
    MeshRenderer? thisRenderer;
    InteractableObject? interactableObject;
    KZSpawnPoint? spawnPoint;
    Vector3 cachedScale, lastDirection, _CamResetVelocity;
    bool popped, kick, head, _ResetCamera;
    float resetDelay, verticalForceDamperTimer;

    /// <summary>The bruiser whose kick or header is under way.</summary>
    Actor? striker;

    static Football()
    {
        RegisterRpcDelegate<Football>(RpcSetBallColorHash, static (ball, reader) => ball.RpcSetBallColor(reader.ReadBoolean()));
        // The host has played these effects already.
        RegisterRpcDelegate<Football>(RpcOnBallPoppedHash, static (ball, _) =>
        {
            if (!NetworkServer.active) ball.RpcOnBallPopped();
        });
        RegisterRpcDelegate<Football>(RpcOnResetBallHash, static (ball, _) =>
        {
            if (!NetworkServer.active) ball.RpcOnResetBall();
        });
    }

    /// <summary>The ball of this stage, on every machine; null before it has been spawned.</summary>
    public static Football? Current { get; private set; }

    public bool HasPopped => popped;
    public Vector3 Position => Transform.Position;

    /// <summary>The ball that a collider belongs to; null on clients, for triggers and for a popped ball.</summary>
    public static Football? InPlay(Collider collider) =>
        NetworkServer.active && !collider.Trigger && collider.Get<Football>() is { HasPopped: false } ball ? ball : null;

    public void SetSpawnPoint(KZSpawnPoint point)
    {
        spawnPoint = point;
        thisRigidbody.Position = point.Transform.Position;
    }

    /// <summary>Pops the ball: it floats, spins and shrinks until it is reset.</summary>
    public void PopBall()
    {
        RpcOnBallPopped();
        SendRPCInternal(StartRpc(RpcOnBallPoppedHash), Transport.ReliableChannel, nameof(RpcOnBallPopped));
        _ResetCamera = popped = true;
    }

    /// <summary>Puts the ball back into play at its spawn point.</summary>
    public void ResetBall(bool overtime)
    {
        RpcOnResetBall();
        SendRPCInternal(StartRpc(RpcOnResetBallHash), Transport.ReliableChannel, nameof(RpcOnResetBall));

        ShakeOffHands();
        popped = false;
        _ResetCamera = false;
        kick = false;
        head = false;
        targetTransform = null;
        Transform.LocalScale = cachedScale;
        thisRigidbody.Kinematic = false;
        thisRigidbody.UsesGravity = true;
        thisRigidbody.Mass = PlayMass;
        thisRigidbody.Velocity = thisRigidbody.Spin = Vector3.Zero;
        if (spawnPoint != null) thisRigidbody.Position = spawnPoint.Transform.Position;
        EnableCameraTracking();

        var writer = StartRpc(RpcSetBallColorHash);
        writer.Write(overtime);
        SendRPCInternal(writer, Transport.ReliableChannel, nameof(RpcSetBallColor));
    }

    public void EnableCameraTracking() => Track(true);
    public void DisableCameraTracking() => Track(false);

    protected override void OnCreated()
    {
        (Current, Enabled) = (this, NetworkServer.active);
        thisRigidbody = Get<Body>()!;
        thisRenderer = Get<MeshRenderer>();
        interactableObject = Get<InteractableObject>();
        cachedScale = Transform.LocalScale;
    }

    protected override void OnStarted()
    {
        if (CameraHelperTarget != null) CameraHelperTarget.Transform.SetParent(null);
    }

    protected override void OnStep()
    {
        thisRigidbody.Velocity = Vector3.Clamp(thisRigidbody.Velocity, new Vector3(-Fastest), new Vector3(Fastest));
        if (interactableObject != null)
            interactableObject.damageModifier = popped ? InteractableObject.Damage.Punch : InteractableObject.Damage.Default;

        verticalForceDamperTimer = thisRigidbody.Velocity.Y > 0 ? verticalForceDamperTimer + Clock.Step : 0;
        if (verticalForceDamperTimer > RiseSeconds) thisRigidbody.Push(new Vector3(0, -2, 0), PushKind.Velocity);

        if (popped) Deflate();
        else Roll();
        if (_ResetCamera) GlideCamera();
    }

    protected override void OnTriggerStay(Collider other)
    {
        if (!Enabled || other.Name != "actor_hips_collider") return;
        // In a scrum the nearest bruiser dribbles, whatever the order of the trigger callbacks.
        if (targetTransform != null && DistanceTo(targetTransform) <= DistanceTo(other.Transform)) return;
        targetTransform = other.Transform;
        actor = other.GetInParents<Actor>();

        float DistanceTo(Transform hips) => Vector3.DistanceSquared(hips.Position, Position);
    }

    // Contact callbacks run before trigger callbacks, so this step's hips are not known yet. The part that hit the ball says whose blow it
    // is.
    protected override void OnContactBegan(Contact contact)
    {
        if (!Enabled || popped || contact.Other.GetInParents<Actor>() is not { IsLimp: false } player) return;
        var part = contact.Other.Transform;
        var body = player.bodyHandeler;
        var driver = player.controlHandeler;
        var isLeg = part == body.LeftLeg.PartTransform || part == body.RightLeg.PartTransform;

        float lift;
        if (isLeg && (IsKicking(driver) || (kick && striker == player))) lift = KickLift;
        else if (part == body.Head.PartTransform && (driver.headbutt || (head && striker == player))) lift = HeaderLift;
        else return;
        var follow = striker == player ? lastDirection : Vector3.Zero;
        thisRigidbody.Push((driver.direction * KickSpeed + Vector3.UnitY * lift + follow) * contact.Points.Length, PushKind.Velocity);
    }

    protected override void OnDestroyed()
    {
        if (ReferenceEquals(Current, this)) Current = null;
        if (CameraHelperTarget != null) CameraHelperTarget.GameObject.Destroy();
    }

    static bool IsKicking(ControlHandeler driver) => driver.leftKick || driver.rightKick;

    void Deflate()
    {
        thisRigidbody.UsesGravity = false;
        thisRigidbody.Mass = PoppedMass;
        thisRigidbody.Push(Position.Y < FloatHeight ? Transform.Up : -Vector3.UnitY, PushKind.Velocity);
        thisRigidbody.TwistLocal(new Vector3(Dice.Shared.Range(-10f, 10f), 0, Dice.Shared.Range(-10f, 10f)), PushKind.Velocity);
        var smaller = Transform.LocalScale - new Vector3(0.125f, 1 / 14f, 0.125f) * Clock.Step;
        Transform.LocalScale = Vector3.Clamp(smaller, new Vector3(0.01f), new Vector3(0.5f));
    }

    void Roll()
    {
        if (targetTransform != null && actor != null) Dribble(targetTransform, actor);
        targetTransform = null;
        actor = null;
        lastDirection /= 2;
        if (lastDirection.LengthSquared() <= 0.05f) lastDirection = Vector3.Zero;
        if ((kick || head) && (resetDelay += Clock.Step) >= StrikeSeconds)
        {
            kick = false;
            head = false;
            resetDelay = 0;
        }
    }

    /// <summary>Keeps the ball at the feet of the bruiser behind it, and rolls it in the bruiser's direction.</summary>
    void Dribble(Transform hips, Actor player)
    {
        var driver = player.controlHandeler;
        var distance = Vector3.Distance(Position, hips.Position + hips.Forward * 0.75f);
        if (distance > 1.5f || player.IsLimp || driver.idle || player.actorState == Actor.ActorState.Idle) return;

        if (distance > 1) thisRigidbody.Push(Maths.Direction(hips.Position + hips.Forward * 0.5f - Position), PushKind.Velocity);
        thisRigidbody.Twist(new Vector3(driver.direction.Z, 0, -driver.direction.X) * 100);

        if (IsKicking(driver)) kick = true;
        else if (driver.headbutt) head = true;
        else return;
        striker = player;
        resetDelay = 0;
        lastDirection = driver.direction * 2;
    }

    void GlideCamera()
    {
        DisableCameraTracking();
        if (CameraHelperTarget == null || spawnPoint == null) return;
        var target = CameraHelperTarget.Transform;
        var goal = spawnPoint.Transform.Position;
        target.Position = Maths.SmoothDamp(target.Position, goal, ref _CamResetVelocity, 0.3f, Clock.Step);
        _ResetCamera = Vector3.Distance(target.Position, goal) > 0.3f;
    }

    void Track(bool on)
    {
        if (CameraHelperTarget != null) CameraHelperTarget.UpdateTarget = on;
    }

    /// <summary>
    /// Releases all grabs of the ball: when it jumps to its spawn point, an arm that held on would be torn across the pitch.
    /// </summary>
    void ShakeOffHands()
    {
        foreach (var holder in Actor.CachedActors)
        {
            if (holder.bodyHandeler.leftGrabRigidbody == thisRigidbody) holder.bodyHandeler.ResetLeftGrab();
            if (holder.bodyHandeler.rightGrabRigidbody == thisRigidbody) holder.bodyHandeler.ResetRightGrab();
        }
    }

    void RpcSetBallColor(bool overtime)
    {
        var material = overtime ? overtimeMaterial : defaultMaterial;
        if (thisRenderer != null && material != null) thisRenderer.SharedMaterial = material;
    }

    void RpcOnBallPopped()
    {
        ballParticleSystem.Live()?.Play();
        if (!NetworkClient.active || AudioController.Instance.Live() is not { } audio) return;
        var dice = Dice.Own($"pop {Clock.Now}");
        foreach (var clips in (ReadOnlySpan<IReadOnlyList<AudioClip>>)[raspClip, popClip])
            if (clips.Count > 0) audio.Play3DAt(dice.Pick(clips), Transform);
    }

    void RpcOnResetBall() => ballParticleSystem.Live()?.Stop();

    internal static void ResetStatics() => Current = null;
}
