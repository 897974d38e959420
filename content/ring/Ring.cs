/*
 * Describes the stage in `Row` and assembles it in `Build`. The mat comes early because ropes,
 * start places and the drum's spring refer to it, and the applause because the entrance, the
 * stands and the schedule use it. The end of `Build` sets that schedule by percent: gifts at 25,
 * the upper ropes snap at 50, the others at 75, and the mat begins to tilt at 100. Scenery goes
 * through `VisualOnly`, so nothing on which the fight depends may be built there.
 */
using KZ.Achievements;
using KZ.Content.Music;
using KZ.Data.Loading;
using KZ.Game;
using KZ.Gamemodes;
using Skein.Pooling;
using Voriz;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>
/// The stage Ring: a circus ring on a drum. Its ropes throw a bruiser back in, so one must go over them, and a big screen shows it.
/// </summary>
public static class Ring
{
    public const string Key = "Ring";

    /// <summary>The distances from the middle to the ropes and to the edge, and the height of the sawdust.</summary>
    internal const float Ropes = 4.5f, Apron = 5.1f, Ground = -2.6f;

    const GameModeEnum Modes = GameModeEnum.Melee | GameModeEnum.CrewMelee | RingEntrance.Modes;

    public static StageRow Row => new(Key, Build)
    {
        LocalModes = Modes,
        NetworkModes = Modes,
        Data = static () => new SceneData { RumbleData = DefaultStage.LineUp(secondsApart: 12) },
        Sound = new(Tunes.Galop, Ambience.Circus),
        View = new StageView(new Vector3(3.7f, 3.9f, -8.6f), new Vector3(1.9f, 0, -0.6f), Angle: 42),
    };

    static void Build(Stage stage)
    {
        stage.Light(BigTop.Light).CameraOffsets(new(0, 6, -16), new(14, 7.5f, -8), new(-14, 7.5f, -8)).Framing(WithTheScreen);
        stage.Cylinder("Floor", new(0, Ground - 1, 0), BigTop.Radius, 1, Stuff.Sand).Unseen().Target(false);
        stage.Cylinder("Drum", new(0, Ground, 0), BigTop.DrumRadius, 1.39f, Stuff.Wood).Unseen().Ungrabbable();
        stage.KillFloor("Sawdust", below: Ground + 0.4f);

        var mat = Mat(stage);
        // The order matters: `ropes[0]` is the highest tier, which snaps first, and the other two
        // follow together.
        Rope[][] ropes = [Tier(stage, mat, 1.25f, Cherry), Tier(stage, mat, 0.82f, Cream), Tier(stage, mat, 0.4f, Slate)];
        var crowd = new GameObject("Applause").Add<Applause>();
        stage.Starts(mat.Around(8, radius: 3.1f));
        stage.Hills(mat.Spot());
        RingEntrance.Build(stage, RingScreen.Build(stage), crowd);
        Playthings(stage);
        BackForMore(stage);
        stage.Mirror(side => TelevisionCamera(stage, new(side * 8.2f, 1.1f, 5)));
        stage.VisualOnly(() => BigTop.Build(stage, mat, crowd));

        var gifts = Gifts();
        stage.At(25, Escalation.Minor, warn: crowd.Cheer, then: () => stage.Run(ThrowIn(gifts)));
        Snap(stage, 50, ropes[0]);
        Snap(stage, 75, [.. ropes[1], .. ropes[2]]);
        // `mat.Add<TiltingMat>()` runs now, while the stage is built; only `Begin` waits. The lead
        // equals the drum roll, so the tilt starts on the cymbal.
        stage.At(100, Escalation.Final, warn: () => crowd.DrumRoll(mat), then: mat.Add<TiltingMat>().Begin, lead: Applause.RollSeconds);
    }

    /// <summary>Frames the fight low in a wide picture, with the screen above it.</summary>
    static void WithTheScreen(KerfuffleZooGroupComposer view)
    {
        view.Get<VirtualCamera>()!.Lens = new LensSettings(40);
        view.m_MinimumDistance = 16.5f;
        view.m_MaximumDistance = 22;
        view.ScreenY = 0.61f;
    }

