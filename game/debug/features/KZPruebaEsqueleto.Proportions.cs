using KZ.NetworkedInput;
using KZ.Visual;
using Voriz;
using static KZ.NetworkedInput.InputState;

namespace KZ.DebugTools;

// A skeleton that is fitted anew must come out the same, however the bruiser stands, flies or lies.
partial class KZPruebaEsqueleto
{
    Actor? _medido;

    /// <summary>A bone's pose in the part that holds it.</summary>
    readonly record struct Medida(Vector3 pos, Vector3 escala, Quaternion giro);

    /// <summary>While the postures are measured, their rows say that the player is gone.</summary>
    protected override bool NeedsPlayer => ReferenceEquals(_medido, null);

    static Dictionary<string, Medida> Medir(Actor a)
    {
        Dictionary<string, Medida> bones = [];
        foreach (var bone in BonesOf(a)) bones[bone.Name[Bone.Length..]] = new(bone.LocalPosition, bone.LocalScale, bone.LocalRotation);
        return bones;
    }

    /// <summary>Centimetres of place, per cent of size and degrees of turn.</summary>
    static Vector3 Change(Medida before, Medida now)
    {
        var size = Vector3.Abs(now.escala / before.escala - Vector3.One);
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
        yield return Compare("de pie, otra vez");

        yield return Wait.For(Toque(INPUT_GRAB_LEFT, 0.1f));
        yield return 0.2f;
        yield return Compare("dando un punetazo");

        // A jump begins when the button is let go.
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

        foreach (var fila in filas) Log.Info($"{Prefix}proporciones {fila}");
        Resultado("proporciones estables en cualquier postura", Array.TrueForAll(peor, static change => change < 0.1f),
            $"cambio maximo entre posturas: posicion {peor[0]:F2} cm, tamano {peor[1]:F2} %, giro {peor[2]:F2} grados");
        _medido = null;
        yield return Within(8, () => !IsOut());
        if (a != null) status.health = status.maxHealth;
        yield return 1;

        Wait Compare(string postura) => Wait.For(Recolocar(postura, inicial, filas, peor));
        bool IsOut() => a != null && a.actorState == Actor.ActorState.Unconscious;
    }

    /// <summary>Has the skeleton fitted anew, adds a row on how it differs from the first, and raises the worst changes.</summary>
    IEnumerator<Wait> Recolocar(string postura, Dictionary<string, Medida> inicial, List<string> filas, float[] peor)
    {
        KZEsqueletoAjustes.Actual.Live()?.NotificarCambio();
        yield return TwoFrames();
        if (_medido == null)
        {
            filas.Add($"{postura}: la bruta ya no existe (el DebugMap la recreo)");
            yield break;
        }

        var now = Medir(_medido);
        var changes = inicial.Keys.Where(now.ContainsKey).Select(piece => (Piece: piece, By: Change(inicial[piece], now[piece]))).ToList();
        var most = changes.Aggregate(Vector3.Zero, static (most, change) => Vector3.Max(most, change.By));
        var worst = changes.Count > 0 ? changes.MaxBy(static change => Vector3.Sum(change.By)).Piece : "-";
        var sizes = ((string[])["Pelvis", "Pecho", "Craneo"]).Where(piece => inicial.ContainsKey(piece) && now.ContainsKey(piece))
            .Select(piece => $" {piece} {now[piece].escala.X / inicial[piece].escala.X * 100:F1} %");
        filas.Add($"{postura} (estado {_medido.actorState}): posicion hasta {most.X:F2} cm, tamano hasta {most.Y:F2} %, "
            + $"giro hasta {most.Z:F2} grados (peor: {worst}) | tamano respecto al inicial:{string.Concat(sizes)}");
        for (var i = 0; i < peor.Length; i++) peor[i] = Math.Max(peor[i], most[i]);
    }
}
