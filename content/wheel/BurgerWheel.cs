/*
 * Builds the whole wheel in its constructor and hands out the motor, carriages and stars for other
 * code to drive or break. The frame holds everything that moves; the axle turns, and hangers and
 * stars are nailed to it, while each carriage swings from two hangers by ball joints. The order of
 * construction matters: the axle must be driven before anything is nailed to it, and Rotator must
 * exist before Lights subscribes to it. After that, control lies with the added components, a host
 * script per carriage and the cue in Lights.
 */
using KZ.Content.Sounds;
using Skein.StateSync.Routers;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The wheel: two rims on an axle, nine carriages on two hangers each, and paper stars between the spokes.</summary>
sealed class BurgerWheel
{
    public const float HubHeight = 10.35f, Radius = 8;
    const int Spokes = 9;

    /// <summary>The z of the rims and of the hangers, to both sides of the middle, and the radius of the stars.</summary>
    const float RimZ = 1.5f, HangerZ = 1.2f, StarRadius = 4.1f;

    static readonly Vector3 Hub = new(0, HubHeight, 0);

    readonly Stage stage;
    readonly Piece frame, axle;

    public BurgerWheel(Stage stage)
    {
        this.stage = stage;
        frame = stage.Group("Wheel").With<Wheel>();
        axle = frame.Group("Axle", Hub);
        Legs();
        stage.Mirror(Rim);
        axle.Cylinder("Hub", new(0, -1.7f, 0), 0.75f, 3.4f, Stuff.Wood.Dyed(Coral)).Turned(90, 0, 0).Ungrabbable();
        axle.With<RotatingRigidbodySyncRouter>(static router => router.RotationThreshold = 0.0005f).Driven();
        Rotator = axle.Add<WheelRotator>(static drive =>
            (drive.secondsUntilStartEsclationMin, drive.secondsUntilStartEsclationMax) = (25, 45));

        Carriages = [.. Enumerable.Range(0, Spokes).Select(Carriage)];
        Stars = [.. Enumerable.Range(0, Spokes).Select(Star)];
        // Runs after the stars are built, so that their fittings are already under the frame it is
        // given.
        new GameObject("Bulbs").Add<BulbBreakManager>().FetchAllBulbBreaks(frame.Object);
        frame.Add<BurgerBreakController>(static schedule =>
        {
            schedule.MinBreakTime = 70;
            schedule.MaxBreakTime = 220;
            schedule.MinBreakImpulse = 3;
            schedule.MaxBreakImpulse = 7;
        });
        new GameObject("Hum").Add<WheelAmbientAudio>(hum =>
        {
            hum._wheelRotator = Rotator;
            hum._wheelAxelAmbientAudioClip = SoundContent.Clip("wheel-hum-loop");
            hum._wheelPitchCurve = Curve.Linear(0, 0.6f, 1, 1.7f);
        });
        Lights();
    }

    public WheelRotator Rotator { get; }

    public Piece[] Carriages { get; }

    public Piece[] Stars { get; }

    /// <summary>A point on a spoke, relative to the hub. Spoke 0 points down.</summary>
    static Vector3 OnSpoke(float spoke, float radius, float z = 0)
    {
        // One spoke is 40 degrees. Spoke 0 gives (0, -radius) and spoke 2.25 gives (radius, 0);
        // fractions are allowed, and the stars and bulbs use them to sit between spokes.
        var (sine, cosine) = MathF.SinCos(spoke * MathF.Tau / Spokes);
        return new Vector3(sine * radius, -cosine * radius, z);
    }

    void Legs()
    {
        var paint = Stuff.Wood.Dyed(Teal).Scaled(1.5f);
        var top = Hub with { Z = 2.5f };
        stage.Mirror(side => stage.Rod("Leg", top, new(side * 6.2f, Fairground.Bottom, 2.5f), 0.42f, paint).Ungrabbable());
        stage.Rod("Prop", top, new(0, Fairground.Bottom, 9), 0.36f, paint).Ungrabbable();
        stage.Rod("Shaft", Hub with { Z = 1.9f }, Hub with { Z = 3 }, 0.5f, Stuff.Steel.Dyed(Ochre)).Ungrabbable();
    }

