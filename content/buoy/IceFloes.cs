using KZ.Gamemodes;
using Voriz;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The floes in their two rings, each with its cracked twin, and their events on all machines.</summary>
sealed class IceFloes
{
    /// <summary>The number of floes, and of those in the inner ring.</summary>
    public const int Count = 14, Inner = 4;

    /// <summary>The floes that carry the bases, on opposite sides.</summary>
    public static readonly int[] Bases = [Inner + 1, Inner + 6];

    /// <summary>The floes between the bases and the buoy.</summary>
    static readonly int[] Causeway = [0, 2];

    /// <summary>
    /// The height of the shark's leap out of the water, and its distance from a floe's middle, from where it still cracks the floe.
    /// </summary>
    const float Leap = 3, Aside = 0.8f;

    const float Width = 3.6f, InnerRing = 4.4f, OuterRing = 8.8f, Rim = 12;

    /// <summary>
    /// The seconds by which the state of a floe is sent after its pose, so that a remote client does not show it at its old place.
    /// </summary>
    const float Lag = 0.2f;

    readonly Stage stage;
    readonly Piece buoy;
    readonly SharkActor shark;
    readonly List<Piece> ice = [];

    /// <summary>The places below bruisers on the ice, and the marks that the shark's nodes follow.</summary>
    readonly List<Vector3> prey = new(32);
    readonly Transform[] marks = new Transform[Count];

    public IceFloes(Stage stage, Piece buoy, SharkActor shark)
    {
        this.stage = stage;
        this.buoy = buoy;
        this.shark = shark;
        Floes = [.. Enumerable.Range(0, Count).Select(Floe)];
        StagePaths.Crossings([buoy.Navigation, .. ice.Select(static floe => floe.Navigation)]);
        // The shark would get stuck under solid ice, so they pass through each other.
        var solid = ice.SelectMany(static floe => floe.Object.GetAllInChildren<Collider>(inactive: true)).ToList();
        foreach (var part in shark.GetAllInChildren<Collider>(inactive: true)) solid.ForEach(floe => Physics.Ignore(part, floe));
        stage.Group("Prey").Add<Stalking>(stalking => stalking.Aim = Aim);
        stage.VisualOnly(() =>
        {
            var fizz = Sea.Bubbles(spread: 1.4f, rise: 1.5f);
            foreach (var floe in ice) MechanicsOf(floe).bubbles = fizz;
        });
    }

    public Piece[] Floes { get; }

    /// <summary>Lets all floes sink. Call it in play.</summary>
    public void Sink() => ice.ForEach(static floe =>
    {
        if (Stage.HasAuthority) floe.Body.Kinematic = false;
        floe.Object.Get<SimpleBuoyancy>()!.lift = 0.9f;
    });

    /// <summary>Aims the shark at bruisers: each node goes to the nearest floe that carries one, and to the bruiser's side of it.</summary>
    void Aim()
    {
        prey.Clear();
        foreach (var floe in Floes)
        {
            foreach (var actor in Actor.CachedActors)
            {
                if (!actor.initialized || !Carries(floe, actor)) continue;
                var middle = floe.Transform.Position;
                var victim = actor.bodyHandeler.Hips.Position;
                prey.Add(Maths.MoveTowards(middle, victim with { Y = middle.Y }, Aside));
            }
        }
        if (prey.Count == 0)
            foreach (var floe in Floes)
                if (floe.Object.ActiveSelf) prey.Add(floe.Transform.Position);
        for (var i = 0; i < Count && prey.Count > 0; i++)
        {
            var home = Floes[i].Transform.Position;
            var nearest = prey[0];
            foreach (var place in prey)
                if (Vector3.Distance(place, home) < Vector3.Distance(nearest, home)) nearest = place;
            marks[i].Position = nearest;
        }
    }

    static bool Carries(Piece floe, Actor actor)
    {
        if (!floe.Object.ActiveSelf) return false;
        var place = floe.Transform.PointToLocal(actor.bodyHandeler.Hips.Position);
        return place.Y is > 0 and < 2 && Math.Max(MathF.Abs(place.X), MathF.Abs(place.Z)) < Width / 2;
    }

    static BuoyStageMechanics MechanicsOf(Piece floe) => floe.Object.Get<BuoyStageMechanics>()!;

