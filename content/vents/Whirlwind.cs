/*
 * Turns a rotor on and off in an endless cycle and pushes loose bodies round while it spins. The
 * constructor builds the rotor, the wind volume and three cues; Begin then starts Cycle where the
 * stage has authority. Cycle fires the cues, which set the rotor's state, and switches the wind
 * itself, so the wind is enabled just on the machine that runs the cycle. Draw adds the visible
 * parts, and Funnel turns the streaks at a pace taken from the rotor.
 */
using KZ.Content.Sounds;
using Voriz;
using static KZ.Content.Dyes;
using static VentsMechanics;

namespace KZ.Content;

/// <summary>
/// The big rotor at the bottom of the wind machine. While it runs, all bruisers and toys beyond the middle floor circle round it.
/// </summary>
sealed class Whirlwind
{
    /// <summary>
    /// Runs and Rests are seconds. Swirl is the size of the sideways force, whose sign Cycle flips
    /// on each turn.
    /// </summary>
    const float Radius = Vents.BackZ, Runs = 8, Rests = 5, Swirl = 0.2f;

    readonly Stage stage;
    readonly GameObject[] toys;
    readonly VentsMechanics rotor;
    readonly VentsWindVolume wind;
    readonly Cue clockwise, anticlockwise, stop;

    /// <param name="warn">Runs on every machine, two seconds before the rotor starts.</param>
    public Whirlwind(Stage stage, GameObject[] toys, Action warn)
    {
        this.stage = stage;
        this.toys = toys;
        var axle = stage.Group("Rotor", new(0, Vents.Hub - 2, 0), new(-90, 0, 0));
        // The body is not synced: each machine turns its own rotor from the state that the cues
        // set.
        rotor = axle.Kinematic(synced: false).Add<VentsMechanics>(made =>
        {
            made.fanAxle = axle.Body;
            made.startSound = SoundContent.Clip("rotor-start");
            made.runningLoopSound = [SoundContent.Clip("rotor-loop")!];
        });
        wind = stage.Group("Whirlwind").Add<VentsWindVolume>(static whirl =>
        {
            whirl.innerForce = 0.05f;
            whirl.verticalForce = 0.6f;
            whirl.maxHeight = Vents.Top + 1.5f;
            whirl.Enabled = false;
        });
        clockwise = Switch(State.Clockwise);
        anticlockwise = Switch(State.Anticlockwise);
        stop = Switch(State.Stop);
        stage.VisualOnly(() => Draw(axle));

        Cue Switch(State to) => stage.Cue(() =>
        {
            rotor.state = to;
            // While the stage catches up, the state is still set but the warning is left out,
            // since that start is already past. Stopping gives no warning either.
            if (to != State.Stop && !stage.CatchingUp) warn();
        }, lasts: true);
    }

    /// <summary>
    /// Starts the rotor, which from now on runs again and again, each time the other way round. A remote client ignores the call.
    /// </summary>
    public void Begin()
    {
        if (Stage.HasAuthority) stage.Run(Cycle());
    }

    IEnumerator<Wait> Cycle()
    {
        // One round lasts Runs + Rests = 13 seconds, because the spin delay is waited first and
        // taken off the rest. With a delay of 2 the waits are 2, 8 and 3. The delay must not
        // exceed Rests.
        for (var way = 1; ; way = -way)
        {
            (way > 0 ? clockwise : anticlockwise).Fire();
            yield return rotor.spinDelay;
            // Collected afresh before each blow, so toys that are gone drop out and bruisers who
            // came since are included. Each toy needs a Body.
            wind.rigidbodies =
            [
                .. toys.Where(static toy => toy != null).Select(static toy => toy.Get<Body>()!),
                .. Actor.CachedActors.SelectMany(static bruiser => bruiser.bodyHandeler.GetAllRigidbodies()),
            ];
            wind.centripicalForce = way * Swirl;
            wind.Enabled = true;
            yield return Runs;
            wind.Enabled = false;
            stop.Fire();
            yield return Rests - rotor.spinDelay;
        }
    }

    void Draw(Piece axle)
    {
        var blade = Outline.Rounded([new(-0.4f, 0), new(0.4f, 0), new(1.7f, Radius - 0.4f), new(-1.7f, Radius - 0.4f)], 0.7f);
        // The axle is tipped by -90 degrees, so turns about its local Z spread the five blades
        // level, 72 degrees apart.
        for (var i = 0; i < 5; i++)
            axle.Extrusion("Blade", default, blade, 0.12f, Stuff.Tin.Dyed(Navy).Scaled(2)).Turned(0, 10, 0).Turned(0, 0, i * 72);
        axle.Egg("Cap", default, new(1.3f, 1.3f, 0.7f), Stuff.Steel.Dyed(Ochre));
        axle.Shadowless();

        // These are streaks that the wind carries round.
        var funnel = stage.Group("Funnel", new(0, Vents.Top, 0)).With<Funnel>(made => made.Rotor = rotor);
        // With no speed and no rate, the system emits nothing by itself; it is handed to the rotor
        // as its wind effect. Local streaks follow the funnel as it turns.
        rotor.windEffect = funnel.Add<ParticleSystem>(static streaks =>
        {
            streaks.SharedMaterial = ParticleMaterials.Paper;
            streaks.Colour = White;
            streaks.OtherColour = Butter;
            streaks.Shape = EmissionShape.Box(new(12, 9, 8));
            streaks.Speed = 0;
            streaks.Rate = 0;
            streaks.Local = true;
            streaks.Lifetime = (0.7f, 1.2f);
            streaks.Size = (0.08f, 0.2f);
            streaks.Spin = (-400, 400);
            streaks.Limit = 260;
            streaks.VelocityOverLife.Y = Curve.Linear(0, 0.1f, 1, 0.3f);
        });
    }

    /// <summary>
    /// Adds a small turn each frame, so a change in the rotor's speed or direction shows at once.
    /// Normalizing keeps rounding errors from building up over many products.
    /// </summary>
    sealed class Funnel : Component
    {
        public VentsMechanics Rotor { get; set; } = null!;

        protected override void OnFrame() =>
            Transform.LocalRotation =
                Quaternion.Normalize(Transform.LocalRotation * Maths.FromEuler(0, Rotor.speed * 0.6f * Clock.Delta, 0));
    }
}