    static Piece Mat(Stage stage)
    {
        var mat = stage.Floor("Apron", x: Apron, z: Apron, top: -0.004f, Stuff.Wood.Dyed(Cherry).Printed(BigTop.Valance));
        var top = mat.Bounds.Extents.Y;
        // The apron's top is at -0.004 in the stage and the canvas stands 0.004 above it. The
        // walking surface is thus at height 0, and the two tops do not flicker.
        var canvas = mat.Block("Mat", x: Ropes, y: (top - 0.3f, top + 0.004f), z: Ropes, Stuff.Canvas.Printed(BigTop.Star)).Target(false);
        // The corners of a square with half side 4.5 lie 4.5 × √2, about 6.36, from the middle;
        // the turn of 45 degrees puts the posts there.
        var posts = mat.Ring(4, new(0, top, 0), Ropes * MathF.Sqrt(2), turn: 45, build: (foot, _) =>
        {
            mat.Cylinder("Cap", foot + Vector3.UnitY * 1.34f, 0.36f, 0.16f, Stuff.Wood.Dyed(Ochre));
            return mat.Cylinder("Post", foot, 0.22f, 1.34f, Stuff.Wood.Dyed(Cream).Printed(Print.Stripes(Cherry, 0.17f, slant: 60)));
        });
        // The navigation mesh ends at the ropes, to which computer bruisers carry their victims.
        StagePaths.MovingMesh(mat.Driven().Object, null, [canvas.Collider!, .. posts.Select(static post => post.Collider!)]);
        for (var side = 0; side < 4; side++)
        {
            foreach (var along in (float[])[-2.4f, 0, 2.4f])
            {
                // Three points for each side, turned round the middle by 90 degrees at a time.
                // They lie at 4.7, between the ropes at 4.5 and the edge at 5.1.
                var at = Vector3.Transform(new Vector3(along, top + 1, Ropes + 0.2f), Maths.FromEuler(0, side * 90, 0));
                mat.Group(KZPuntosLanzamiento.Etiqueta, at).Object.Tag = KZPuntosLanzamiento.Etiqueta;
            }
        }
        return mat;
    }

    static Rope[] Tier(Stage stage, Piece mat, float height, Colour dye) =>
        [.. Enumerable.Range(0, 4).Select(side => Rope.Tie(stage, mat, side * 90, height, Stuff.Yarn.Dyed(dye)))];

    /// <summary>
    /// `CatchingUp` is read when the ropes snap, not when this method is called, because it stands
    /// inside the lambda.
    /// </summary>
    static void Snap(Stage stage, float percent, Rope[] ropes) => stage.At(percent, Escalation.Major, lead: Rope.Strains,
        warn: () => Array.ForEach(ropes, static rope => rope.Strain()),
        then: () => Array.ForEach(ropes, rope => rope.Snap(unseen: stage.CatchingUp)));

    static void Playthings(Stage stage)
    {
        stage.Toy(Stool, at: new(-3.6f, 0, 3.6f));
        stage.Toy(Stool, at: new(3.6f, 0, -3.6f));
        foreach (var at in (Vector3[])[new(3.75f, 0, 3.35f), new(3.35f, 0, 3.75f), new(3.3f, 0, 3.3f)]) stage.Toy(Toys.Skittle, at);
        stage.Toy(Toys.BeachBall, at: new(-3.45f, 0, -3.45f));
    }

    /// <summary>A tub on which a circus lion sits.</summary>
    static GameObject Stool() => Piece.Make("Stool", static stool =>
    {
        var zigzag = Print.Stripes(Cream, 0.16f, slant: 25).On(Faces.Sides);
        stool.Cylinder("Tub", new(0, -0.25f, 0), 0.4f, 0.44f, Stuff.Wood.Dyed(Teal).Printed(zigzag), top: 0.29f);
        stool.Cylinder("Seat", new(0, 0.18f, 0), 0.33f, 0.08f, Stuff.Wood.Dyed(Ochre));
        stool.Toy(14);
    });

    static Pool Gifts()
    {
        // Each call of the factory takes the next kind, so the five gifts all differ.
        // `kinds.Count` is read before the first call; a sixth call would throw on the empty
        // queue.
        var kinds = new Queue<Func<GameObject>>([Toys.Cushion, Toys.Crayon, Toys.SpinningTop, Toys.CottonReel, Toys.Domino]);
        return Pools.Synced("Gifts", kinds.Count, () => kinds.Dequeue()());
    }

