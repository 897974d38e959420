/*
 * Sets three fish 120 degrees apart round the bait, which floats 1 m under the surface and clear
 * of the pier; moving Bait moves them along.
 */
using KZ.Content;

namespace KZ.Show;

/// <summary>Three cork fish round a swimmer.</summary>
public sealed class FishStation : CritterStation
{
    public override string Name => "fish";
    public override Vector3 Bait => new(0, -1, -7);
    public override (Vector3 From, Vector3 At) View => (new(0, 4.5f, -14), new(0, 0, -7));

    public override void Build(Stage stage, Vector3 middle)
    {
        for (var i = 0; i < 3; i++) CorkFish.Add(stage, middle + Seats.PointAt(i * 120, 1.8f, 0.7f) + Bait, i * 120 + 180,
            Dyes.InTurn(i * 2));
    }
}
