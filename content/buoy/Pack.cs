using KZ.Gamemodes;
using KZ.Networking.Utils;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The floes in their two rings, each with its cracked twin, and what all machines must hear of them.</summary>
sealed class Pack
{
    /// <summary>How many floes there are, and how many of them lie in the inner ring.</summary>
    public const int Count = 14, Inner = 4;

    const float Width = 3.6f, InnerRing = 4.4f, OuterRing = 8.8f, Rim = 12;

    /// <summary>Seconds by which news of a floe follows its pose, so that a remote client does not show it at its old place.</summary>
    const float Lag = 0.2f;

    readonly Stage stage;
    readonly Piece buoy;
    readonly SharkActor shark;
    readonly List<Piece> ice = [];

    public Pack(Stage stage, Piece buoy, SharkActor shark)
    {
        (this.stage, this.buoy, this.shark) = (stage, buoy, shark);
        Floes = [.. Enumerable.Range(0, Count).Select(Floe)];
        StagePaths.Crossings([buoy.Deck, .. ice.Select(static floe => floe.Deck)]);
        // Under solid ice it would stick.
        foreach (var part in shark.GetAllInChildren<Collider>(inactive: true))
            foreach (var floe in ice) Physics.Ignore(part, floe.Collider!);
        stage.Drawn(() =>
        {
            var fizz = Sea.Bubbles(spread: 1.4f, rise: 1.5f);
            foreach (var floe in ice) MechanicsOf(floe).bubbles = fizz;
        });
    }

    public Piece[] Floes { get; }

    /// <summary>In play: no ice floats any more.</summary>
    public void Sink() => ice.ForEach(static floe => floe.Object.Get<SimpleBuoyancy>()!.lift = 0.9f);

    static BuoyStageMechanics MechanicsOf(Piece floe) => floe.Object.Get<BuoyStageMechanics>()!;

    Piece Floe(int number)
    {
        var angle = number < Inner ? 45 + number * 90 : (number - Inner) * 36;
        var at = Seats.Round(angle, number < Inner ? InnerRing : OuterRing);
        var floe = Cube("Floe", at, angle, Stuff.Ice.Dyed(new(0.74f, 0.86f, 0.93f)));
        floe.Block("Snow", x: 1.55f, (0.42f, 0.515f), z: 1.55f, Stuff.Sand.Dyed(new(0.86f, 0.89f, 0.93f))).Scenery();
        var twin = Cube("Cracked floe", at, angle,
            Stuff.Glass.Dyed(new(0.42f, 0.70f, 0.88f, 0.6f)) with { Bevel = 0.16f, Clatter = Clatter.Ice });
        twin.Show("Veins", Vector3.UnitY * 0.49f, () => Veins(new Dice(number))).Merged();
        twin.Object.SetActive(false);

        var mechanics = MechanicsOf(floe);
        (mechanics.physicsIce, mechanics.shark, mechanics.canBreak) = (MechanicsOf(twin), shark.neck.Transform, true);
        var node = shark.breachNodes[number].GameObject.Add<SharkNodeMover>(mover => mover.target = floe.Transform);
        Cue cracks = stage.Cue(mechanics.BreakIce), returns = stage.Cue(Renew);
        mechanics.Cracked += () =>
        {
            // The record's own sound carries only a few metres.
            Racket.Play($"floe-crack-{number % 2 + 1}", floe.Transform.Position, volume: 0.9f);
            Racket.Play($"penguin-{number % 3 + 1}", Seats.Round(angle, PenguinPool.Radius), volume: 0.5f);
            node.target = Array.Find(Floes, static other => other.Object.ActiveSelf)?.Transform;
            if (Stage.Leads) stage.Run(Melts());
        };
        return floe;

        IEnumerator<Wait> Melts()
        {
            yield return Lag;
            cracks.Fire();
            // Where bruisers come back, so does the ice.
            if (KZNetUtils.GetCurrentMode() is GameModeEnum.Melee or GameModeEnum.CrewMelee) yield break;
            yield return Wait.Until(() => !twin.Object.ActiveSelf);
            floe.Transform.SetPose(Seats.Round(angle, Rim, 4), Maths.FromEuler(0, angle, 0));
            Renew();
            yield return Lag;
            returns.Fire();
        }

        void Renew()
        {
            mechanics.SetHasBroken(false);
            floe.Object.SetActive(true);
            twin.Object.SetActive(false);
            (twin.Transform.LocalScale, node.target) = (Vector3.One, floe.Transform);
        }
    }

    Piece Cube(string name, Vector3 at, float angle, Stuff stuff)
    {
        var cube = stage.Block(name, at - Vector3.UnitY * Buoy.Top, new Vector3(Width, 2 * Buoy.Top, Width), stuff).Turned(0, angle, 0);
        cube.Walkable().Target(false).Loose(800).Carries().Inedible().Object.Floating(lift: 2);
        cube.Add<BuoyStageMechanics>(floe => (floe.centripicalForce, floe.centerTarget, floe.breakAudioData) =
            (0.00005f, buoy.Transform, Sea.Sound("floe-crack", 1, takes: true)));
        ice.Add(cube.With<FloeState>(state => state.Deck = cube.Deck));
        return cube;
    }

    /// <summary>Cracks that run out from near the middle, and fork.</summary>
    static StuffSet Veins(Dice dice)
    {
        var (veins, white) = (new StuffSet(), Stuff.Cotton.Dyed(White).Glowing(0.5f));
        for (var i = 0; i < 7; i++)
        {
            var angle = i * 51 + dice.Range(-12f, 12f);
            Vector3[] way = [.. Enumerable.Range(0, 5).Select(bend => Seats.Round(angle + dice.Range(-13f, 13f), bend * 0.43f))];
            for (var bend = 1; bend < way.Length; bend++) veins.Rod(white, 0.055f - bend * 0.007f, way[bend - 1], way[bend]);
            veins.Rod(white, 0.025f, way[2], Seats.Round(angle + 30, 1.3f));
        }
        return veins;
    }
}
