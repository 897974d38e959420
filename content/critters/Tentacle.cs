using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The arms of the knitted octopus: twelve bodies under one striped skin, with buttons for suckers. The water lies at 0.</summary>
public static class Tentacle
{
    /// <summary>The height of the root of a tentacle that is not in play.</summary>
    public const float Hidden = -16;

    const int Count = 12;
    const float Apart = 0.8f, Thickest = 0.42f, Thinnest = 0.2f, Reach = 0.25f, Spring = 1500;

    public static Colour Wool => new(0.70f, 0.33f, 0.58f);

    /// <summary>Adds a tentacle that lies hidden below a point of the surface.</summary>
    /// <param name="facing">Degrees from +z to the side with the suckers.</param>
    public static TentacleController Add(Stage stage, float x, float z, float facing)
    {
        var arm = stage.Group("Tentacle", new(x, Hidden, z), new(0, facing, 0));
        var mind = arm.Add<TentacleController>(Tune);
        mind.searchArea = arm.Group("Search area", new(0, 1.5f - Hidden, 0)).Transform;
        var chain = new Piece[Count];
        for (var i = 0; i < Count; i++) chain[i] = Segment(arm, i, i > 0 ? chain[i - 1] : null, mind);
        mind.segments = [.. chain.Select(static segment => segment.Object.Get<TentacleSegment>())];
        arm.SyncedOn("Tentacle");
        if (z < 0) arm.Fades();

        arm.Add<TentacleShow>().Wire(stage, mind);
        stage.VisualOnly(() => CritterSkin.Soft(arm.Object, [.. chain.Select(static segment => segment.Transform)], Apart, Knitting(Count)));
        return mind;
    }

    /// <summary>Adds the component that lets the tentacles enter one by one. Call it once in a stage.</summary>
    public static TentacleMechanics Pace(Stage stage, params TentacleController[] tentacles) => stage.Group("Octopus's temper")
        .With<TentacleSegmentManager>(manager => manager.m_TentacleControllers.AddRange(tentacles)).Add<TentacleMechanics>(pace =>
        {
            pace.tentacles = [.. tentacles];
            pace.minStartDelay = 12;
            pace.maxStartDelay = 20;
            pace.roundTimeAdjustment = 100;
            pace.disabledPosition = pace.retretePosition = Vector3.UnitY * Hidden;
            (pace.idlePosition, pace.attackPosition) = (new(0, -6.5f, 0), new(0, -2.5f, 0));
            pace.startingIdleTime = 12;
            pace.startingAttackTime = 6;
            pace.startingTargetedAttackChance = 30;
        });

    /// <summary>The mesh for the last segments of an arm, standing on the origin with the suckers towards +z.</summary>
    internal static StuffSet Knitting(int segments)
    {
        const int ringsPerStripe = 3;
        var skin = new StuffSet();
        var length = (segments - 1) * Apart + 0.4f;
        var stripes = segments * 2 - 1;
        float RadiusAt(float y) => RadiusOf(y / Apart + Count - segments) + 0.02f;

        // Each stripe has vertices of its own, so that the colours meet sharply.
        List<Vector2> profile = [];
        List<Colour> dyes = [];
        for (var stripe = 0; stripe < stripes; stripe++)
        {
            for (var ring = 0; ring <= ringsPerStripe; ring++)
            {
                var y = (stripe + Math.Min(ring / (float)ringsPerStripe, 0.97f)) * length / stripes;
                profile.Add(new(RadiusAt(y), y));
            }
            dyes.Add(stripe % 3 == 2 ? Cream : Wool);
        }
        for (var i = 1; i <= 4; i++)
            profile.Add(new Vector2(MathF.Cos(i * MathF.PI / 8), MathF.Sin(i * MathF.PI / 8)) * RadiusAt(length) + new Vector2(0, length));
        profile[^1] = profile[^1] with { X = 0 };
        var tube = MeshKit.Lathe([.. profile], 14);
        tube.Colours = Array.ConvertAll(tube.Positions, point => dyes[Math.Min((int)(point.Y / length * stripes + 0.01f), stripes - 1)]);
        skin.Add(Stuff.Knit.Scaled(0.8f), tube);

        for (var i = 0; i < stripes * 2 - 1; i++)
        {
            var y = (i + 1) * length / stripes / 2;
            var turn = (i % 2 * 2 - 1) * 27;
            skin.Add(Button(i % 5 == 0 ? Butter : Pink), Seats.PointAt(turn, RadiusAt(y), y), new(90, turn, 0), RadiusAt(y) * 0.42f);
        }
        return skin;
    }

