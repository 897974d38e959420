using Audio;
using KZ.Achievements;
using KZ.Content.Sounds;
using KZ.Game.AI;
using KZ.Game.Tool;
using KZ.Game.Tool.ActorEvents;
using KZ.Gamemodes;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The gangway for entrants: through a shutter, onto a springboard, and over the ropes.</summary>
static class RingEntrance
{
    public const GameModeEnum Modes = GameModeEnum.Rumble | GameModeEnum.BigFight;

    /// <summary>
    /// The measures of the gangway: half its width; along z its front end, the springboard, the shutter and its back end.
    /// </summary>
    const float Side = 1.2f, Front = 6.2f, Board = 6.8f, Gate = 9, Back = 12;

    /// <summary>The distance from the springboard's middle within which a bruiser's waist is thrown.</summary>
    const float BoardReach = 0.8f;

    /// <summary>Builds the gangway. Call this when the stage has its starts: in modes with entrants nobody respawns at those.</summary>
    public static void Build(Stage stage, CloseUp closeUp, Applause crowd)
    {
        var onTheMat = stage.Points.Where(static point => point.SpawnPointType == SpawnPoints.Respawn).ToList();
        var way = stage.Group("Gangway");
        var floor = Walls(way);
        stage.Respawns([.. from x in (float[])[-0.55f, 0.55f] from z in (float[])[1.3f, 2.4f] select floor.Spot(x, z)]);
        OnlyIn(~Modes, onTheMat.Select(static point => point.GameObject));
        OnlyIn(Modes, [way.Object]);
        Shutter(way);

        // Without a timer the zone shows no numbers, and protects until it is switched off.
        var backstage = way.Trigger("Backstage", Side, (0, 2.5f), (Gate - 1, Back));
        backstage.Add<InvulnerableZone>(zone =>
        {
            zone._bounds = backstage.Object.Get<Collider>();
            zone._timer = 0;
            zone._invulnerable = true;
        });
        var count = CountForDawdlers(way);
        Pass(backstage, count);

        Component[] letIn =
        [
            way.Add<OnTriggerTimedStop>(stop => stop._target = count),
            way.Add<HealthPowerupSetter>(static safe => safe._setInvulnerable = true),
        ];
        var spring = way.Add<JumpPad>(pad => (pad._landTarget, pad._force) = (way.Group("Landing", new(0, 2, 2)).Transform, new(250, 800)));
        var board = way.Group("Springboard", new(0, 0.6f, Board))
            .With<CapsuleCollider>(static reach =>
            {
                reach.Radius = BoardReach;
                reach.Height = 3;
                reach.Trigger = true;
            });
        var thrown = Pass(board, [spring, way.Add<NotifyBruiserInfo>(static name => name._forTime = 3), closeUp, .. letIn])._event;
        thrown.Add(crowd.Cheer);
        thrown.Add(() => Sound("boing", Board));
        way.VisualOnly(() => thrown.Add(Trimmings(way).Fire));
        // This trigger is for a bruiser who has climbed round the springboard.
        Pass(way.Trigger("Over the mat", Ring.Apron, (-1, 4), Ring.Apron), letIn);
    }

    static void OnlyIn(GameModeEnum modes, IEnumerable<GameObject> things) => new GameObject("Modes")
        .Add<GamemodeEnabled>(off =>
        {
            off._neededMode = ~modes;
            off._enableItems = false;
            off._bothSides = [.. things];
        });

    /// <summary>Passes every bruiser who enters a volume to some responders, each time.</summary>
    static OnTriggerEnterEvent Pass(Piece volume, params Component[] responders) => volume.Add<OnTriggerEnterEvent>(trigger =>
        (trigger._triggerLimit, trigger._bruiserEventsSerializable) = (OnActorEventBase.TriggerLimits.None, [.. responders]));

    static Piece Walls(Piece way)
    {
        var paint = Stuff.Wood.Dyed(Cream);
        way.Mirror(side =>
        {
            Interval wall = (side * Side, side * (Side + 0.2f));
            way.Block("Wall", wall, (-0.3f, 1.1f), (Board + 0.6f, Back), Stuff.Wood.Dyed(Teal).Printed(Print.Dots(Cream, 0.7f))).Ungrabbable();
            way.Block("Gatepost", (side * (Side - 0.02f), side * (Side + 0.4f)), (Ring.Ground, 2.3f), (Gate - 0.2f, Gate + 0.2f), paint);
        });
        way.Block("Lintel", x: Side + 0.55f, y: (2.3f, 2.75f), z: (Gate - 0.28f, Gate + 0.28f), Stuff.Wood.Dyed(Ochre));
        way.Block("Back wall", x: Side, y: (0, 2.6f), z: (Back, Back + 0.3f), paint).Unseen().Ungrabbable();
        return way.Floor("Boards", x: Side, z: (Front, Back), top: 0, Stuff.Planks, thick: 0.35f);
    }

