/*
 * Finds out whether fitting the skeleton in another posture changes the place, size or rotation of
 * its bones. MedirProporciones measures the standing player once, then leads him through a punch,
 * a jump, a landing and a knock-out. At each stage Recolocar forces a new fit, measures with Medir
 * and compares with the first measurement through Change. The stages share filas, the rows for the
 * log, and peor, the largest changes, on which the verdict rests.
 */
using KZ.NetworkedInput;
using KZ.Visual;
using Voriz;
using static KZ.NetworkedInput.InputState;

namespace KZ.DebugTools;

// Checks that a skeleton keeps its proportions when it is fitted again, whatever the bruiser's pose.
partial class KZPruebaEsqueleto
{
    /// <summary>
    /// Set only while MedirProporciones runs. NeedsPlayer looks at the bare reference, so an actor
    /// that has been destroyed still counts as being measured, and Recolocar reports the loss.
    /// </summary>
    Actor? _medido;

    /// <summary>A bone's pose relative to the body part that it is attached to.</summary>
    readonly record struct Medida(Vector3 pos, Vector3 escala, Quaternion giro);

    /// <summary>While proportions are measured, a missing player is reported there.</summary>
    protected override bool NeedsPlayer => ReferenceEquals(_medido, null);

    /// <summary>
    /// The key is the name without its prefix: "KZ Hueso Pecho" becomes "Pecho". Local values are
    /// used, so that movement of the body part itself does not count.
    /// </summary>
    static Dictionary<string, Medida> Medir(Actor a)
    {
        Dictionary<string, Medida> bones = [];
        foreach (var bone in BonesOf(a)) bones[bone.Name[Bone.Length..]] = new(bone.LocalPosition, bone.LocalScale, bone.LocalRotation);
        return bones;
    }

    /// <summary>The differences of position in centimetres, scale in per cent and rotation in degrees.</summary>
    static Vector3 Change(Medida before, Medida now)
    {
        // The axis that changed most decides: a scale that goes from 1 to 1.02 on one axis gives 2
        // per cent.
        var size = Vector3.Abs(now.escala / before.escala - Vector3.One);
        // Abs is needed because a quaternion and its negative are the same rotation. Turns below
        // about 0.16 degrees count as 0, which keeps rounding out of the result.
        var turn = MathF.Abs(Quaternion.Dot(before.giro, now.giro)) > 0.999999f ? 0 : Maths.Angle(before.giro, now.giro);
        return new(Vector3.Distance(before.pos, now.pos) * 100, Math.Max(size.X, Math.Max(size.Y, size.Z)) * 100, turn);
    }

    IEnumerator<Wait> MedirProporciones(Actor a, InputState entrada)
    {
        List<string> filas = [];
        var peor = new float[3];
        _medido = a;
        entrada.SetAnalogueInput(INPUT_VERTICAL_MOVEMENT, 0);
        yield return 1.5f;
        var inicial = Medir(a);
        // A second fit in the same posture shows the change that fitting causes by itself.
        yield return Compare("de pie, otra vez");

        yield return Wait.For(Toque(INPUT_GRAB_LEFT, 0.1f));
        yield return 0.2f;
        yield return Compare("dando un punetazo");

        // A jump begins when the button is released.
        yield return 0.6f;
        yield return Wait.For(Toque(INPUT_JUMP, 0.1f));
        yield return 0.2f;
        yield return Compare("en el aire (salto)");
        yield return 1.5f;
        yield return Compare("en reposo tras caer");

        var status = a.statusHandeler;
        var invulnerable = status.invulnerable;
        status.invulnerable = false;
        status.healthDamage += 60;
        yield return Within(2, IsOut);
        yield return 0.6f;
        yield return Compare("tumbado (KO)");
        status.invulnerable = invulnerable;

        foreach (var row in filas) Log.Info($"{Prefix}proporciones {row}");
        // One limit serves three units: 0.1 cm, 0.1 per cent and 0.1 degrees.
        Resultado("proporciones estables en cualquier postura", Array.TrueForAll(peor, static change => change < 0.1f),
            $"cambio maximo entre posturas: posicion {peor[0]:F2} cm, tamano {peor[1]:F2} %, giro {peor[2]:F2} grados");
        // Cleared before the wait for recovery, so that NeedsPlayer is true again from here on.
        _medido = null;
        yield return Within(8, () => !IsOut());
        if (a != null) status.health = status.maxHealth;
        yield return 1;

        Wait Compare(string postura) => Wait.For(Recolocar(postura, inicial, filas, peor));
        bool IsOut() => a != null && a.actorState == Actor.ActorState.Unconscious;
    }

    /// <summary>Fits the skeleton again, adds a row on its differences from the first measurement, and updates the largest ones.</summary>
    IEnumerator<Wait> Recolocar(string postura, Dictionary<string, Medida> inicial, List<string> filas, float[] peor)
    {
        // Asks for a new fit; the bones are read two frames later, when it has taken effect.
        KZEsqueletoAjustes.Actual.Live()?.NotificarCambio();
        yield return TwoFrames();
        if (_medido == null)
        {
            filas.Add($"{postura}: la bruta ya no existe (el DebugMap la recreo)");
            yield break;
        }

        var now = Medir(_medido);
        // Only bones found in both measurements are compared, so a missing one does not show up as
        // a change.
        var changes = inicial.Keys.Where(now.ContainsKey).Select(piece => (Piece: piece, By: Change(inicial[piece], now[piece]))).ToList();
        // The maxima are taken per component and may come from different bones, while worst is the
        // bone with the largest sum of the three.
        var most = changes.Aggregate(Vector3.Zero, static (most, change) => Vector3.Max(most, change.By));
        var worst = changes.Count > 0 ? changes.MaxBy(static change => Vector3.Sum(change.By)).Piece : "-";
        var sizes = ((string[])["Pelvis", "Pecho", "Craneo"]).Where(piece => inicial.ContainsKey(piece) && now.ContainsKey(piece))
            .Select(piece => $" {piece} {now[piece].escala.X / inicial[piece].escala.X * 100:F1} %");
        filas.Add($"{postura} (estado {_medido.actorState}): posicion hasta {most.X:F2} cm, tamano hasta {most.Y:F2} %, "
            + $"giro hasta {most.Z:F2} grados (peor: {worst}) | tamano respecto al inicial:{string.Concat(sizes)}");
        for (var i = 0; i < peor.Length; i++) peor[i] = Math.Max(peor[i], most[i]);
    }
}
