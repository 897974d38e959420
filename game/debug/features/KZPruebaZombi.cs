/*
 * Plays through a zombie's life in the running game and checks its health bar, death and
 * dismemberment. Prueba is the script: it waits for one stage after another, and the stages share
 * the zombie, its test component and the direction ahead through fields, so their order matters.
 * Appears spawns the zombie and fixes the direction, TakesPunches hits it, ComesApart kills it,
 * and ReusesChunks kills a second one after the chunks' lifetime. Results go to Resultado or
 * Abort, pictures to Captura.
 */
using KZ.Zombis;
using Voriz;
using static KZ.NetworkedInput.InputState;

namespace KZ.DebugTools;

/// <summary>
/// Tests dismemberment: punches the test zombie, kills it, checks that its chunks fly and disappear, and that a second zombie uses them
/// again.
/// </summary>
public sealed partial class KZPruebaZombi : FeatureTest
{
    const int Punches = 6;

    /// <summary>The radius in metres round the chunks' centre that the usual camera distance covers.</summary>
    const float InPicture = 1.7f;

    /// <summary>
    /// NuevoZombi's callbacks set both fields, the second time for another zombie. Either can be
    /// null despite its type, so the stages check before use.
    /// </summary>
    Actor zombie = null!;
    KZZombiPrueba target = null!;

    /// <summary>The direction in which the player faced before the first punch.</summary>
    Vector3 ahead;

    public override string Prefix => "[Zombi] ";

    Vector3 OverShoulder => Behind(Chest.Position, 2.2f, up: 1.4f, right: 1.2f);

    public static FeatureTest Lanzar() => new GameObject("KZ Prueba zombi").Add<KZPruebaZombi>();

    protected override void LogFeature(bool on) => KZDesmembrar.Registro = on;

    protected override IEnumerator<Wait> Prueba()
    {
        _jugador.statusHandeler.invulnerable = true;
        yield return 1;
        yield return Wait.For(Appears());
        yield return Wait.For(TakesPunches());
        yield return Wait.For(ComesApart());

        // ComesApart ends about 1.2 s after the death (0.1 + 1.1), so with this 0.5 s the message
        // counts the chunks' lifetime plus 1.7 s.
        yield return KZDesmembrar.VidaTrozos + 0.5f;
        Resultado("trozos desaparecen", KZTrozo.Activos == 0, $"activos tras {KZDesmembrar.VidaTrozos + 1.7f:F1} s = {KZTrozo.Activos}");
        yield return Wait.For(ReusesChunks());
        Fin();
    }

    /// <summary>
    /// Hands over its results through a callback, because an iterator can only yield waits. The
    /// callback also runs after the 15 s limit, so the caller must check Listo itself.
    /// </summary>
    static IEnumerator<Wait> NuevoZombi(KZDebugMap dm, Action<Actor, KZZombiPrueba?> then)
    {
        var actor = dm.SpawnZombiPrueba();
        var made = actor.Get<KZZombiPrueba>();
        yield return Within(15, () => made == null || made.Listo);
        yield return 1;
        then(actor, made);
    }

    IEnumerator<Wait> Appears()
    {
        const string check = "zombi de prueba";
        yield return Wait.For(NuevoZombi(_dm, (actor, made) => (zombie, target) = (actor, made!)));
        if (zombie == null || target == null || !target.Listo)
        {
            Abort(check, "no aparecio o no se preparo");
            yield break;
        }
        var start = zombie.bodyHandeler.Hips.Position;
        yield return 2;
        if (IsGone(check)) yield break;

        var moved = Vector3.Distance(zombie.bodyHandeler.Hips.Position, start);
        var full = MathF.Abs(target.Vida - target.VidaMaxima) < 1e-6f * target.VidaMaxima;
        Resultado(check, target.Barra != null && target.Barra.GameObject.Active && full && moved < 1,
            $"barra={target.Barra != null} vida {target.Vida:F0}/{target.VidaMaxima:F0}, se movio {moved:F2} m en 2 s (quieto), "
            + $"estado={zombie.actorState}");
        // Stores the direction that Behind and ComesApart use from now on. Until then it is zero,
        // and Behind would only shift a point upwards.
        PlaceBeside(zombie, ahead = Level(Chest.Forward), 0.9f);
        yield return 0.5f;
    }

    IEnumerator<Wait> TakesPunches()
    {
        const string check = "golpes bajan la barra";
        var before = target.Vida;
        var knockedOut = false;
        for (var i = 0; i < Punches; i++)
        {
            if (IsGone(check)) yield break;
            PlaceBeside(zombie!, Chest.Forward, 0.65f);
            yield return 0.2f;
            yield return Wait.For(Toque(i % 2 == 0 ? INPUT_GRAB_LEFT : INPUT_GRAB_RIGHT, 0.1f));
            for (var end = Clock.Now + 0.7; Clock.Now < end;)
            {
                // Samples in every frame, since a short knockout could begin and end between two
                // punches.
                knockedOut |= zombie != null && zombie.actorState == Actor.ActorState.Unconscious;
                yield return Wait.NextFrame;
            }
        }
        yield return Wait.EndOfFrame;
        if (IsGone(check)) yield break;
        Resultado(check, target.Vida < before - 1 && !knockedOut,
            $"vida {before:F0} -> {target.Vida:F0} tras {Punches} punetazos, quedo KO={knockedOut}");
        Captura("zombi_1_barra.png", Pecho(zombie!) + Vector3.UnitY * 0.3f, OverShoulder);
    }