    /// <summary>Adds a shutter. It is open while anything lies on its pressure plate, which extends below its lowest slat.</summary>
    static void Shutter(Piece way)
    {
        var shutter = way.Group("Shutter", new(0, 0, Gate));
        shutter.Row(5, new(0, 0.38f, 0), new(0, 1.94f, 0), (foot, i) =>
            shutter.Block("Slat", foot, new(2 * Side - 0.06f, 0.38f, 0.1f), Stuff.Tin.Dyed(i % 2 == 0 ? Cherry : Cream))
                .With<ShutterDoorPanel>(static slat => slat.hiddenHeight = 2.45f).Renderer());
        shutter.Kinematic().Ungrabbable();

        var plate = way.Trigger("Plate", Side - 0.15f, (0.05f, 0.2f), (Gate - 0.5f, Gate + 0.85f));
        var motor = plate.Add<MapFeatures.Activator>(motor =>
        {
            (motor.ActivationType, motor.TriggerEnterCollider) = (AchievementTriggerType.OnAnythingHold, plate.Object.Get<Collider>()!);
            motor.Targets = [new() { ActivateTarget = shutter.Object, TargetPosition = new(0, 2.1f, Gate), ActivationPosSpeed = 7 }];
        });
        motor.ActivationActions.Add(static () => Sound("shutter", Gate));
    }

    /// <summary>Counts down the last three of six seconds for a bruiser who stays, and then walks it to the springboard.</summary>
    static OnTriggerTimedEvent CountForDawdlers(Piece way)
    {
        // The walk ends just before the springboard throws, or it would never end. The bruiser's momentum does the rest.
        const float arrived = BoardReach + 0.35f;
        var walk = way.Add<AIMoveObjective>(walk =>
            (walk._aiMoveNodes, walk.distanceToNodeThreshold) = ([way.Group("Node", new(0, 0.3f, Board)).Transform], arrived * arrived));
        var usher = way.Add<BruiserDirector>(usher => (usher._doOnSpawn, usher._aiObjectivesQueue) = (false, [walk]));
        var count = way.Add<OnTriggerTimedEvent>(count =>
        {
            count._timer = 6;
            count._showIfUnder = 3.5f;
            count.Enabled = Stage.HasAuthority;
            count._triggerLimit = OnActorEventBase.TriggerLimits.None;
            count._bruiserEventsSerializable = [usher];
        });
        // The first bruiser to arrive ends the walk for all, so the countdown for the others starts again.
        walk.OnBehaviourComplete.Add(bruiser =>
        {
            if (bruiser.bodyHandeler.Waist.Position.Z > Board + BoardReach) count.StartTimer(bruiser);
        });
        return count;
    }

    static Springboard Trimmings(Piece way)
    {
        way.Block("Runner", x: 0.75f, y: (0, 0.015f), z: (Board + 0.9f, Back), Stuff.Felt.Dyed(Cherry));
        way.Block("Plate", x: Side - 0.15f, y: (0, 0.03f), z: (Gate + 0.15f, Gate + 0.85f), Stuff.Tin.Dyed(Butter));
        way.Row(7, new(-1.5f, 2.52f, Gate - 0.3f), new(1.5f, 2.52f, Gate - 0.3f), (at, _) => way.Ball("Bulb", at, 0.09f, BigTop.Bulb));
        way.Mirror(side => way.Row(2, new(side, Ring.Ground, Board), new(side, Ring.Ground, Back - 0.8f), (foot, _) =>
            way.Cylinder("Leg", foot, 0.16f, -Ring.Ground - 0.3f, Stuff.Wood.Dyed(Cream))));
        return Springboard.Add(way.Group("Pad", new(0, 0, Board + 0.35f)));
    }

    static void Sound(string name, float z) => StageSound.PlayEffect(SoundContent.Clip(name), new Vector3(0, 1, z), 0.9f, 1);
}
