/*
 * Builds a slab of ten metres above a lower floor, with or without walls, and checks where
 * KZPuntosLanzamiento puts its throw points. The mesh has to exist before Asegurar is called.
 */
using KZ.Content;
using KZ.Game;
using KZ.Show;

namespace Tests.game.ai;

public sealed class ThrowPointTests : GameTest
{
    /// <summary>
    /// A drop of 7 is deadly and one of 5 is not; a kill volume makes even 2 deadly, and walls rule
    /// points out despite a drop of 7.
    /// </summary>
    [Theory]
    [InlineData(7, false, false, true)]
    [InlineData(5, false, false, false)]
    [InlineData(2, true, false, true)]
    [InlineData(7, false, true, false)]
    public void Throw_points_lie_only_along_borders_with_a_deadly_drop(float drop, bool kills, bool walled, bool expected)
    {
        Solids.Box("Slab", new(0, -0.25f, 0), new(10, 0.5f, 10));
        var below = Solids.Box("Below", new(0, -drop - 0.25f, 0), new(40, 0.5f, 40));
        if (kills) (below.Tag, below.Get<Collider>()!.Trigger) = ("Helper (Kill Volume)", true);
        if (kills) Solids.Box("Bed", new(0, -drop - 1, 0), new(40, 0.5f, 40));
        foreach (var side in walled ? (float[])[-5.3f, 5.3f] : [])
        {
            Solids.Box("Wall", new(side, 2, 0), new(0.4f, 4, 12));
            Solids.Box("Wall", new(0, 2, side), new(12, 4, 0.4f));
        }
        StagePaths.FixedMesh(default, new Vector3(11, 2, 11));
        Frames(2);

        KZPuntosLanzamiento.Asegurar();
        // The second call must not add to the points, or their number would leave the range.
        KZPuntosLanzamiento.Asegurar();
        var points = Find.AllByTag("Throw Point").ConvertAll(static point => point.Transform.Position);
        Assert.InRange(points.Count, expected ? 8 : 0, expected ? 14 : 0);
        // The slab's edge is at 5, so points lie 0.5 to 0.9 inside it.
        Assert.All(points, static point => Assert.InRange(Math.Max(Math.Abs(point.X), Math.Abs(point.Z)), 4.1f, 4.5f));
    }
}
