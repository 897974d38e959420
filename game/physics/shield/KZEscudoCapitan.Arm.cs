using Voriz;

namespace KZ.Objetos;

// What the carrier's buttons make of the shield, and how the arm follows.
partial class KZEscudoCapitan
{
    public enum Fase { Nada, Carga, Golpe, Recuperar, Bloqueo }
    public enum Movimiento { Barrido, Embestida, Gancho, Picado }

    /// <summary>The longest press that is a tap, and the longest pause between two presses of Lift that drop the shield.</summary>
    const float Tap = 0.25f, DoublePress = 0.4f;

    const float StrikeTime = 0.25f, RecoverTime = 0.35f;

    /// <summary>Degrees a second by which the stick turns a strike that is being wound up.</summary>
    const float Steering = 540;

    /// <summary>Seconds of winding up, on the ground and in the air.</summary>
    public float tiempoCarga = 0.6f, tiempoCargaAire = 0.25f;

    float phaseTime, heldFor;
    bool tapping;
    double lastLift;

    /// <summary>Holds the guard by a harder turn and without braking the arm, so that tests can compare the two.</summary>
    public static bool GuardiaAntiguaPrueba { get; set; }

    public Fase FaseActual { get; private set; }
    public Movimiento MovimientoActual { get; private set; }

    /// <summary>Where the strike or the guard faces: level, of length 1.</summary>
    public Vector3 FrenteAtaque { get; private set; } = Vector3.UnitZ;

    public bool Golpeando => FaseActual == Fase.Golpe;
    public bool UsaBrazo => FaseActual != Fase.Nada;

    BodyHandeler Rig => Portador!.bodyHandeler;
    ShieldMove Move => ShieldMove.Of(MovimientoActual);

    /// <summary>One physics step of the carrier's right arm.</summary>
    public void TickBrazo(ControlHandeler driver)
    {
        if (Portador == null) return;
        if (driver.GetDigitalInputJustDown("Lift"))
        {
            var second = Clock.StepNow - lastLift <= DoublePress;
            lastLift = Clock.StepNow;
            if (second)
            {
                Drop();
                return;
            }
        }
        phaseTime += Clock.Step;
        Advance(driver);
        switch (FaseActual)
        {
            case Fase.Nada: Face(Rig.Chest.Right + Rig.Chest.Forward * 0.5f, 3); break;
            case Fase.Carga: WindUp(driver); break;
            case Fase.Golpe: Strike(driver); break;
            case Fase.Recuperar: Hold(Move.End, Move.End, 0.5f * (1 - phaseTime / RecoverTime)); break;
            case Fase.Bloqueo: Guard(driver); break;
        }
    }

    void Advance(ControlHandeler driver)
    {
        var held = driver.GetDigitalInput("RightGrab");
        if (driver.GetDigitalInputJustDown("RightGrab")) (heldFor, tapping) = (0, true);
        if (held) heldFor += Clock.Step;
        var tapped = tapping && !held && heldFor < Tap;
        tapping &= held;

        switch (FaseActual)
        {
            case Fase.Nada when tapped:
                (MovimientoActual, FrenteAtaque) = (Choose(driver), Facing(driver));
                SetPhase(Fase.Carga);
                break;
            case Fase.Nada when held && heldFor >= Tap:
                SetPhase(Fase.Bloqueo);
                break;
            case Fase.Carga when phaseTime >= (MovimientoActual == Movimiento.Picado ? tiempoCargaAire : tiempoCarga):
                struck.Clear();
                SetPhase(Fase.Golpe);
                Rig.PushAll(Aim(Move.Lunge));
                break;
            case Fase.Golpe when phaseTime >= StrikeTime:
                SetPhase(Fase.Recuperar);
                break;
            case Fase.Recuperar when phaseTime >= RecoverTime:
            case Fase.Bloqueo when !held:
                SetPhase(Fase.Nada);
                break;
        }
    }

    Movimiento Choose(ControlHandeler driver) =>
        driver.actor.actorState is Actor.ActorState.Jump or Actor.ActorState.Fall && !Crouches(driver) ? Movimiento.Picado
        : driver.duck ? Movimiento.Gancho
        : driver.rawDirection != Vector3.Zero ? Movimiento.Barrido
        : Movimiento.Embestida;

    /// <summary>Bending down lifts the feet for a moment, which is no jump.</summary>
    bool Crouches(ControlHandeler driver) =>
        driver.duck && Physics.Line(Rig.Ball.Position, Rig.Ball.Position - Vector3.UnitY * 0.55f, out _, AllButBruisers);

    /// <summary>Who has just got out of a machine has no direction yet.</summary>
    Vector3 Facing(ControlHandeler driver) => Level(driver.direction, Level(Rig.Chest.Forward, FrenteAtaque));

