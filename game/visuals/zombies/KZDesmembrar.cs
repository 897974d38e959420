using System.Globalization;
using Audio;
using KZ.Objetos;
using Voriz;

namespace KZ.Zombis;

/// <summary>Dismembers a bruiser like a plush toy, into ten chunks. Each machine that calls it cuts its own copy.</summary>
public static partial class KZDesmembrar
{
    public const int Segmentos = 10;

    const int Torso = 1;

    [KeptOnReset("a table")]
    public static readonly string[] Nombres =
        ["Cabeza", "Torso", "BrazoIzq", "AntebrazoIzq", "BrazoDer", "AntebrazoDer", "MusloIzq", "PiernaIzq", "MusloDer", "PiernaDer"];

    /// <summary>The seconds after which a chunk begins to shrink.</summary>
    public static float VidaTrozos = 6;

    /// <summary>Whether to log each cut.</summary>
    public static bool Registro;

    public static int UltimosTrozos { get; private set; }
    public static int UltimosTriangulos { get; private set; }
    public static float UltimoCosteMs { get; private set; }

#pragma warning disable RS0030 // A cut's cost is only reported; nothing in the game depends on it.
    static double WallSeconds => Clock.SinceStart;
#pragma warning restore RS0030

    /// <summary>Cuts up a bruiser and leaves it hidden and frozen. The caller removes it.</summary>
    /// <param name="fuerza">The speed at which the chunks fly apart.</param>
    /// <returns>The number of chunks.</returns>
    public static int Desmembrar(Actor? actor, float fuerza)
    {
        if (actor == null || actor.bodyHandeler.Live() is not { } body) return 0;
        var began = WallSeconds;
        var segments = PartsBySegment(body);
        var anchors = Array.ConvertAll(segments, static parts => parts.FirstOrDefault()?.PartTransform);
        var map = new Dictionary<Transform, int>();
        foreach (var (segment, parts) in segments.Index())
            foreach (var part in parts) map[part.PartTransform] = segment;
        var centre = body.Stomach is { Found: true } ? body.Stomach.Position : actor.Transform.Position;

        // A hat that has fallen off belongs to no chunk and disappears with its owner.
        if (actor.CostumeCompRef.Live()?.Hat.Live() is { HasFallen: true } hat) hat.Remove();
        var chunks = new KZTrozo?[Segmentos];
        var triangles = 0;
        foreach (var renderer in actor.GetAllInChildren<Renderer>().Where(IsCut))
        {
            if (renderer is SkinnedRenderer skin) triangles += TrocearPiel(skin, map, anchors, chunks);
            else if (renderer is MeshRenderer rigid && rigid.Mesh != null && SegmentoDe(rigid.Transform, map) is >= 0 and var segment)
                Trozo(chunks, segment, anchors[segment]!).AnadirFija(rigid.Mesh, rigid);
        }
        foreach (var (chunk, parts) in chunks.Zip(segments))
            if (chunk != null) Launch(chunk, parts, centre, fuerza);
        KZRelleno.Soltar(body, fuerza);
        StageSound.PlayEffect(BuiltIn.Get<AudioClip>("sounds/rip"), centre, volume: 1, StageSound.Dice.Range(0.92f, 1.08f));
        OcultarBruta(actor);

        (UltimosTrozos, UltimosTriangulos) = (chunks.Count(static chunk => chunk != null), triangles);
        UltimoCosteMs = (float)((WallSeconds - began) * 1000);
        if (Registro)
        {
            Log.Info(string.Create(CultureInfo.InvariantCulture,
                $"[Zombi] desmembrado {actor.Name}: {UltimosTrozos} trozos, {triangles} triangulos, {UltimoCosteMs:F1} ms"));
        }
        return UltimosTrozos;
    }

    /// <summary>The segment of an object or of its nearest ancestor with one; else -1.</summary>
    public static int SegmentoDe(Transform? t, Dictionary<Transform, int> map)
    {
        for (; t != null; t = t.Parent)
            if (map.TryGetValue(t, out var segment)) return segment;
        return -1;
    }

    /// <summary>The segment with the nearest anchor; the torso when there is none.</summary>
    public static int Cercano(Vector3 point, Transform?[] anchors)
    {
        var (nearest, least) = (Torso, float.MaxValue);
        for (var segment = 0; segment < anchors.Length; segment++)
        {
            if (anchors[segment].Live() is { } anchor && Vector3.DistanceSquared(anchor.Position, point) is var square && square < least)
                (nearest, least) = (segment, square);
        }
        return nearest;
    }

    /// <summary>The chunk of a segment. The first call takes it from the pool.</summary>
    public static KZTrozo Trozo(KZTrozo?[] chunks, int s, Transform anchor) =>
        chunks[s] = chunks[s].Live() ?? KZTrozo.Obtener(Nombres[s], anchor.Position, anchor.Rotation);

    /// <summary>The body parts of each segment, in the order of <see cref="Nombres"/>. The first part of each is its anchor.</summary>
    static BodyPart[][] PartsBySegment(BodyHandeler b)
    {
        BodyPart[][] segments =
        [
            [b.Head], [b.Chest, b.Waist, b.Stomach, b.Hips, b.Crotch],
            [b.LeftArm], [b.LeftForarm, b.LeftHand], [b.RightArm], [b.RightForarm, b.RightHand],
            [b.LeftThigh], [b.LeftLeg, b.LeftFoot], [b.RightThigh], [b.RightLeg, b.RightFoot],
        ];
        return Array.ConvertAll(segments, static parts => Array.FindAll(parts, static part => part is { Found: true }));
    }

    static bool IsCut(Renderer renderer) =>
        renderer is { ActiveAndEnabled: true, ForcedOff: false } && !renderer.Name.EndsWith("_collider")
        && renderer.GetInParents<KZEscudoCapitan>() == null;

    static void Launch(KZTrozo chunk, BodyPart[] parts, Vector3 centre, float fuerza)
    {
        var dice = Dice.Shared;
        var away = parts[0].Position - centre;
        var way = away.LengthSquared() > 1e-4f ? Vector3.Normalize(away) : dice.Direction();
        var carried = parts[0].PartRigidbody.Live()?.Velocity ?? Vector3.Zero;
        var mass = Math.Max(parts.Sum(static part => part.PartRigidbody.Live()?.Mass ?? 1), 0.5f);
        chunk.Lanzar(mass, carried + (way + Vector3.UnitY * 0.6f) * fuerza * dice.Range(0.75f, 1.2f), dice.InSphere() * 6, VidaTrozos);
    }

    static void OcultarBruta(Actor actor)
    {
        actor.DrawBruiser = false;
        foreach (var renderer in actor.GetAllInChildren<Renderer>()) renderer.Enabled = false;
        foreach (var collider in actor.GetAllInChildren<Collider>()) collider.Enabled = false;
        foreach (var body in actor.GetAllInChildren<Body>()) (body.Velocity, body.Kinematic) = (default, true);
    }

    internal static void ResetStatics()
    {
        VidaTrozos = 6;
        Registro = false;
        UltimosTrozos = 0;
        UltimosTriangulos = 0;
        UltimoCosteMs = 0;
        cutter = null;
    }
}