    /// <summary>A button of radius 1, lying flat.</summary>
    internal static StuffSet Button(Colour dye) => new StuffSet()
        .Add(Stuff.China.Dyed(dye), MeshKit.Lathe([new(0.9f, -0.2f), new(1, 0.2f), new(0.85f, 0.36f), new(0.66f, 0.2f), new(0, 0.2f)], 10))
        .Add(Stuff.China.Dyed(Plum), MeshKit.Box(0.7f, 0.1f, 0.16f, 0), new(0, 0.22f, 0), new(0, 45, 0))
        .Add(Stuff.China.Dyed(Plum), MeshKit.Box(0.7f, 0.1f, 0.16f, 0), new(0, 0.22f, 0), new(0, -45, 0));

    static float RadiusOf(float segment) => Maths.Lerp(Thickest, Thinnest, segment / (Count - 1));

    static Piece Segment(Piece arm, int number, Piece? below, TentacleController mind)
    {
        var radius = RadiusOf(number);
        var segment = arm.Group($"Segment {number}", new(0, number * Apart, 0))
            .With<CapsuleCollider>(capsule => (capsule.Radius, capsule.Height) = (radius, Apart + radius))
            .With<Body>(static body =>
            {
                body.Mass = 20;
                body.UsesGravity = false;
                body.Drag = 1;
                body.SpinDrag = 2;
                body.Kinematic = true;
            })
            .With<TentacleSegment>(made =>
            {
                made.controller = mind;
                made.rootSegment = below is null;
                made.tipSegment = number == Count - 1;
            });
        segment.Interactable.damageModifier = InteractableObject.Damage.Ignore;
        // The root segment would never let go, so it must not grab anything.
        if (below is null) return segment;
        return segment.With<CapsuleCollider>(feeler =>
        {
            feeler.Radius = radius + Reach;
            feeler.Height = Apart + radius + 2 * Reach;
            feeler.Trigger = true;
        }).With<ConfigurableJoint>(socket =>
        {
            socket.MoveX = socket.MoveY = socket.MoveZ = JointMotion.Locked;
            socket.Connected = below.Body;
            socket.Anchor = new(0, -Apart / 2, 0);
            socket.TurnDrive = new(Spring, Spring / 10);
        });
    }

    static void Tune(TentacleController mind)
    {
        mind.attackForce = 600;
        mind.idleForce = 100;
        mind.retreteForce = 20;
        mind.shrugForce = 300;
        mind.maxVelocity = 7;
        mind.maxAngularVelocity = 5;
        mind.MoveThreshold = 0.1f;
        mind.idlePosition = mind.attackPosition = mind.retretePosition = Vector3.UnitY * Hidden;
        mind.IdlePosMoveFactor = 1;
        mind.AttackPosMoveFactor = 1;
        mind.FlailPosMoveFactor = 1;
        mind.RetreatPosMoveFactor = 0.4f;
        mind.searchRadius = 6;
        mind.InterestTime = 2;
        mind.flailInterestTime = 1.5f;
        (mind.ActorTargettingLayerMask, mind.EnvironmentTargetingLayerMask) = (Layers.Mask("Actor"), Layers.Mask("Actor", "Default"));
        mind.playerGripStrength = 30_000;
        mind.environmentGripStrength = 30_000;
        mind.throwStrengthMultiplier = 1;
        mind.minGrabHeight = -1.5f;
        mind.releaseHeight = -4.5f;
        mind.throwHeight = 5.5f;
        mind.FlailReleaseChanceTimer = 3;
        mind.DragReleaseChanceTimer = 6;
        mind.ReleaseTimerVariance = 1;
        mind.idleTime = 12;
        mind.attackTime = 6;
        mind.flailTime = 5;
        mind.retreatingTime = 10;
        mind.dragToDepthsTime = 8;
        mind.ForceReleaseTime = 12;
        mind.forgivePlayerChance = 10;
        mind.IdleToFlail = 30;
        mind.grabAudioData = Sea.Sound("sucker-pop", 0.4f);
    }
}