    IEnumerator<Wait> ComesApart()
    {
        // The counters cover all zombies, so only the differences from here belong to this death.
        var (chunksBefore, stuffingBefore) = (KZTrozo.Activos, KZRelleno.Emitidas);
        // Adds 25 damage about every half second until Muerto or the 12 s limit, which makes
        // roughly 24 rounds or 600 damage.
        for (var end = Clock.Now + 12; !target.Muerto && Clock.Now < end;)
        {
            if (zombie != null && zombie.actorState != Actor.ActorState.Dead) zombie.statusHandeler.healthDamage += 25;
            // The zombie is removed half a second after its death, when its burst is over.
            yield return Within(0.5f, () => target.Muerto);
        }
        var died = zombie != null ? Pecho(zombie) : Chest.Position + ahead;
        // A zombie that is already removed counts as not hidden, so this must be read before the
        // removal. One without renderers would pass, as TrueForAll holds for an empty list.
        var hidden = zombie != null && zombie.GetAllInChildren<Renderer>().TrueForAll(static renderer => !renderer.Enabled);
        var active = KZTrozo.Activos - chunksBefore;
        Resultado("muere y se desmiembra", target.Muerto && KZDesmembrar.UltimosTrozos > 7 && active > 7 && hidden,
            $"muerto={target.Muerto} trozos={KZDesmembrar.UltimosTrozos} (activos {active}), "
            + $"triangulos cortados={KZDesmembrar.UltimosTriangulos}, coste={KZDesmembrar.UltimoCosteMs:F1} ms, "
            + $"bruta original oculta={hidden}");
        yield return 0.1f;
        yield return Wait.EndOfFrame;
        Captura("zombi_2_muerte.png", died, OverShoulder);
        yield return 1.1f;
        yield return Wait.EndOfFrame;

        var chunks = KZTrozo.Todos.Where(static chunk => chunk != null && chunk.GameObject.Active).ToList();
        var centre = chunks.Aggregate(Vector3.Zero, static (sum, chunk) => sum + chunk.Transform.Position) / Math.Max(chunks.Count, 1);
        var distances = chunks.ConvertAll(chunk => Vector3.Distance(chunk.Transform.Position, centre));
        // DefaultIfEmpty supplies a 0, because Average throws on an empty list. No chunks thus
        // give a spread of 0 and a failed check, not an exception.
        var spread = distances.DefaultIfEmpty().Average();
        var stuffing = KZRelleno.Emitidas - stuffingBefore;
        Resultado("trozos separados y relleno", spread > 0.35f && stuffing > 0,
            $"separacion media de los trozos al centro={spread:F2} m tras 1,2 s; relleno emitido={stuffing} "
            + $"(vivas ahora {KZRelleno.Sistema.Live()?.Count ?? 0}); "
            + $"trozos: {string.Concat(chunks.Select(static chunk => chunk.Name.Replace("KZ Trozo ", "") + " "))}");
        // Steps back far enough for the arms, which are light and fly furthest.
        var room = Math.Max(distances.DefaultIfEmpty().Max() / InPicture, 1);
        // With the furthest chunk at 3.4 m, room is 3.4 / 1.7 = 2, and the camera stands 5.2 m
        // back, 3.6 m up and 2.8 m to the right.
        Captura("zombi_3_trozos.png", centre, Behind(centre, 2.6f * room, up: 1.8f * room, right: 1.4f * room));
    }

    IEnumerator<Wait> ReusesChunks()
    {
        // Both counts are taken before the spawn. To pass, no chunk may be created and some must
        // be reused, so the first zombie's chunks have to be free again by now.
        var created = KZTrozo.Creados;
        var reused = KZTrozo.Reutilizados;
        yield return Wait.For(NuevoZombi(_dm, (actor, made) => (zombie, target) = (actor, made!)));
        if (zombie != null && target != null)
        {
            zombie.statusHandeler.healthDamage += 1000;
            yield return Within(5, () => target.Muerto);
        }
        Resultado("reutilizar trozos", target != null && target.Muerto && KZTrozo.Creados == created && KZTrozo.Reutilizados > reused,
            $"objetos de trozo creados {created} -> {KZTrozo.Creados}, reutilizados {reused} -> {KZTrozo.Reutilizados}, "
            + $"coste={KZDesmembrar.UltimoCosteMs:F1} ms");
    }

    /// <summary>Aborts the test when the zombie no longer exists.</summary>
    bool IsGone(string check)
    {
        if (zombie == null) Abort(check, "el zombi ya no existe");
        return zombie == null;
    }

    /// <summary>
    /// The distances are metres only if ahead has length 1. With ahead (0, 0, 1) the cross product
    /// is (1, 0, 0), so the shoulder view's 2.2, 1.4 and 1.2 take the point (0, 1, 0) to (1.2, 2.4,
    /// -2.2).
    /// </summary>
    Vector3 Behind(Vector3 point, float back, float up, float right) =>
        point - ahead * back + Vector3.UnitY * up + Vector3.Cross(Vector3.UnitY, ahead) * right;
}
