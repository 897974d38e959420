using KZ.Gamemodes;
using KZ.Networking.Utils;
using KZ.Networking.Utils.Spawn;
using static KZ.Networking.Utils.Spawn.KZSpawnPoint;

namespace KZ.Content;

/// <summary>The places where bruisers, flags, hills and toys appear.</summary>
public sealed partial class Stage
{
    const float ToyGap = 0.01f, ToyMargin = 0.7f, FlagHeight = 1.6f;

    readonly List<KZSpawnPoint> facingTheMiddle = [];
    readonly List<(GameObject Toy, Piece On)> strewn = [];
    Dice? dice;

    /// <summary>Dice that fall alike on every machine and in every round, for a layout that is to look random.</summary>
    public Dice LayoutDice => dice ??= new Dice(Key.Aggregate(0, static (seed, letter) => seed * 31 + letter));

    internal List<KZSpawnPoint> Points { get; } = [];
    internal List<GameObject> LaidToys { get; } = [];
    internal IEnumerable<GameObject> AllToys => LaidToys.Union(strewn.Select(static toy => toy.Toy));
    internal bool HasBases { get; private set; }
    internal bool HasEnemies { get; private set; }
    internal IEnumerable<KZSpawnPoint> StartPoints => Points.Where(static point => point.SpawnPointType.HasFlag(SpawnPoints.Start));

    Bounds StartBounds => Bounds.Around([.. StartPoints.Select(static point => point.Transform.Position)]);

    /// <summary>Adds places where players start, and where they respawn. Returns the start points.</summary>
    public KZSpawnPoint[] Starts(params Spots[] spots)
    {
        // Crews claim start points, which then stay locked, so respawning needs points of its own.
        Respawns(Array.ConvertAll(spots, static some => some with { Crew = null }));
        return AddPoints(SpawnPoints.Start, spots);
    }

    /// <summary>Adds further places to respawn at.</summary>
    public KZSpawnPoint[] Respawns(params Spots[] spots) => AddPoints(SpawnPoints.Respawn, spots);

    /// <summary>Adds places where the enemies of a wave enter. A stage whose own director places them needs none.</summary>
    public KZSpawnPoint[] Enemies(params Spots[] spots)
    {
        HasEnemies = true;
        return AddPoints(SpawnPoints.Enemy, spots);
    }

    /// <summary>Adds places for the hill. It begins at the first, and one that has fallen is replaced at the others.</summary>
    public KZSpawnPoint[] Hills(params Spots[] spots)
    {
        var points = AddPoints(SpawnPoints.NextHill, spots);
        points[0].SpawnPointType = SpawnPoints.FirstHill | (points.Length == 1 ? SpawnPoints.NextHill : 0);
        return points;
    }

    /// <summary>Adds places for the bases with their flags. If there are fewer than crews, the starts serve instead.</summary>
    public void Bases(params Spots[] spots)
    {
        HasBases = true;
        Mark(KZModeFallbackSetup.BasePlace, spots);
    }

    /// <summary>
    /// Puts the flags apart from their bases, each on the place nearest to its own. Choose places that a thief must climb to.
    /// </summary>
    public void Flags(params Spots[] spots)
    {
        Mark(KZModeFallbackSetup.FlagPlace, spots);
        if (KZNetUtils.GetCurrentMode() != GameModeEnum.CaptureTheFlag) return;
        // Flags on high places would be above the picture, so the camera gets a point to keep in view.
        foreach (var point in spots.SelectMany(static some => some.Points)) KeepInView("Flag in view", point + Vector3.UnitY * FlagHeight);
    }

    /// <summary>Adds spawn points of any kind.</summary>
    public KZSpawnPoint[] AddPoints(SpawnPointTypes type, params Spots[] spots) => [.. spots.SelectMany(some => some.Points.Select(at =>
    {
        var point = SpawnPoints.One(type, at, some.Facing ?? at, some.Crew ?? PARMVALUES.KZ_SPAWNTEAM_OPEN);
        if (some.On is { } piece) point.Transform.SetParent(piece.Transform);
        if (some.Facing is null) facingTheMiddle.Add(point);
        Points.Add(point);
        return point;
    }))];

