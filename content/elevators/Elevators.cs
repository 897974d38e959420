using KZ.Content.Music;
using KZ.Gamemodes;
using Voriz;

namespace KZ.Content;

/// <summary>
/// The stage Elevators: two lifts in a tower of perforated strips. They go from floor to floor until they race, stop dead, and snap their
/// cables.
/// </summary>
public static class Elevators
{
    public const string Key = "Elevators";

    /// <summary>Heights: of the floor where the cars begin, of a roof above its cabin's floor, and of the town.</summary>
    public const float Middle = 32, Roof = 2.85f, Ground = -18;

    const GameModeEnum Modes = GameModeEnum.Melee | GameModeEnum.CrewMelee;

    public static StageRow Row => new(Key, Build)
    {
        LocalModes = Modes,
        NetworkModes = Modes,
        ClockSeconds = 300,
        Sound = new(Tunes.Clockwork.In(Tonic.EFlat, tempo: 96).On(Instrument.ToyPiano, Instrument.MusicBox),
            Ambience.Silence.With(Bed.Hum, 0.5f).With(Bed.Wind, 0.5f).With(Bed.Traffic, 0.3f).With(Sprinkle.Creaks, 3, 0.6f)),
        View = new StageView(new Vector3(1, 43, -19), new Vector3(-3, Middle + Roof, -0.8f)),
    };

    /// <summary>The light of dusk, with a floodlight that makes the two lifts the brightest things above a dark town.</summary>
    static LightPreset Twilight => LightPreset.BlueHour with
    {
        SunStrength = 0.45f,
        SunElevation = 40,
        Beam = 1.8f,
        BeamPlace = new(-6, Middle + 36, -20),
        BeamTarget = new(0, Middle + Roof, 0),
        AmbientSky = new(0.36f, 0.42f, 0.66f),
        AmbientSides = new(0.33f, 0.37f, 0.58f),
        AmbientGround = new(0.28f, 0.28f, 0.44f),
        Fog = new(0.16f, 0.22f, 0.46f),
        FogDistance = 330,
        BlurFrom = 55,
    };

    static void Build(Stage stage)
    {
        stage.Light(Twilight).CameraOffsets(new(0, 6.6f, -18), new(9, 8, -16), new(-9, 8, -16));
        stage.Framing(static view => view.m_MinimumDistance = 15);
        stage.KillFloor("Shaft", below: 12).With<SparesLastCrew>();
        stage.KillFloor("Street", below: Ground + 1);
        stage.PlayArea(x: 50, y: (Ground - 3, 60), z: 50).NavigationBounds(x: 1, y: (Middle - 1, Middle), z: 1);
        stage.Block("Street", x: 60, y: (Ground - 2, Ground), z: 60, Stuff.Felt).Target(false).Unseen();
        stage.Middle = new Vector3(0, Middle + 2, 0);

        var logic = new GameObject("Director").Add<Elevators_Logic>(static made => (made.minMalfunctionTime, made.maxMalfunctionTime) = (25, 45));
        logic.chunks = LiftShaft.Build(stage);
        LiftCar[] cars = [new(stage, logic, side: -1, Dyes.Cherry), new(stage, logic, side: 1, Dyes.Teal)];
        logic.cars = Array.ConvertAll(cars, static car => car.Logic);
        foreach (var left in (float[])[0, Roof])
        {
            foreach (var right in (float[])[0, Roof])
            {
                var z = left + right > 0 ? LiftCar.GateAt : 0;
                stage.JumpLink(new(-1.2f, Middle + left, z), new(1.2f, Middle + right, z)).OpenWithin = (3.5f, 0.8f);
            }
        }

        LiftRace.Add(stage, logic);
        stage.HostScript(() => KeepHanging(logic));
        // If a car's cables are cut early, the director stops, and the other car would ride for ever. So the clock ends the round.
        stage.At(70, Escalation.Final, () => Array.ForEach(cars, static car => car.Groan()), () =>
        {
            if (Stage.HasAuthority) logic.Fall();
        });
    }

    /// <summary>Keeps the cables whole in modes with respawning, which need a car to respawn in. The lifts still race and jolt.</summary>
    static IEnumerator<Wait> KeepHanging(Elevators_Logic logic)
    {
        if (GameModes.Current.IsElimination) yield break;
        foreach (var cable in Find.All<Elevators_Cable>()) cable.Health = float.PositiveInfinity;
        yield return Wait.Until(() => logic.state == Elevators_Logic.State.Break);
        logic.CancelLater(logic.Fall);
        // After the jolt the cars would sink without end. In the phase of the fall only gravity returns.
        logic.state = Elevators_Logic.State.Fall;
    }

    /// <summary>
    /// Lets the last crew fall on to the street. The last ones often fall in the same car, and if they died together, nobody would win.
    /// </summary>
    sealed class SparesLastCrew : Component
    {
        protected override void OnTriggerEntered(Collider other)
        {
            var living = Actor.CachedActors.FindAll(static actor => actor.actorState != Actor.ActorState.Dead && !actor.statusHandeler.dying);
            // If nobody has died yet, a single crew is somebody who practises alone.
            if (!GameModes.Current.IsElimination || living.Count == Actor.CachedActors.Count) return;
            // Without its tag the volume kills nobody.
            if (living.TrueForAll(actor => actor.crewID == living[0].crewID)) GameObject.Tag = "";
        }
    }
}