    Piece Floe(int number)
    {
        var angle = number < Inner ? 45 + number * 90 : (number - Inner) * 36;
        var ring = number < Inner ? InnerRing : OuterRing;
        var at = Seats.PointAt(angle, ring);
        var paint = Stuff.Ice.Dyed(new(0.74f, 0.86f, 0.93f));
        // The twin has no keel, since it shrinks: a hull that changes its size allocates in each step.
        var floe = Cube("Floe", at, angle, paint).Keel(paint);
        floe.Block("Snow", x: 1.55f, (0.42f, 0.515f), z: 1.55f, Stuff.Sand.Dyed(new(0.86f, 0.89f, 0.93f))).Scenery();
        var twin = Cube("Cracked floe", at, angle,
            Stuff.Glass.Dyed(new(0.42f, 0.70f, 0.88f, 0.6f)) with { Bevel = 0.16f, Clatter = Clatter.Ice });
        twin.Show("Veins", Vector3.UnitY * 0.49f, () => Veins(new Dice(number))).Merged();
        twin.Object.SetActive(false);
        floe.Add<Moored>(moored => moored.Fast = Bases.Contains(number) || Causeway.Contains(number));

        var mechanics = MechanicsOf(floe);
        mechanics.physicsIce = MechanicsOf(twin);
        mechanics.shark = shark.neck.Transform;
        mechanics.canBreak = true;
        marks[number] = stage.Group("Mark", at).Transform;
        var surface = shark.breachNodes[number];
        surface.GameObject.Add<SharkNodeMover>(mover => mover.target = marks[number]);
        shark.breachNodes[number] = new GameObject("Leap", surface).Transform;
        shark.breachNodes[number].LocalPosition = Vector3.UnitY * Leap;
        Cue cracks = stage.Cue(mechanics.BreakIce), returns = stage.Cue(Renew);
        mechanics.Cracked += () =>
        {
            // The sound of the breaking piece itself carries only a few metres.
            MachineSounds.Play($"floe-crack-{number % 2 + 1}", floe.Transform.Position, volume: 0.9f);
            MachineSounds.Play($"penguin-{number % 3 + 1}", Seats.PointAt(angle, PenguinPool.Radius), volume: 0.8f);
            if (Stage.HasAuthority) stage.Run(Melts());
        };
        return floe;

        IEnumerator<Wait> Melts()
        {
            yield return Lag;
            cracks.Fire();
            // In modes with respawning the ice returns too.
            if (GameModes.Current.IsElimination) yield break;
            yield return Wait.Until(() => !twin.Object.ActiveSelf);
            floe.Transform.SetPose(Seats.PointAt(angle, Moored.IsWanted ? ring * Moored.Closer : Rim, 4), Maths.FromEuler(0, angle, 0));
            Renew();
            yield return Lag;
            returns.Fire();
        }

        void Renew()
        {
            mechanics.SetHasBroken(false);
            floe.Object.SetActive(true);
            twin.Object.SetActive(false);
            twin.Transform.LocalScale = Vector3.One;
        }
    }

    Piece Cube(string name, Vector3 at, float angle, Stuff stuff)
    {
        var cube = stage.Block(name, at - Vector3.UnitY * Buoy.Top, new Vector3(Width, 2 * Buoy.Top, Width), stuff).Turned(0, angle, 0);
        cube.Walkable().Target(false).Loose(800).CarriesRiders().Inedible().Object.Floating(lift: 2);
        cube.Add<BuoyStageMechanics>(floe =>
        {
            floe.centripicalForce = 0.00005f;
            floe.centerTarget = buoy.Transform;
            floe.breakAudioData = Sea.Sound("floe-crack", 1);
        });
        ice.Add(cube.With<FloeState>(state => state.Deck = cube.Navigation));
        return cube;
    }

    /// <summary>A mesh of cracks that run out from near the middle, and fork.</summary>
    static StuffSet Veins(Dice dice)
    {
        var veins = new StuffSet();
        var white = Stuff.Cotton.Dyed(White).Glowing(0.5f);
        for (var i = 0; i < 7; i++)
        {
            var angle = i * 51 + dice.Range(-12f, 12f);
            Vector3[] way = [.. Enumerable.Range(0, 5).Select(bend => Seats.PointAt(angle + dice.Range(-13f, 13f), bend * 0.43f))];
            for (var bend = 1; bend < way.Length; bend++) veins.Rod(white, 0.055f - bend * 0.007f, way[bend - 1], way[bend]);
            veins.Rod(white, 0.025f, way[2], Seats.PointAt(angle + 30, 1.3f));
        }
        return veins;
    }

    /// <summary>Updates the shark's aim. This runs on every machine, since each marks by itself where the shark will come up.</summary>
    sealed class Stalking : Component
    {
        const int StepsPerLook = 10;

        int steps;

        public Action Aim { get; set; } = null!;

        protected override void OnStep()
        {
            if (++steps % StepsPerLook == 0) Aim();
        }
    }
}
