using Voriz;
using static KZ.Objetos.KZEscudoCapitan;

namespace KZ.Show;

/// <summary>Strikes with the shield at a standing bruiser, played through the buttons, and records the result.</summary>
public sealed class ShieldTrial(Actor carrier, Actor target, Movimiento move)
{
    /// <summary>The move that the shield has chosen.</summary>
    public Movimiento? Seen { get; private set; }

    /// <summary>Seconds of winding up: measured, and expected.</summary>
    public float Charge { get; private set; }
    public float ExpectedCharge { get; private set; }

    /// <summary>The forearm's highest speed along the strike.</summary>
    public float ArmSpeed { get; private set; }

    /// <summary>The velocity that the target was given; zero after a miss.</summary>
    public Vector3 Launch { get; private set; }

    public float Harm { get; private set; }

    /// <summary>Whether the shield chose the move that was asked for, and hit.</summary>
    public bool Hit => Seen == move && Launch != default;

    public bool Done { get; private set; }

    Vector3 Ahead => Maths.Direction(Vector3.Cross(Right, Vector3.UnitY));
    Vector3 Right => Maths.Direction(carrier.bodyHandeler.Chest.Right with { Y = 0 });

    /// <summary>The carrier stands, has the shield and faces where it is to strike.</summary>
    public IEnumerator<Wait> Play()
    {
        if (!Lleva(carrier, out var shield)) throw new InvalidOperationException("The carrier has no shield.");
        ExpectedCharge = move == Movimiento.Picado ? shield.tiempoCargaAire : shield.tiempoCarga;
        yield return Wait.For(GetReady());
        carrier.Press("RightGrab");
        yield return 0.05f;
        carrier.Press("Jump", false);
        yield return 0.05f;
        carrier.Press("RightGrab", false);
        for (var end = Clock.Now + 0.2; shield.FaseActual != Fase.Carga && Clock.Now < end;) yield return Wait.NextFrame;

        var began = Clock.Now;
        var health = target.statusHandeler.health;
        var launched = shield.UltimoLanzamiento;
        if (shield.FaseActual == Fase.Carga) Seen = shield.MovimientoActual;
        yield return ExpectedCharge - 0.12f;
        StepIn();
        yield return Wait.Until(() => shield.FaseActual != Fase.Carga);
        Charge = (float)(Clock.Now - began);
        while (shield.Golpeando)
        {
            ArmSpeed = Math.Max(ArmSpeed, Vector3.Dot(carrier.bodyHandeler.RightForarm.PartRigidbody!.Velocity, Along()));
            yield return Wait.NextFrame;
        }
        carrier.Press("Duck", false);
        yield return 0.1f;
        Launch = shield.UltimoLanzamiento == launched ? default : shield.UltimoLanzamiento;
        Harm = health - target.statusHandeler.health;
        Done = true;
    }

    public override string ToString() => $"{move}: {Seen} after {Charge:0.00} s, arm {ArmSpeed:0.0} m/s, harm {Harm:0}, launch {Launch:0.0}";

    IEnumerator<Wait> GetReady()
    {
        if (move == Movimiento.Barrido) carrier.Steer(Ahead * 0.6f);
        if (move is Movimiento.Gancho or Movimiento.Picado) Place(Ahead * (move == Movimiento.Gancho ? 1 : 1.2f));
        carrier.Press("Run", move == Movimiento.Barrido);
        carrier.Press("Duck", move == Movimiento.Gancho);
        carrier.Press("Jump", move == Movimiento.Picado);
        yield return move == Movimiento.Picado ? 0.2f : 0.3f;
    }

    /// <summary>Just before the strike the target comes to where it must be hit.</summary>
    void StepIn()
    {
        carrier.Steer(default);
        carrier.Press("Run", false);
        if (move == Movimiento.Embestida) Place(Ahead * 1.6f);
        else if (move == Movimiento.Barrido) Place(Right * 0.8f + Ahead * 0.3f);
        else if (move == Movimiento.Gancho) Place(Ahead * 0.9f);
    }

    void Place(Vector3 offset)
    {
        var rig = target.bodyHandeler;
        rig.PlaceAt(rig.Ball.Position + (carrier.bodyHandeler.Chest.Position + offset - rig.Chest.Position) with { Y = 0 });
    }

    Vector3 Along() => move switch
    {
        Movimiento.Barrido => carrier.bodyHandeler.Chest.Right,
        Movimiento.Embestida => carrier.bodyHandeler.Chest.Forward,
        Movimiento.Gancho => Vector3.UnitY,
        _ => -Vector3.UnitY,
    };
}
