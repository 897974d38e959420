/*
 * Takes the player through the life of a shield: picking it up, striking, guarding, dropping it by
 * button and losing it when knocked out. Prueba waits for one step after another; the steps drive
 * the player through _entrada and report through Resultado. The order matters: PicksUp sets
 * _escudo and _origen, on which Recolocar and the later steps rely. The knock-out comes last
 * because it ends the player's invulnerability and leaves him unconscious.
 */
using KZ.Objetos;
using KZ.Visual;
using Voriz;
using static KZ.NetworkedInput.InputState;
using static KZ.Objetos.KZEscudoCapitan;

namespace KZ.DebugTools;

/// <summary>Tests the shield: picks it up, hits a sleeping bot with all four strikes, blocks, and drops it.</summary>
public sealed partial class KZPruebaEscudo : FeatureTest
{
    /// <summary>
    /// Set by PicksUp, so Shape must not be read earlier. It keeps its value when the shield is
    /// dropped, which lets DropsOnDoubleTap find the shield on the ground.
    /// </summary>
    KZEscudoCapitan _escudo = null!;

    /// <summary>The position to which the player's chest returns between the checks.</summary>
    Vector3 _origen;

    public override string Prefix => "[Escudo] ";

    bool Carries => Lleva(_jugador, out _);
    Collider Shape => _escudo.Get<Collider>()!;

    public static FeatureTest Lanzar() => new GameObject("KZ Prueba escudo").Add<KZPruebaEscudo>();

    /// <summary>
    /// The old guard is switched off whatever the value of on; only GuardsSteadily switches it on,
    /// for its first round.
    /// </summary>
    protected override void LogFeature(bool on) => (Registro, GuardiaAntiguaPrueba) = (on, false);

    protected override IEnumerator<Wait> Prueba()
    {
        Soltar();
        // Keeps the player from being knocked out during the checks; DropsWhenKnockedOut takes it
        // back.
        _jugador.statusHandeler.invulnerable = true;
        yield return 1;
        yield return Wait.For(NuevoBlanco());
        // NuevoBlanco leaves the field null if no bot has appeared within 15 s.
        if (_blanco == null)
        {
            Resultado("blanco", false, "no aparecio el bot");
            yield break;
        }
        ColocarBlanco(-Chest.Right, 4);
        yield return 1;

        yield return Wait.For(PicksUp());
        yield return Wait.For(Strikes());
        yield return Wait.For(GuardsWhileHeld());
        yield return Wait.For(GuardsSteadily());
        yield return Wait.For(DropsOnDoubleTap());
        yield return Wait.For(SlimeHidesItsBones());
        yield return Wait.For(DropsWhenKnockedOut());
        Fin();
    }

    /// <summary>
    /// Lets go of the buttons and centres the stick, so that input held by one check does not leak
    /// into the next.
    /// </summary>
    void Soltar()
    {
        foreach (var button in (string[])[INPUT_JUMP, INPUT_DUCK, INPUT_LIFT, INPUT_KICK, INPUT_GRAB_LEFT, INPUT_GRAB_RIGHT, INPUT_RUN])
            _entrada.SetDigitalInput(button, false);
        _entrada.SetAnalogueInput(INPUT_HORIZONTAL_MOVEMENT, 0);
        _entrada.SetAnalogueInput(INPUT_VERTICAL_MOVEMENT, 0);
    }

    /// <summary>
    /// Checks that the shield stays on the ground at a distance and is picked up by mere closeness,
    /// without a button.
    /// </summary>
    IEnumerator<Wait> PicksUp()
    {
        // A shield that already lies loose is used as it is; otherwise one is created 3 m ahead.
        // The half second that follows gives it the chance to be picked up too early, which would
        // make lay false.
        if (Sueltos.Count == 0) Crear(Chest.Position + Level(Chest.Forward) * 3, Maths.FromEuler(90, 0, 0));
        yield return 0.5f;
        var loose = Sueltos.FirstOrDefault();
        var lay = loose != null && loose.Portador == null;
        // The pattern always matches and only names the flat offset. The player stops 0.9 m short
        // of the shield: at 3 m, he is moved by 2.1 m.
        if (loose != null && Flat(loose.Transform.Position - Chest.Position) is var way) Mover(_jugador, way - Level(way) * 0.9f);
        var began = Clock.Now;
        yield return Within(3, () => Carries);

        var carries = Lleva(_jugador, out _escudo!);
        Resultado("equipar", lay && carries, $"a 3 m sin equipar={lay}, al acercarse equipado={carries} en {Clock.Now - began:F2}s "
            + $"padre={_escudo.Live()?.Transform.Parent.Live()?.Name ?? "-"}");
        if (!carries) Fin();
        yield return 1;
        // Must be set before Recolocar, which moves the chest back to this point. The second of
        // rest before it lets the player settle.
        _origen = Chest.Position;
        yield return Wait.For(Recolocar());
        yield return 0.3f;
    }

    /// <summary>
    /// Holding the button for 0.8 s must lead to the guard, and letting go must end it without an
    /// attack. The distance before the chest is reported but not judged.
    /// </summary>
    IEnumerator<Wait> GuardsWhileHeld()
    {
        yield return Wait.For(Recolocar());
        _entrada.SetDigitalInput(INPUT_GRAB_RIGHT, true);
        yield return 0.8f;
        var guarded = _escudo.FaseActual == Fase.Bloqueo;
        var ahead = Vector3.Dot(_escudo.Transform.Position - Chest.Position, Chest.Forward);
        _entrada.SetDigitalInput(INPUT_GRAB_RIGHT, false);
        yield return 0.4f;
        Resultado("guardia", guarded && _escudo.FaseActual == Fase.Nada, $"fase al mantener={(guarded ? "Bloqueo" : "otra")} "
            + $"escudo delante del pecho={ahead:F2} m, al soltar={_escudo.FaseActual} (sin ataque)");
    }

