using Voriz;

namespace KZ.Objetos;

// The moves of the shield: how the carrier's buttons choose them, and how the arm performs them.
partial class KZEscudoCapitan
{
    public enum Fase { Nada, Carga, Golpe, Recuperar, Bloqueo }
    public enum Movimiento { Barrido, Embestida, Gancho, Picado }

    /// <summary>The longest press that counts as a tap, and the longest pause between two presses of Lift that drop the shield.</summary>
    const float Tap = 0.25f, DoublePress = 0.4f;

    const float StrikeTime = 0.25f, RecoverTime = 0.35f;

    /// <summary>The turning rate of a strike during its wind-up, in degrees a second.</summary>
    const float Steering = 540;

    /// <summary>The seconds of the wind-up, on the ground and in the air.</summary>
    public float tiempoCarga = 0.6f, tiempoCargaAire = 0.25f;

    float phaseTime, heldFor;
    bool tapping;
    double lastLift;

    /// <summary>Uses a stiffer guard without damping of the arm, so that tests can compare the two.</summary>
    public static bool GuardiaAntiguaPrueba { get; set; }

    public Fase FaseActual { get; private set; }
    public Movimiento MovimientoActual { get; private set; }

    /// <summary>The direction of the strike or guard: level and of length 1.</summary>
    public Vector3 FrenteAtaque { get; private set; } = Vector3.UnitZ;

    public bool Golpeando => FaseActual == Fase.Golpe;
    public bool UsaBrazo => FaseActual != Fase.Nada;

    BodyHandeler Rig => Portador!.bodyHandeler;
    ShieldMove Move => ShieldMove.Of(MovimientoActual);

    /// <summary>Runs a physics step of the carrier's right arm.</summary>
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

    /// <summary>Whether the carrier crouches. That lifts the feet for a moment, which must not count as a jump.</summary>
    bool Crouches(ControlHandeler driver) =>
        driver.duck && Physics.Line(Rig.Ball.Position, Rig.Ball.Position - Vector3.UnitY * 0.55f, out _, AllButBruisers);

    /// <summary>The direction of the carrier. A driver that has just left a machine has none, so the chest decides.</summary>
    Vector3 Facing(ControlHandeler driver) => Level(driver.direction, Level(Rig.Chest.Forward, FrenteAtaque));

    static Vector3 Level(Vector3 direction, Vector3 otherwise) =>
        (direction with { Y = 0 }) is var level && level.LengthSquared() > 1e-4f ? Vector3.Normalize(level) : otherwise;

    void SetPhase(Fase phase)
    {
        if (phase == FaseActual) return;
        FaseActual = phase;
        phaseTime = 0;
        SetDirtyBit(StateBit);
        if (Registro) LogChange($"{phase} ({MovimientoActual})");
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
        // The whole body would swing round with the arm while it is bent over.
        if (driver.duck) Align(Rig.Chest, Rig.Chest.Right, Aim(Vector3.UnitX), 10);
        else Lean(Move.Twist, Move.Bow);
    }

    void Strike(ControlHandeler driver)
    {
        driver.direction = FrenteAtaque;
        // A strike straightens the body, even while the button for crouching is held.
        driver.duck = false;
        var share = phaseTime / StrikeTime;
        var direction = Aim(Vector3.Normalize(Vector3.Lerp(Move.Swing, Move.End, share * share)));
        Fling(direction);
        Face(direction, 8);
        Lean(-Move.Twist, -Move.Bow);
        FindVictims(direction);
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

    /// <summary>Turns a direction along the attack (right, up, ahead) into one of the world.</summary>
    Vector3 Aim(Vector3 direction) => Vector3.Transform(direction, Heading);

    void Hold(Vector3 arm, Vector3 outerSide, float strength)
    {
        Point(Aim(Vector3.Normalize(arm)), 9 * strength);
        Face(Aim(Vector3.Normalize(outerSide)), 8 * strength);
    }

    /// <summary>Stretches the arm in a direction. Its parts have their upper joint at +y.</summary>
    void Point(Vector3 direction, float speed)
    {
        Align(Rig.RightArm, -Rig.RightArm.Up, direction, speed);
        Align(Rig.RightForarm, -Rig.RightForarm.Up, direction, speed);
    }

    /// <summary>Turns the outer side of the shield in a direction.</summary>
    void Face(Vector3 direction, float speed) => Align(Rig.RightForarm, -Transform.Forward, direction, speed);

    /// <summary>Turns the trunk to the right, and bends it forward, by angles in degrees.</summary>
    void Lean(float twist, float bow)
    {
        var pose = Heading * Maths.FromEuler(bow, twist, 0);
        foreach (var part in (ReadOnlySpan<BodyPart>)[Rig.Waist, Rig.Chest])
        {
            Align(part, part.Forward, Vector3.Transform(Vector3.UnitZ, pose), 8);
            Align(part, part.Up, Vector3.Transform(Vector3.UnitY, pose), 8);
        }
    }

    /// <summary>Flings the arm in a direction. The trunk takes most of the recoil, or upward strikes would let the carrier fly.</summary>
    void Fling(Vector3 direction)
    {
        const float change = 7, recoil = 0.8f;
        Rig.RightForarm.Push(direction * change);
        Rig.RightHand.Push(direction * change);
        var impulse = direction * (change * (Rig.RightForarm.PartRigidbody!.Mass + Rig.RightHand.PartRigidbody!.Mass) * recoil);
        Rig.Waist.Impulse(-impulse / 2);
        Rig.Hips.Impulse(-impulse / 2);
    }

    void Align(BodyPart part, Vector3 axis, Vector3 target, float speed)
    {
        if (speed > 0) Portador!.movementHandeler.AlignToVector(part.PartRigidbody, axis, target, 0.035f * speed, speed);
    }
}
