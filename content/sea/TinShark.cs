namespace KZ.Content;

/// <summary>
/// Builds the wind-up shark: nine tin bodies, 3.7 m long. In its own frame the neck is at the origin and the nose along z.
/// </summary>
public sealed class TinShark
{
    const float Bend = 30, Gape = 40;

    readonly Piece root;
    readonly List<Piece> parts = [];

    TinShark(Piece root) => this.root = root;

    /// <param name="heading">Degrees from +z.</param>
    /// <param name="delay">The seconds until the shark is wound up.</param>
    public static SharkActor Add(Stage stage, SharkRoutes routes, Vector3 at, float heading, int delay)
    {
        var toy = new TinShark(stage.Group("Shark", at - Vector3.UnitY * 0.15f, new(0, heading, 0)));
        var shark = toy.root.Add<SharkActor>(Tune);
        (shark.searchNodes, shark.diveNodes, shark.breachNodes, shark.retreatNodes) = routes;
        shark.startDelay = delay;
        var (torso, head, key) = toy.Build(shark);
        var show = torso.Add<SharkShow>(made => (made.Shark, made.Key) = (shark, key.Transform));
        show.Ticking = torso.LoopedSound("shark-tick-loop", volume: 0.1f);
        stage.VisualOnly(() => (show.Pupils, show.Bubbles) = (SharkLooks.Eyes(head), Sea.Bubbles(0.15f, rise: 1.2f)));
        Cue wakes = stage.Cue(show.Wake, lasts: true), warns = stage.Cue(show.Warn);
        Cue gapes = stage.Cue(() => show.Echo(open: true)), bites = stage.Cue(() => show.Echo(open: false));
        show.Woke = wakes.Fire;
        shark.TookRunUp += warns.Fire;
        shark.MouthMoved += open => (open ? gapes : bites).Fire();
        return shark;
    }

    static void Tune(SharkActor shark)
    {
        shark.health = 100;
        shark.maxHealth = 100;
        shark.maxUnconsciousTime = 5;
        (shark.minSleepingTime, shark.maxSleepingTime) = (2, 4);
        (shark.minSearchingTime, shark.maxSearchingTime) = (12, 22);
        (shark.minAttackingTime, shark.maxAttackingTime) = (7, 10);
        shark.inWaterMovementSpeed = 3;
        shark.inWaterDiveStrength = 2;
        shark.surfaceSpeed = 0.1f;
        (shark.onLandHopStrength, shark.onLandMovementSpeed) = (3, 2.5f);
        shark.searchDistance = 25;
        shark.targetingLayerMask = Layers.Mask("Actor");
        (shark.openMouthAudioData, shark.closeMouthAudioData) =
            (Sea.Sound("shark-gape", 0.7f), Sea.Sound("shark-clack", 1));
    }

    (Piece Torso, Piece Head, Piece Key) Build(SharkActor shark)
    {
        // The neck is steered, but the torso must arrive, so the torso's origin lies close behind the neck's.
        var torso = Part("Torso", new(0, 0, -0.25f), 50, new(0, 0, -0.35f), new(0, 0, -0.8f), 0.45f, SharkLooks.Torso);
        var neck = Part("Neck", default, 50, default, new(0, 0, 0.05f), 0.45f, SharkLooks.Neck);
        var head = Part("Head", new(0, 0.05f, 0.25f), 12, new(0, 0.15f, 0.15f), new(0, 0.12f, 0.55f), 0.2f, SharkLooks.Head);
        var jaw = Part("Jaw", new(0, -0.12f, 0.25f), 12, new(0, -0.1f, 0.15f), new(0, -0.08f, 0.45f), 0.14f, SharkLooks.Jaw);
        var fins = root.Mirror(side => Part("Fin", new(side * 0.4f, -0.18f, -0.4f), 5, new(side * 0.15f, 0, -0.05f),
            new(side * 0.45f, -0.05f, -0.25f), 0.1f, () => SharkLooks.Fin(side)));
        Piece[] tail =
        [
            Part("Tail start", new(0, 0, -1.3f), 10, new(0, 0, -0.1f), new(0, 0, -0.2f), 0.33f, static () => SharkLooks.Tail(0.38f)),
            Part("Tail middle", new(0, 0, -1.68f), 10, new(0, 0, -0.1f), new(0, 0, -0.2f), 0.26f, static () => SharkLooks.Tail(0.28f)),
            Part("Tail end", new(0, 0, -2.03f), 10, new(0, 0, -0.05f), new(0, 0, -0.3f), 0.22f, SharkLooks.Fluke),
        ];
        Join(neck, torso, 3000);
        Join(head, neck, 100, Gape);
        Join(jaw, neck, 100, Gape);
        foreach (var fin in fins) Join(fin, torso, 200);
        for (var i = 0; i < tail.Length; i++) Join(tail[i], i == 0 ? torso : tail[i - 1], 1500 - i * 250);
        neck.Group("Mouth", new(0, 0, 0.75f)).With<SphereCollider>(static mouth => (mouth.Radius, mouth.Trigger) = (0.5f, true))
            .With<SharkCollisionHandeler>(mouth => (mouth.sharkActor, mouth.isMouth) = (shark, true));

        shark.torso = torso.Body;
        shark.neck = neck.Body;
        shark.head = head.Body;
        shark.jaw = jaw.Body;
        (shark.leftPectoralFin, shark.rightPectoralFin) = (fins[0].Body, fins[1].Body);
        shark.tailStart = tail[0].Body;
        shark.tailMid = tail[1].Body;
        shark.tailEnd = tail[2].Body;
        shark.sharksRigidbodys = [.. parts.Select(static part => part.Body)];
        shark.sharksBuoyancy = [.. parts.Select(static part => part.Object.Get<SimpleBuoyancy>()!)];
        shark.torsoBuoyancy = shark.sharksBuoyancy[0];
        shark.torsoBuoyancy.marks = SimpleBuoyancy.Marks.Splash | SimpleBuoyancy.Marks.Rings;
        shark.torsoBuoyancy.width = 1.4f;
        var key = torso.Group("Key", new(0, 0.36f, -0.95f));
        key.Show("Wings", default, SharkLooks.Key).Merged();
        return (torso, head, key);
    }

    /// <summary>Adds a body whose origin is its joint, with a capsule between two points of its own frame.</summary>
    Piece Part(string name, Vector3 at, float mass, Vector3 from, Vector3 to, float radius, Func<StuffSet> look)
    {
        var part = root.Group(name, at);
        part.Rod("Shell", from, to, radius, Stuff.Tin).Unseen();
        part.Show("Look", default, look).Merged();
        var body = part.Loose(mass).Inedible().Body;
        body.Drag = 4;
        body.SpinDrag = 5;
        body.InertiaScale = new Vector3(4);
        part.Add<SimpleBuoyancy>(buoyancy =>
        {
            buoyancy.lift = 1.4f;
            buoyancy.height = 0.9f;
            buoyancy.points = [(from + to) / 2];
            buoyancy.marks = default;
        });
        parts.Add(part);
        return part;
    }

    static void Join(Piece part, Piece to, float spring, float limit = Bend)
    {
        var joint = (ConfigurableJoint)part.BallJointed(default, new JointDrive(spring, spring / 10), to: to).Joint!;
        joint.TurnX = joint.TurnY = joint.TurnZ = JointMotion.Limited;
        joint.TurnXLowest = new(-limit);
        joint.TurnXHighest = new(limit);
        joint.TurnYLimit = new(Bend);
        joint.TurnZLimit = new(Bend);
    }
}
