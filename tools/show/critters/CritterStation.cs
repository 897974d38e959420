using KZ.Content;
using static KZ.Content.Dyes;

namespace KZ.Show;

/// <summary>A critter with the surroundings that it needs, and a bruiser as its bait. New subclasses are found by reflection.</summary>
/// <remarks>Each has a pier of 8 by 6 m in water, which lies at the height 0.</remarks>
public abstract class CritterStation
{
    public const string Key = "Critters";
    public const float Pier = 1, Apart = 22;

    public abstract string Name { get; }

    /// <summary>Where the bait's feet are put, from the station's middle on the water.</summary>
    public virtual Vector3 Bait => new(0, Pier, 0);

    /// <summary>From where and at what a close view looks.</summary>
    public virtual (Vector3 From, Vector3 At) View => (new(0, 8, -16), new(0, 2, 0));

    public static IReadOnlyList<CritterStation> All { get; } =
    [
        .. typeof(CritterStation).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(CritterStation)) && !type.IsAbstract)
            .Select(static type => (CritterStation)Activator.CreateInstance(type)!).OrderBy(static station => station.Name),
    ];

    /// <summary>The middle of a station in a row.</summary>
    public static Vector3 Middle(int number, int count) => new((number - (count - 1) / 2f) * Apart, 0, 0);

    /// <summary>Registers the stage with these stations in a row.</summary>
    public static void Register(params IReadOnlyList<CritterStation> stations) => new StageRow(Key, stage =>
    {
        Water.Fill("Water", default, new(Apart * stations.Count + 80, 18, 100));
        stage.KillFloor("Deep", below: -4, despawn: true);
        stage.VisualOnly(static () => Backdrops.Bathroom(floor: -20, clear: 70));
        foreach (var (i, station) in stations.Index())
        {
            var middle = Middle(i, stations.Count);
            var pier = stage.Floor("Pier", (middle.X - 4, middle.X + 4), z: 3, Pier,
                Stuff.Planks.Dyed(Colour.Lerp(InTurn(i), Beech, 0.7f)));
            stage.Starts(pier.Along(2));
            station.Build(stage, middle);
        }
    }).Register();

    /// <summary>Removes the shield that the free mode lays out, which would steal the show.</summary>
    public static void ClearAway() => Find.All<Objetos.KZEscudoCapitan>().ForEach(static lid => lid.GameObject.SetActive(false));

    public abstract void Build(Stage stage, Vector3 middle);
}
