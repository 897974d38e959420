/*
 * Plays the shield's four attacks on the sleeping bot and judges each by its move, charge time,
 * arm speed and effect on the bot. Strikes sets up a posture with simulated input and calls
 * Strike, which taps the grab button in the background while Medir samples shield and bot once per
 * frame. Between the first two attacks, SteersWhileCharging checks that the stick can still turn a
 * charging attack. The steps share _entrada, _escudo and _blanco, so the shield must be in the
 * player's hands and the bot present before Strikes starts.
 */
using Voriz;
using static KZ.NetworkedInput.InputState;
using static KZ.Objetos.KZEscudoCapitan;

namespace KZ.DebugTools;

// The four strikes, and their measurement.
partial class KZPruebaEscudo
{
    /// <summary>The seconds for which a strike is observed, and those of rest after it.</summary>
    const float Watched = 3.2f, Rest = 2.5f;

    IEnumerator<Wait> Strikes()
    {
        // No Recolocar is needed here, because PicksUp has ended with one.
        yield return Strike("embestida (de pie)", Movimiento.Embestida, () => Chest.Forward, () => ColocarBlanco(Chest.Forward, 1.6f));
        yield return Rest;
        yield return Wait.For(SteersWhileCharging());

        yield return Wait.For(Recolocar());
        _entrada.SetDigitalInput(INPUT_RUN, true);
        _entrada.SetAnalogueInput(INPUT_VERTICAL_MOVEMENT, 0.6f);
        yield return 0.3f;
        // The callback lets go of run and stick just before the hit and puts the bot to the right
        // and a little ahead, on the side along which the arm's speed is measured.
        yield return Strike("barrido (corriendo)", Movimiento.Barrido, () => Chest.Right, () =>
        {
            Soltar();
            ColocarBlanco(Chest.Right + Chest.Forward * 0.3f, 0.8f);
        });
        // Repeated after the strike, because the callback does not run if no charge is seen, and
        // run and stick would then stay pressed.
        Soltar();
        yield return Rest;

        yield return Wait.For(Recolocar());
        ColocarBlanco(Chest.Forward, 1);
        _entrada.SetDigitalInput(INPUT_DUCK, true);
        yield return 0.3f;
        yield return Strike("gancho", Movimiento.Gancho, static () => Vector3.UnitY, () => ColocarBlanco(Chest.Forward, 0.9f));
        Soltar();
        yield return Rest;

        yield return Wait.For(Recolocar());
        ColocarBlanco(Chest.Forward, 1.2f);
        // The jump tap runs alongside and lasts 0.25 s, so the grab button goes down after 0.2 s,
        // while jump is still held. This strike has no callback: the bot stays where it was put
        // before the jump.
        Run(Toque(INPUT_JUMP, 0.25f));
        yield return 0.2f;
        yield return Strike("picado", Movimiento.Picado, static () => -Vector3.UnitY);
        yield return Rest;
    }

    /// <summary>
    /// The tap starts at the call itself, and Medir begins to watch when the returned wait is run.
    /// Only the dive is held to the charge time for the air.
    /// </summary>
    Wait Strike(string check, Movimiento move, Func<Vector3> way, Action? justBefore = null)
    {
        Run(Toque(INPUT_GRAB_RIGHT, 0.1f));
        return Wait.For(Medir(check, move, move == Movimiento.Picado ? _escudo.tiempoCargaAire : _escudo.tiempoCarga, way, justBefore));
    }

    IEnumerator<Wait> SteersWhileCharging()
    {
        yield return Wait.For(Recolocar());
        Run(Toque(INPUT_GRAB_RIGHT, 0.1f));
        yield return 0.15f;
        // Read 0.15 s after the press and before the stick moves, as the direction that the attack
        // would keep without steering.
        var first = _escudo.FrenteAtaque;
        _entrada.SetAnalogueInput(INPUT_HORIZONTAL_MOVEMENT, 1);
        yield return Within(2, () => _escudo.FaseActual != Fase.Carga);

        var stick = Flat(_jugador.controlHandeler.direction);
        var front = _escudo.FrenteAtaque;
        var (before, now, chest) = (Maths.Angle(stick, first), Maths.Angle(stick, front), Maths.Angle(front, Flat(Chest.Forward)));
        // The stick must lie more than 30 degrees from the first direction, or the check would
        // pass without any turn. With the stick at 90 degrees from it, an attack that ends 10
        // degrees from the stick passes, and one that ends 25 degrees from it fails.
        Resultado("apuntar durante la carga", now < 20 && before > 30 && chest < 50,
            $"stick a {before:F0} grados de donde miraba al pulsar; direccion del ataque al golpear a {now:F0} grados del stick "
            + $"(antes del cambio se quedaba a {before:F0}); pecho a {chest:F0} grados de la direccion del ataque");
        Soltar();
        yield return Rest;
    }

