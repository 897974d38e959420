using KZ.NetworkedInput;
using KZ.Networking.Sync;
using Skein.StateSync.Routers;
using Skein.StateSync.Syncs;
using Voriz;
using Wire;

namespace KZ.Content;

/// <summary>The template of the bruiser that all players use: its rig, its skin and all its components.</summary>
static class BruiserTemplate
{
    public const string Key = "Player";

    /// <summary>The pull that makes up for the drag of the rig on a moving floor. Measure it again when that drag changes.</summary>
    const float RidingPull = 1.65f;

    public static GameObject Build()
    {
        var rig = new BruiserRig();
        var root = rig.Root;
        new GameObject("helper_agent", new GameObject("helpers", root.Transform).Transform);
        var chest = root.Transform.FindDeep("actor_chest_collider")!;
        var shown = new GameObject("helper_camera_target", chest) { Tag = CameraTargets.Tag };
        shown.Transform.LocalPosition = new Vector3(0, -0.1f, 0);
        shown.Add<CMTargetObject>();
        shown.Add<StopFollowingFallen>();
        ToyFigure.Dress(root);

        root.Add<NetworkIdentity>();
        var actor = root.Add<Actor>(static actor => actor._aiProfile = SharedAssets.GetOrAdd("Plain profile", static () => new AIProfile()));
        root.Add<BodyHandeler_HumanoidMediumEctomorphv2>();
        root.Add<StatusHandeler>().statusBarPrefab = Application.DevelopmentBuild ? StatusBarTemplate.Template : null;
        BruiserSounds.Give(actor, root.Add<EffectsHandeler>());
        root.Add<Audio.FallingAudioEmitter>().fallSound = Sounds.SoundContent.Clip("falling-wind-loop");
        root.Add<InputState>();
        root.Add<Stuffing>();
        root.Add<RunningLegs>(legs => legs.Bones = CubSkeleton.Find(root.Transform));
        var rigParts = root.Transform.Find("colliders")!.GameObject;
        foreach (var collider in rigParts.GetAllInChildren<Collider>(inactive: true)) AddCollisionHandling(collider.GameObject, actor);
        foreach (var body in rigParts.GetAllInChildren<Body>(inactive: true)) AddBuoyancy(body.GameObject);
        Body[] bodies = [.. root.GetAllInChildren<Body>(inactive: true)];
        root.Add<MovingPlatformFix>(fix =>
        {
            fix.actor = actor;
            fix.rigidbodyParts = bodies;
            fix.forceAdjustment = RidingPull;
        });
        root.Add<FlamableActor>(fire =>
        {
            fire.actor = actor;
            fire.flamables = MakeFlamable(root, "head", "chest", "hips", "leftHand", "rightHand");
        });
        // Hands have a fixed joint, too, but a bruiser hangs from them, so they are not simply carried along.
        RagdollSync.AddTo(root, carried: static body =>
            body.GameObject.Name.Contains("ball") || (body.Get<Joint>() is FixedJoint && !body.GameObject.Name.Contains("Hand")));
        // This syncs a hat that has come off.
        root.Add<RigidbodySyncRouter>(static router =>
        {
            router.Lazy = true;
            router.DeltaThreshold = 0.01f;
            router.RotationThreshold = 2;
            router.CompactRotation = true;
        });
        root.Add<CostumeSyncHack>();
        if (!Application.Headless) root.Add<SeeingStars>();
        root.SetLayerBelow(Layers.Find("Actor"));
        return root;
    }

    static Flamable[] MakeFlamable(GameObject root, params string[] parts) =>
        Array.ConvertAll(parts, part => root.Transform.FindDeep($"actor_{part}_collider")!.GameObject.Add<Flamable>());

    /// <summary>Lets a part collide, hurt, grab and be grabbed.</summary>
    static void AddCollisionHandling(GameObject part, Actor actor)
    {
        var name = part.Name;
        var isHand = name.Contains("Hand");
        var isBall = name.Contains("ball");
        var feelsGround = isBall || name.Contains("Leg_") || name.Contains("waist") || name.Contains("stomach");
        part.Add<CollisionHandeler>(handler =>
        {
            handler.actor = actor;
            handler.damageCheck = handler.emitSounds = true;
            // About six good punches knock a bruiser out. Arms block part of a blow.
            handler.damageModifier = isHand || name.Contains("Arm") || name.Contains("Forarm") ? 0.25f : name.Contains("head") ? 0.6f : 0.52f;
            // As a foot, the ball makes soft sounds. It rolls, and touches the ground twice a second.
            if (isBall) handler.partType = CollisionHandeler.PartType.Foot;
            handler.grabCheck = isHand;
            handler.groundCheck = feelsGround;
        });
        if (isHand || name.Contains("Leg_") || name.Contains("head")) part.Tag = ElevatorBreak.HarmfulBody;
        if (isHand) part.Add<GrabCollisionHandler>();
        if (feelsGround) part.Add<GroundCollisionHandler>();
        if (!isBall) AddInteraction(part);
    }

    /// <summary>
    /// Gives a part buoyancy. All bodies need it, or the others drag them down. Only the hips splash, and only the head leaves rings.
    /// </summary>
    static void AddBuoyancy(GameObject part) => part.Add<SimpleBuoyancy>(buoyancy =>
    {
        var isHead = part.Name.Contains("head");
        buoyancy.lift = 1.3f;
        buoyancy.height = isHead ? 0.48f : 0.3f;
        buoyancy.width = 0.8f;
        buoyancy.marks = isHead ? SimpleBuoyancy.Marks.Rings : part.Name.Contains("hips") ? SimpleBuoyancy.Marks.Splash : default;
    });

    static void AddInteraction(GameObject part) => part.Add<InteractableObject>(record =>
    {
        record.interactableObjectData.partOfRagdoll = true;
        record.interactableObjectData.triggerBudBud = part.Name.Contains("Hand");
        // A bruiser that is held or hit by a limb hardly moves, so hands and feet prefer head and body as their targets.
        var isLimb = part.Name.Contains("left") || part.Name.Contains("right");
        record.priorityModifier = isLimb ? InteractableObject.Priority.Low : InteractableObject.Priority.Medium;
    });
}