    /// <summary>Lays a toy on the ground, turned by some degrees.</summary>
    public GameObject Toy(Func<GameObject> make, Vector3 at, float turn = 0)
    {
        var toy = make();
        LaidToys.Add(toy);
        PutDown(toy, at, turn);
        return toy;
    }

    /// <summary>Lays a toy somewhere on a piece, clear of starts, other toys and whatever stands there.</summary>
    public GameObject Toy(Func<GameObject> make, Piece on)
    {
        var toy = make();
        strewn.Add((toy, on));
        return toy;
    }

    /// <summary>Scatters different toys from the toy box over a piece, the same ones on every machine.</summary>
    public GameObject[] AnyToys(int count, Piece on)
    {
        var box = Toys.Box;
        LayoutDice.Shuffle(box);
        return [.. Enumerable.Range(0, count).Select(i => Toy(box[i % box.Length], on))];
    }

    /// <summary>Adds a point for the camera to keep in view until the round is decided. It moves along with <see cref="Middle"/>.</summary>
    void KeepInView(string name, Vector3 at)
    {
        var shown = new GameObject(name, carriesMiddle?.Transform).Transform;
        shown.Position = at;
        shown.GameObject.Add<CMTargetObject>(target => (target._ToTrack, target.UpdateTarget) = (shown, false));
        shown.GameObject.Add<FadeStageWeight>();
    }

    static void Mark(string tag, Spots[] spots)
    {
        foreach (var point in spots.SelectMany(static some => some.Points)) new GameObject(tag) { Tag = tag }.Transform.Position = point;
    }

    static void PutDown(GameObject toy, Vector3 at, float turn)
    {
        toy.Transform.SetPose(at, Maths.FromEuler(0, turn, 0) * toy.Transform.Rotation);
        var lowest = toy.GetAllInChildren<Collider>(inactive: true).Min(static collider => collider.Bounds.Min.Y);
        toy.Transform.Position += Vector3.UnitY * (at.Y - lowest + ToyGap);
    }

    void FinishPlaces()
    {
        foreach (var point in facingTheMiddle)
            if ((Middle - point.Transform.Position) with { Y = 0 } is var ahead && ahead.Length() > 0.01f)
                point.Transform.Forward = Maths.Direction(ahead);

        foreach (var (toy, on) in strewn)
        {
            var room = Vector3.Max(on.Bounds.Extents - new Vector3(ToyMargin), Vector3.Zero) * (on.Form is { IsBox: false } ? 0.7f : 1);
            var tries = Enumerable.Range(0, 16).Select(_ => on.OnTop(LayoutDice.Range(-room.X, room.X), LayoutDice.Range(-room.Z, room.Z)))
                .ToList();
            PutDown(toy, tries.MaxBy(at => Elbowroom(at, on)), LayoutDice.Range(0, 360f));
            LaidToys.Add(toy);
        }
    }

    /// <summary>The distance from a place on a piece to the nearest thing that is in a toy's way.</summary>
    float Elbowroom(Vector3 at, Piece on)
    {
        var standing = Bench.Pieces.Where(piece => piece != on && piece.Collider != null).Select(static piece => piece.Collider!.Bounds)
            .Where(box => box.Max.Y > at.Y + 0.05f && box.Min.Y < at.Y + 1).Select(box => Vector3.Clamp(at, box.Min, box.Max));
        return Points.Select(static point => point.Transform.Position).Concat(LaidToys.Select(static toy => toy.Transform.Position))
            .Concat(standing).Select(other => Vector3.Distance(other, at)).DefaultIfEmpty().Min();
    }
}