    void Rim(float side)
    {
        var z = side * RimZ;
        Hoop(Radius, 0.13f, 2 * Spokes, Coral);
        // The smaller hoop is on the back rim alone, at z = -1.5, just in front of the stars at z
        // = -1.82.
        if (side < 0) Hoop(StarRadius, 0.08f, Spokes, Teal);
        for (var i = 0; i < Spokes; i++) axle.Rod("Spoke", OnSpoke(i, 0.7f, z), OnSpoke(i, Radius, z), 0.09f, Stuff.Wood.Dyed(White));
        axle.Extrusion("Rosette", new(0, 0, side * 1.72f), Outline.Rounded(Outline.Star(Spokes, 1.7f, 1.05f), 0.2f), 0.16f,
            Stuff.Wood.Dyed(Butter)).Scenery();
        axle.Egg("Cap", new(0, 0, side * 1.8f), new(0.6f, 0.6f, 0.3f), Stuff.Plastic.Dyed(Cherry)).Scenery();

        void Hoop(float radius, float thick, int rods, Colour dye)
        {
            var paint = Stuff.Wood.Dyed(dye);
            axle.Shape("Rim", new(0, 0, z), () => MeshKit.Ring(radius, thick + 0.03f, 72), paint).Turned(90, 0, 0).Scenery();
            // Converts rods to spokes: 18 rods give half a spoke, or 20 degrees, each.
            var step = (float)Spokes / rods;
            // Straight rods cut inside a circle, so the corners are pushed out until the error is
            // equal both ways. For radius 8 and 18 rods the corners lie at 8.06 and the middles of
            // the rods at 7.94.
            var corner = radius * 2 / (1 + MathF.Cos(MathF.PI / rods));
            // These unseen rods follow the drawn ring, which is itself mere scenery.
            for (var i = 0; i < rods; i++)
                axle.Rod("Rim", OnSpoke(i * step, corner, z), OnSpoke((i + 1) * step, corner, z), thick, paint).Unseen();
        }
    }

    Piece Carriage(int spoke)
    {
        var pivot = Hub + OnSpoke(spoke, Radius);
        // From here on burger is the inner group, which gets the body, joints and scripts. The
        // outer group carries BurgerBreak, so Carriages holds the inner pieces.
        var burger = frame.Group("Carriage", pivot).With<BurgerBreak>(tear => tear.WheelAxle = axle.Object).Group("burger_top");
        Burger.Build(burger, spoke);
        burger.With<RotatingRigidbodySyncRouter>(static router => (router.DeltaThreshold, router.RotationThreshold) = (0.01f, 0.002f));
        // Each joint sits 1.2 from the pivot along z, exactly where Hanger puts its body. Both the
        // dwell limit and FallClear work on this pair, and the carriage is held while either joint
        // is left.
        var joints = stage.Mirror(side => burger.BallJointed(new(0, 0, side * HangerZ), mass: 900, to: Hanger(pivot, side)).Joint);
        burger.Body.SpinDrag = 8;
        // Keeping the mass well below the pivot makes the carriage hang upright like a pendulum,
        // and the spin drag above calms its swing.
        burger.Body.CentreOfMass = new Vector3(0, -2.2f, 0);

        // The trigger is well inside the carriage, where nobody on the deck can reach it.
        burger.Add<BoxCollider>(static inside =>
        {
            inside.Trigger = true;
            inside.Centre = new(0, -1.7f, 0);
            inside.Size = new(2.4f, 1.4f, 1.3f);
        });
        // The creaking curve starts at 0.4, the same value as the threshold beside it, so change
        // both together. ShedSeeds reads that threshold too.
        var dwell = burger.Add<BurgerDwell>(limit =>
        {
            limit._dwellTimeUntilCollapseMin = 30;
            limit._dwellTimeUntilCollapseMax = 50;
            limit._joints = joints;
            (limit._creakingAudioClips, limit._snapAudioClip) =
                ([.. SoundContent.Clips("carriage-creak")], SoundContent.Clip("carriage-snap"));
            (limit._percentageBerforeStartCreaking, limit._creakingCurve) = (0.4f, Curve.Linear(0.4f, 0.15f, 1, 0.9f));
        });
        stage.VisualOnly(() => Burger.ShedSeeds(burger, dwell));
        stage.HostScript(() => FallClear(burger, joints));
        return burger.CarriesRiders().Sinks(BigWheel.Surface);
    }