    /// <summary>
    /// Compares the guard with the previous way to hold the shield: how much it shakes before the chest, and how much the forearm turns.
    /// </summary>
    IEnumerator<Wait> GuardsSteadily()
    {
        // Index 0 is the round with the old guard, index 1 the one with the current guard. As the
        // current one comes last, the loop leaves GuardiaAntiguaPrueba off.
        var shake = new float[2];
        var turn = new float[2];
        for (var v = 0; v < 2; v++)
        {
            yield return Wait.For(Recolocar());
            GuardiaAntiguaPrueba = v == 0;
            _entrada.SetDigitalInput(INPUT_GRAB_RIGHT, true);
            yield return 0.6f;
            List<Vector3> places = [];
            for (var end = Clock.Now + 1.5; Clock.Now < end;)
            {
                yield return Wait.Step;
                // Measured in the chest's own space, so that swaying of the whole body does not
                // count as shaking of the shield.
                places.Add(Chest.PartTransform.PointToLocal(Shape.Bounds.Centre));
                turn[v] += (_jugador.bodyHandeler.RightForarm.PartRigidbody!.Spin - Chest.PartRigidbody!.Spin).Length();
            }
            var mean = places.Aggregate(Vector3.Add) / places.Count;
            // The root of the mean squared distance from the average place, in centimetres. Places
            // that lie 1 cm to either side of the average give 1.
            shake[v] = MathF.Sqrt(places.Average(place => Vector3.DistanceSquared(place, mean))) * 100;
            turn[v] /= places.Count;
            _entrada.SetDigitalInput(INPUT_GRAB_RIGHT, false);
            yield return 0.5f;
        }
        Resultado("guardia estable", shake[0] > shake[1] && turn[1] < turn[0],
            $"desplazamiento del escudo respecto al pecho (desv. tipica): antes {shake[0]:F1} cm -> ahora {shake[1]:F1} cm | "
            + $"giro del antebrazo respecto al pecho: antes {turn[0]:F2} -> ahora {turn[1]:F2} rad/s");
    }

    /// <summary>
    /// Two taps 0.1 s apart must drop the shield. It is checked after 0.3 s and again 0.6 s later,
    /// to see that the player does not take it back at once; then he is moved halfway towards it
    /// and must carry it again.
    /// </summary>
    IEnumerator<Wait> DropsOnDoubleTap()
    {
        yield return Wait.For(Toque(INPUT_LIFT, 0.08f));
        yield return 0.1f;
        yield return Wait.For(Toque(INPUT_LIFT, 0.08f));
        yield return 0.3f;
        var dropped = !Carries;
        yield return 0.6f;
        var stillDropped = !Carries;
        Mover(_jugador, (_escudo.Transform.Position - Chest.Position) / 2);
        yield return 1.5f;
        Resultado("soltar con doble Y", dropped && stillDropped && Carries,
            $"soltado={dropped} sin recoger durante la espera={stillDropped} recogido otra vez despues={Carries}");

        // Needs the shield that was picked up again above: a single tap must leave it in place.
        yield return Wait.For(Toque(INPUT_LIFT, 0.08f));
        yield return 0.8f;
        Resultado("un solo Y", Carries, "sigue equipado tras un solo toque");
    }

    IEnumerator<Wait> SlimeHidesItsBones()
    {
        var colour = _jugador.primaryColor;
        _jugador.SetColor("Primary", KZMaterialesEspeciales.SlimePiel);
        yield return 0.3f;
        var skin = _jugador.Get<KZMaterialesEspeciales>();
        // Lit and total are both -1 if the component is missing and would then match, so the
        // verdict also asks for at least one bone.
        var lit = Lit();
        var total = skin.Live()?.HuesosTotales ?? -1;
        _jugador.DrawBruiser = false;
        yield return TwoFrames();
        var hidden = Lit();
        _jugador.DrawBruiser = true;
        yield return TwoFrames();
        var shown = Lit();
        _jugador.SetColor("Primary", colour);
        yield return Wait.NextFrame;
        // The last count is made after the old colour is back. It must be 0 and not -1, so the
        // component has to be there still.
        Resultado("esqueleto slime al ocultar la bruta", total >= 1 && lit == total && hidden == 0 && shown == total && Lit() == 0,
            $"huesos del esqueleto: {total}; encendidos con slime={lit}, bruta oculta={hidden} (antes del arreglo quedaban encendidos), "
            + $"bruta visible otra vez={shown}, tras quitar el slime={Lit()}");

        int Lit() => skin.Live()?.HuesosEncendidos() ?? -1;
    }

    IEnumerator<Wait> DropsWhenKnockedOut()
    {
        _jugador.statusHandeler.invulnerable = false;
        // Invulnerability is lifted first, so that the damage can knock the player out.
        _jugador.statusHandeler.healthDamage += 2000;
        yield return Within(3, () => _jugador.actorState == Actor.ActorState.Unconscious);
        yield return 0.3f;
        Resultado("soltar al noquear", _jugador.actorState == Actor.ActorState.Unconscious && !Carries,
            $"estado={_jugador.actorState} equipado={Carries} escudo suelto con fisica={_escudo.Get<Body>().Live() is { Enabled: true }}");
    }
}
