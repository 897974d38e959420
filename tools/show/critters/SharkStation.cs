/*
 * Lays a ring of route points round the pier with one point each to dive, breach and retreat, then
 * adds a shark on them. The breach point is 3 m above the pier's edge.
 */
using KZ.Content;

namespace KZ.Show;

/// <summary>A shark that circles the pier, and breaches at it after a short search.</summary>
public sealed class SharkStation : CritterStation
{
    public override string Name => "shark";
    public override (Vector3 From, Vector3 At) View => (new(0, 8, -19), new(2, 0.5f, -1));

    public override void Build(Stage stage, Vector3 middle)
    {
        var routes = SharkRoutes.Lay(stage, Spots.Ring(10, middle, 9, 8).Points, dive: [middle + new Vector3(11.5f, -4, 0)],
            breach: [middle + new Vector3(4, 4, 0)], retreat: [middle + new Vector3(0, 0, -9)]);
        var shark = TinShark.Add(stage, routes, middle + new Vector3(-3, 0, -8), heading: 90, delay: 0);
        // Equal limits fix the search at 3.
        shark.minSearchingTime = 3;
        shark.maxSearchingTime = 3;
        shark.searchDistance = 14;
    }
}
