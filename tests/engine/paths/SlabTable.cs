/*
 * Holds three demanding level layouts as data: boxes, bounds, build settings and the links that
 * join their levels. Slab turns extents and a top into a box whose centre lies half its thickness
 * below that top, and Build makes mesh data from a table. The layouts are properties that create a
 * new table at each access.
 */
namespace Tests.engine.paths;

/// <summary>The hardest meshes of the game, with their fine grids: a chute with pits, a boat, and a bridge of planks.</summary>
public sealed record SlabTable(NavSource[] Sources, Bounds Bounds, NavSettings Settings, (Vector3 From, Vector3 To)[] Links)
{
    /// <summary>
    /// Shared base; the boat and the bridge override single values with a copy.
    /// </summary>
    static readonly NavSettings Fine = new() { Radius = 0.2f, Height = 1, Climb = 0.3f, Cell = 0.06f, LeastArea = 0.1f };

    /// <summary>
    /// The pits lie at 1.3, a step of 0.2 below their frame and within the climb of 0.3. The ledge
    /// at 2.5 is a full metre higher, so eight links from x = -4.5 to 6 lead up to it.
    /// </summary>
    public static SlabTable Chute => new(
        [
            Slab(-7, 7, -0.5f, 0.1f, 1.5f), Slab(-7, 7, 7.4f, 8, 1.5f), Slab(-7, -6.4f, 0.1f, 7.4f, 1.5f), Slab(6.4f, 7, 0.1f, 7.4f, 1.5f),
            Slab(-2.6f, -1.9f, 0.1f, 7.4f, 1.5f), Slab(1.9f, 2.6f, 0.1f, 7.4f, 1.5f),
            .. new[] { -4.5f, 0, 4.5f }.Select(static pit => Slab(pit - 1.9f, pit + 1.9f, 0.1f, 7.4f, 1.3f, area: NavArea.Avoided)),
            Slab(-6, -1.5f, -3.3f, -1.3f, 2.5f), Slab(1.5f, 7.7f, -3.3f, -1.3f, 2.5f), Slab(-1.5f, 1.5f, -2.5f, -1.3f, 2.5f),
            Slab(-5.4f, -3.6f, -6.4f, -3.3f, 2.5f), Slab(7.7f, 10.7f, -3.3f, -1.3f, 2.5f),
        ],
        new Bounds(new Vector3(2, 3, 1), new Vector3(30, 8, 20)), Fine,
        [.. Enumerable.Range(-3, 8).Select(static i => (new Vector3(i * 1.5f, 1.5f, -0.25f), new Vector3(i * 1.5f, 2.5f, -1.5f)))]);

    /// <summary>
    /// The climb of 0.65 lets the raised parts at 0.6 be stepped onto, and the slope of 45 admits
    /// the stair, a box tilted by 37.63 degrees. Three links join the upper deck to the side of the
    /// stair, so their end heights follow its slope: from z = -6 to -4.6 it rises 1.4 × tan 37.63°
    /// ≈ 1.08, from 1.77 to 2.85. Moving the stair means changing them too.
    /// </summary>
    public static SlabTable Boat => new(
        [
            Slab(-4.3f, 4.3f, -13.3f, -6.5f), Slab(2.3f, 4.3f, -6.6f, 4.6f), Slab(-0.4f, 2.4f, 0.9f, 3.1f), Slab(-3.6f, -0.4f, -5.6f, 3.4f),
            Slab(-0.6f, 4.3f, 3.4f, 6.3f), Slab(-3.6f, -1.6f, 4.4f, 9.8f, 0.6f), Slab(1.6f, 3.6f, 6.9f, 9.8f, 0.6f),
            Slab(-3.2f, 3.2f, 9.6f, 12.4f, 0.6f), Slab(-4.2f, -0.1f, -6, -1, 3), Slab(-1.7f, -0.55f, -1.3f, -0.1f, 3),
            Slab(-3.3f, -0.7f, -0.1f, 3, 3),
            NavSource.Box(new Vector3(1.2f, 1.386f, -6.339f), new Vector3(1.8f, 0.2f, 4.798f), Maths.FromEuler(-37.63f, 0, 0)),
        ],
        new Bounds(new Vector3(0, 2, 0), new Vector3(12, 8, 30)), Fine with { Climb = 0.65f, Slope = 45 },
        [
            (new(-0.4f, 3, -4.6f), new(0.75f, 2.85f, -4.6f)), (new(-0.4f, 3, -5.3f), new(0.75f, 2.31f, -5.3f)),
            (new(-0.4f, 3, -6), new(0.75f, 1.77f, -6)), (new(2, 0, 6.1f), new(2, 0.6f, 7.3f)), (new(3.2f, 0, 6.1f), new(3.2f, 0.6f, 7.3f)),
        ]);

    /// <summary>
    /// Planks 0.93 wide follow each other every 0.967, which leaves gaps of 0.037, narrower than a
    /// cell of 0.05. They must join up without links. The outermost ends at 2.58 + 5 × 0.967 +
    /// 0.465 = 7.88, just before the platform at 7.9.
    /// </summary>
    public static SlabTable Bridge => new(
        [
            Slab(-10.1f, -7.9f, -1.9f, 1.9f, -5.78f), Slab(7.9f, 10.1f, -1.9f, 1.9f, -5.78f), Slab(-2.1f, 2.1f, -2.1f, 2.1f, -5.78f),
            Slab(-14.5f, -10, -1, 1, -5.78f), Slab(10, 14.5f, -1, 1, -5.78f),
            .. from side in new[] { -1, 1 }
               from plank in Enumerable.Range(0, 6)
               let x = side * (2.58f + plank * 0.967f)
               select Slab(x - 0.465f, x + 0.465f, -0.8f, 0.8f, -5.8f),
        ],
        new Bounds(new Vector3(0, -5, 0), new Vector3(32, 6, 8)), Fine with { Climb = 0.5f, Slope = 45, Cell = 0.05f, LeastArea = 0.05f }, []);

    /// <summary>A box by its extents along x and z, and its top.</summary>
    public static NavSource Slab(float x0, float x1, float z0, float z1, float top = 0, float thick = 0.2f, int area = 0) =>
        NavSource.Box(new Vector3(x0 + x1, 2 * top - thick, z0 + z1) / 2, new Vector3(x1 - x0, thick, z1 - z0), area: area);

    public NavMeshData Build() => new(Sources, Bounds, Settings);
}