    static Vector3 Level(Vector3 way, Vector3 otherwise) =>
        (way with { Y = 0 }) is var level && level.LengthSquared() > 1e-4f ? Vector3.Normalize(level) : otherwise;

    void SetPhase(Fase phase)
    {
        if (phase == FaseActual) return;
        (FaseActual, phaseTime) = (phase, 0);
        SetDirtyBit(StateBit);
        if (Registro) Note($"{phase} ({MovimientoActual})");
        PhaseChanged?.Invoke();
    }

    void WindUp(ControlHandeler driver)
    {
        if (driver.rawDirection != Vector3.Zero)
        {
            var turned = Maths.TurnTowards(Heading, Maths.LookRotation(driver.direction, Vector3.UnitY), Steering * Clock.Step);
            FrenteAtaque = Level(Vector3.Transform(Vector3.UnitZ, turned), FrenteAtaque);
        }
        Hold(Move.Drawn, Move.Drawn, 1);
        // Who is bent over would swing round with the arm.
        if (driver.duck) Align(Rig.Chest, Rig.Chest.Right, Aim(Vector3.UnitX), 10);
        else Lean(Move.Twist, Move.Bow);
    }

    void Strike(ControlHandeler driver)
    {
        driver.direction = FrenteAtaque;
        // Up from the crouch, though the button may still be down.
        driver.duck = false;
        var share = phaseTime / StrikeTime;
        var way = Aim(Vector3.Normalize(Vector3.Lerp(Move.Swing, Move.End, share * share)));
        Fling(way);
        Face(way, 8);
        Lean(-Move.Twist, -Move.Bow);
        FindVictims(way);
    }

    void Guard(ControlHandeler driver)
    {
        FrenteAtaque = Facing(driver);
        if (GuardiaAntiguaPrueba)
        {
            Point(Aim(ShieldMove.GuardArm), 14);
            Face(FrenteAtaque, 16);
            return;
        }
        Hold(ShieldMove.GuardArm, Vector3.UnitZ, 1.3f);
        if (!driver.duck) Lean(0, 0);
        var chest = Rig.Chest.PartRigidbody!;
        foreach (var part in (ReadOnlySpan<BodyPart>)[Rig.RightArm, Rig.RightForarm, Rig.RightHand])
            part.Turn((chest.Spin - part.PartRigidbody!.Spin) * 0.3f);
    }

    Quaternion Heading => Maths.LookRotation(FrenteAtaque, Vector3.UnitY);

    /// <summary>From right, up and ahead to the world.</summary>
    Vector3 Aim(Vector3 way) => Vector3.Transform(way, Heading);

    void Hold(Vector3 arm, Vector3 outerSide, float strength)
    {
        Point(Aim(Vector3.Normalize(arm)), 9 * strength);
        Face(Aim(Vector3.Normalize(outerSide)), 8 * strength);
    }

    /// <summary>Stretches the arm a way. Its parts have their near joints at +y.</summary>
    void Point(Vector3 way, float speed)
    {
        Align(Rig.RightArm, -Rig.RightArm.Up, way, speed);
        Align(Rig.RightForarm, -Rig.RightForarm.Up, way, speed);
    }

    /// <summary>Turns the shield's outer side a way.</summary>
    void Face(Vector3 way, float speed) => Align(Rig.RightForarm, -Transform.Forward, way, speed);

    /// <summary>Turns the trunk to the right and bows it forward, by degrees.</summary>
    void Lean(float twist, float bow)
    {
        var pose = Heading * Maths.FromEuler(bow, twist, 0);
        foreach (var part in (ReadOnlySpan<BodyPart>)[Rig.Waist, Rig.Chest])
        {
            Align(part, part.Forward, Vector3.Transform(Vector3.UnitZ, pose), 8);
            Align(part, part.Up, Vector3.Transform(Vector3.UnitY, pose), 8);
        }
    }

    /// <summary>The trunk takes most of the recoil, or a strike upwards would be a way to fly.</summary>
    void Fling(Vector3 way)
    {
        const float change = 7, recoil = 0.8f;
        Rig.RightForarm.Push(way * change);
        Rig.RightHand.Push(way * change);
        var impulse = way * (change * (Rig.RightForarm.PartRigidbody!.Mass + Rig.RightHand.PartRigidbody!.Mass) * recoil);
        Rig.Waist.Impulse(-impulse / 2);
        Rig.Hips.Impulse(-impulse / 2);
    }

    void Align(BodyPart part, Vector3 axis, Vector3 target, float speed)
    {
        if (speed > 0) Portador!.movementHandeler.AlignToVector(part.PartRigidbody, axis, target, 0.035f * speed, speed);
    }
}
