/*
 * Places a mouse on either side of the bait, turned to 220 and 140 degrees, and gives both the
 * same second point on the pier.
 */
using KZ.Content;

namespace KZ.Show;

/// <summary>Two mice at somebody's feet.</summary>
public sealed class MouseStation : CritterStation
{
    public override string Name => "mouse";
    public override (Vector3 From, Vector3 At) View => (new(0, 3.6f, -6), new(0, 1.6f, 0));

    public override void Build(Stage stage, Vector3 middle) =>
        stage.Mirror(side => TinMouse.Add(stage, middle + new Vector3(side, Pier, -0.3f), 180 + side * 40,
            middle + new Vector3(3, Pier, 2)));
}