    /// <summary>Throws presents from the stands onto the mat, one after the other.</summary>
    static IEnumerator<Wait> ThrowIn(Pool gifts)
    {
        const float flight = 1.2f;
        // Ends when the pool has no gift left, or without authority, so clients throw nothing. The
        // flipped sign makes gifts come from alternate sides.
        for (var side = 1; Stage.HasAuthority && gifts.GetNext() is { } gift; side = -side)
        {
            var toy = gift.GetItemObject();
            var from = Seats.PointAt(side * Dice.Shared.Range(35f, 100f), 13, y: 0.5f);
            // Adding a sixth of `from` moves the target about 2.2 towards the thrower, so a gift
            // is aimed at most about 3.7 from the middle, within the ropes.
            var to = Seats.PointAt(Dice.Shared.Range(0f, 360f), Dice.Shared.Range(0f, 1.5f), y: 0.4f) + from / 6;
            toy.Transform.Position = from;
            gift.PostSpawn();
            // Solves to = from + v·t + g·t²/2 for v, so the gift arrives after 1.2 seconds if
            // nothing stops it.
            toy.Get<Body>()!.Velocity = (to - from) / flight - Physics.Gravity * (flight / 2);
            yield return 0.6f;
        }
    }

    /// <summary>
    /// Adds an achievement for a comeback: from beyond the ropes back onto the mat within eight seconds, and alive three seconds later.
    /// </summary>
    static void BackForMore(Stage stage)
    {
        var outside = stage.Ring(4, default, Apron + 0.35f, (at, _) =>
            stage.Trigger("Outside", (at.X - Apron, at.X + Apron), (Ground, 1), (at.Z - 0.3f, at.Z + 0.3f)));
        // Stops 0.6 short of the ropes, so a waist right at them does not count as back.
        var inside = stage.Trigger("Inside", Ropes - 0.6f, (0, 1.5f), Ropes - 0.6f);
        new GameObject("Back for more").Add<AchievementTriggerDetector>(feat =>
        {
            // Must equal the id in `PlatformContent`.
            feat.RelatedAchievementName = "ACHIEVEMENT_BACK_FOR_MORE";
            // Outside has to come first; stepping from the mat out to the apron is not enough.
            feat.OrderImportant = true;
            feat.ElementTriggerReqNum = 2;
            feat.TriggerRequirements = [Entering(outside), Entering(inside)];
            // Survival is expressed by its opposite: three seconds later the state must not be
            // `Dead`.
            feat.AddPostCondition(new("Alive", ConditionArchtypes.BruiserState, 3, false) { targetState = Actor.ActorState.Dead });
        });

        static AchievementTrigger Entering(params Piece[] volumes) => new()
        {
            TriggerType = AchievementTriggerType.OnSpecificBruiserPartEnter,
            ActorListenPart = [BodyEnum.Waist],
            TriggerColliders = [.. volumes.Select(static volume => volume.Object.Get<Collider>()!)],
            TriggerCancelTime = 8,
        };
    }

    /// <summary>Adds a television camera. It looks along its own y, and a weak spring keeps its reels on top.</summary>
    static void TelevisionCamera(Stage stage, Vector3 at)
    {
        Stuff tin = Stuff.Tin.Dyed(Slate), dark = Stuff.Plastic.Dyed(Ink);
        var camera = stage.Block("Television camera", new Vector3(0, -0.55f, 0) + at, new Vector3(0.7f, 1.1f, 0.8f), tin);
        camera.Cylinder("Lens", new(0, 0.55f, 0), 0.2f, 0.45f, dark, top: 0.36f).Scenery();
        camera.Ball("Glass", new(0, 0.86f, 0), 0.25f, Stuff.China.Dyed(Sky)).Scenery();
        camera.Ball("Light", new(0.24f, 0.56f, -0.28f), 0.08f, Stuff.Plastic.Dyed(Coral).Glowing()).Scenery();
        camera.Mirror(end => camera.Cylinder("Reel", new(0, end * 0.36f - 0.1f, -0.72f), 0.36f, 0.2f,
            Stuff.Tin.Dyed(Cream).Printed(Print.Dots(Ink, 0.26f, 0.5f))).Turned(0, 0, 90).Scenery());
        // The pitch of 90 degrees lays its own y, the lens axis, level, and the yaw points it at
        // the middle: about -121 degrees for the camera at x = 8.2, z = 5. Gravity is off so that
        // the weak joint drive need not carry a mass of 5.
        camera.Turned(90, MathF.Atan2(-at.X, -at.Z) * Maths.ToDegrees, 0).BallJointed(default, new JointDrive(1, 1), mass: 5).Ungrabbable()
            .With<SecurityCamera>().Body.UsesGravity = false;
        // The legs only look like a support; the joint holds the camera, so they can be left out
        // where nothing is drawn.
        stage.VisualOnly(() =>
        {
            for (var leg = 0; leg < 3; leg++)
                stage.Rod("Leg", at - Vector3.UnitY * 0.4f, at with { Y = Ground } + Seats.PointAt(leg * 120, 1.1f), 0.07f, Stuff.Wood);
        });
    }
}