    /// <summary>
    /// Watches for the fixed time Watched, noting when charge and hit are first seen, and reports
    /// once at the end. If the bot disappears, Target aborts the test and no result is reported
    /// here.
    /// </summary>
    IEnumerator<Wait> Medir(string nombre, Movimiento esperado, float cargaEsperada, Func<Vector3> direccionGolpe, Action? antesDelGolpe)
    {
        double inicio = Clock.Now, tCarga = -1, tGolpe = -1;
        float maxMano = 0, maxBlanco = 0, minDistancia = float.MaxValue;
        float saludAntes = _blanco.Live()?.statusHandeler.health ?? 0, saludMin = saludAntes;
        // Starts as the expected move, so it proves nothing until a charge has been seen; the
        // verdict therefore also asks for seen.
        var visto = esperado;
        var noqueado = false;
        var fueraAlGolpe = Vector3.Zero;
        var estadoBlanco = "";
        while (Clock.Now - inicio < Watched)
        {
            if (Target().Live() is not { } target) yield break;
            if (_escudo.FaseActual == Fase.Carga && tCarga < 0) (tCarga, visto) = (Clock.Now, _escudo.MovimientoActual);
            // Runs once, 0.12 s before the charge should end, so that the bot has little time to
            // drift: with a charge of 0.5 s, from 0.38 s on. Health is read again because
            // ColocarBlanco refills it.
            if (antesDelGolpe is not null && tCarga >= 0 && Clock.Now - tCarga >= cargaEsperada - 0.12f)
            {
                antesDelGolpe();
                antesDelGolpe = null;
                saludAntes = saludMin = target.statusHandeler.health;
            }
            if (_escudo.FaseActual == Fase.Golpe)
            {
                // Taken in the first frame of the hit, as the bot's place changes once it is
                // thrown.
                if (tGolpe < 0)
                {
                    tGolpe = Clock.Now;
                    fueraAlGolpe = Pecho(target) - Chest.Position;
                    estadoBlanco = Geometry(target);
                }
                maxMano = Math.Max(maxMano, Vector3.Dot(_jugador.bodyHandeler.RightForarm.PartRigidbody!.Velocity, direccionGolpe()));
                minDistancia = Math.Min(minDistancia, GapTo(target));
            }
            // Goes on after the hit phase is over, so that the bot's flight and late damage count
            // too.
            if (tGolpe >= 0)
            {
                maxBlanco = Math.Max(maxBlanco, target.bodyHandeler.Chest.PartRigidbody!.Velocity.Length());
                saludMin = Math.Min(saludMin, target.statusHandeler.health);
                noqueado |= target.actorState == Actor.ActorState.Unconscious;
            }
            yield return Wait.NextFrame;
        }

        var seen = tCarga >= 0 && tGolpe >= 0;
        var carga = seen ? tGolpe - tCarga : -1;
        // Either sign is enough: more than 0.5 health lost, or a chest faster than 5 m/s.
        var impacto = saludMin < saludAntes - 0.5f || maxBlanco > 5;
        Resultado(nombre, impacto && seen && visto == esperado && Math.Abs(carga - cargaEsperada) < 0.15 && maxMano > 6,
            $"movimiento={visto} carga={carga:F2}s (esperada {cargaEsperada:F2}) velocidadBrazoEnDireccion={maxMano:F1} m/s | "
            + $"impacto={impacto} blanco: velocidadMax={maxBlanco:F1} m/s salud {saludAntes:F0}->{saludMin:F0} noqueado={noqueado} "
            + $"{Launch(fueraAlGolpe.LengthSquared() > 0.01f ? fueraAlGolpe : direccionGolpe())} | "
            + $"escudo-blanco min={minDistancia:F2} m, blanco al golpear: {estadoBlanco}");
    }

    /// <summary>
    /// Takes, for each solid collider, its point nearest to the shield's centre and the shield's
    /// point nearest to that collider's centre. The result can exceed the true gap but not fall
    /// below it, and is float.MaxValue if no collider qualifies.
    /// </summary>
    float GapTo(Actor target) => target.GetAllInChildren<Collider>()
        .Where(static part => part is { Enabled: true, Trigger: false } and not MeshCollider { Convex: false })
        .Select(part => Vector3.Distance(part.ClosestPoint(Shape.Bounds.Centre), Shape.ClosestPoint(part.Bounds.Centre)))
        .DefaultIfEmpty(float.MaxValue).Min();

    /// <summary>The positions of target and shield relative to the player's chest.</summary>
    string Geometry(Actor target)
    {
        var away = Pecho(target) - Chest.Position;
        var (own, other) = (_escudo.GameObject.Layer, target.bodyHandeler.Chest.PartTransform.GameObject.Layer);
        return $"{target.actorState} alturaPecho={away.Y:F2} distancia={away.Length():F2} "
            + $"blanco({Along(away)}) escudo({Along(Shape.Bounds.Centre - Chest.Position)}) "
            + $"capaEscudo={Layers.NameOf(own)} capaBlanco={Layers.NameOf(other)} chocan={Physics.Collide(own, other)}";

        string Along(Vector3 way) =>
            $"der {Vector3.Dot(way, Chest.Right):F2} fw {Vector3.Dot(way, Chest.Forward):F2} up {Vector3.Dot(way, Chest.Up):F2}";
    }

    /// <summary>
    /// A launch of 0.1 m/s or less counts as none, since the squared length is compared. The angle
    /// is taken on the ground plane, and shown as "-" when either direction is almost vertical, as
    /// it has no heading then.
    /// </summary>
    string Launch(Vector3 away)
    {
        var launch = _escudo.UltimoLanzamiento;
        if (launch.LengthSquared() <= 0.01f) return "sin lanzamiento";
        var level = Flat(launch).LengthSquared() > 0.01f && Flat(away).LengthSquared() > 0.01f;
        return $"lanzado a {launch.Length():F1} m/s, "
            + $"angulo con la direccion alejandose del jugador={(level ? $"{Maths.Angle(Flat(launch), Flat(away)):F0}" : "-")} grados";
    }
}