    /// <summary>Lets a loose carriage pass through the spokes, or it would get wedged between the rims and go round for ever.</summary>
    IEnumerator<Wait> FallClear(Piece burger, Joint?[] joints)
    {
        // One remaining joint still holds the carriage to the wheel, so both have to be gone.
        yield return Wait.Until(() => joints[0] == null && joints[1] == null);
        // Pairs up the colliders that exist at this moment; any added later would still collide.
        // Hangers and stars are grouped under the frame and not the axle, so they are not among
        // those ignored.
        foreach (var own in burger.Object.GetAllInChildren<Collider>())
            foreach (var spoke in axle.Object.GetAllInChildren<Collider>()) Physics.Ignore(own, spoke);
    }

    /// <summary>Adds a hanger. It is heavy for its size, because the solver fails when a carriage hangs on light bodies.</summary>
    Piece Hanger(Vector3 pivot, float side)
    {
        // Lies at z = 1.2 or -1.2, between the rims at 1.5 and -1.5.
        var hanger = frame.Group("Hanger", pivot + Vector3.UnitZ * (side * HangerZ));
        hanger.Ball("Bearing", default, 0.14f, Stuff.Steel).Ungrabbable();
        hanger.Cylinder("Bolt", new(0, -0.3f, side * 0.25f), 0.24f, 0.6f, Stuff.Steel.Dyed(Ochre)).Turned(90, 0, 0).Scenery();
        return hanger.Nailed(mass: 200, to: axle).Sinks(BigWheel.Surface)
            .With<RandomBreak>(tear =>
            {
                tear.Wheel = frame.Object.Get<Wheel>();
                tear.ImpulseMagnitude = 2;
                tear.IsBackFacing = side < 0;
            });
    }

    Piece Star(int number)
    {
        // The turn about z equals the angle of the star's place, 20 degrees for star 0 and 40 more
        // for each next one, so all of them face the hub alike.
        var star = frame.Group("Star", Hub + OnSpoke(number + 0.5f, StarRadius, -RimZ - 0.32f), new(0, 0, (number + 0.5f) * 360 / Spokes));
        var paper = Stuff.Paper.Dyed(number % 3 == 0 ? Butter : number % 3 == 1 ? Pink : Mint).Glowing(0.35f);
        star.Extrusion("Paper", default, Outline.Rounded(Outline.Star(5, 1.05f, 0.52f), 0.07f), 0.2f, paper);
        var fitting = star.Nailed(mass: 60, to: axle).Sinks(BigWheel.Surface).Add<BulbBreakerStopOnJointBreak>();
        // The id is read when the joint has gone, not here, because the bulb manager is created
        // only after the stars.
        star.Add<Unfastened>(loose => (loose.Joint, loose.Then) = (star.Joint, () => BulbBreakManager.Break(fitting._id)));
        stage.VisualOnly(() => Bulbs.One(star, new(0, 0, -0.16f), 0.22f));
        return star;
    }

    /// <summary>Rings a bell and speeds up the lights at each change of mode, seconds before the wheel has reached its new speed.</summary>
    void Lights()
    {
        const float ambling = 0.3f, racing = 0.1f;
        // Stays null where visual-only steps do not run; Ring then stops after the bell.
        wheelLights? lights = null;
        stage.VisualOnly(() => lights = axle.Add<wheelLights>(made =>
        {
            // Makes 72 places 5 degrees apart. The half step starts them at 2.5 degrees, so no
            // bulb lies on a spoke.
            made.targetMaterial = Bulbs.Chaser(axle, Enumerable.Range(0, 8 * Spokes)
                .Select(static i => OnSpoke((i + 0.5f) / 8, Radius, -1.68f)));
            made.lightsCycleStep = ambling;
            made.patternCycleStep = 5;
            made.colourCycleStep = 2;
            made.colourCycle = true;
            made.emission = 1;
        }));
        Rotator._OnEsclation += stage.Cue(() => stage.Run(Ring())).Fire;

        IEnumerator<Wait> Ring()
        {
            MachineSounds.Play("wheel-bell", new(0, 6, -8), 1);
            if (lights == null) yield break;
            (lights.lightsCycleStep, lights.colourCycleStep) = (racing, racing);
            // After the pause the two steps return to 0.3 and 2, the values set when the lights
            // were made; keep them equal.
            yield return 2.5f;
            (lights.lightsCycleStep, lights.colourCycleStep) = (ambling, 2);
        }
    }
}
