using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The room round the rug, as a toy sees it: floorboards, a papered wall, windows, and furniture as big as cliffs.</summary>
static class Nursery
{
    const float Wall = 28, HalfWidth = 96, Floor = -0.25f;

    public static void Build(Site set)
    {
        // The room is so far away that it lies beyond the shadows' reach.
        var room = set.Group("Nursery", new(0, Floor, Wall));
        var stars = Print.Shape(Outline.Rounded(Outline.Star(5, 0.26f, 0.13f), 0.02f, 2), Cream).Repeated(4.5f);
        room.Block("Floor", HalfWidth, (-1, 0), (-2 * Wall, 0), Stuff.Planks.Dyed(Beech.Toned(0.9f)).Scaled(3.5f));
        room.Block("Wall", HalfWidth, (0, 42), (0, 1), Stuff.Cotton.Dyed(new(0.52f, 0.69f, 0.8f)).Scaled(0.1f).Printed(stars));
        room.Block("Skirting", HalfWidth, (0, 2.6f), 0.4f, BigThings.Glazed(White.Toned(0.92f)));
        Garden.Bunting(room, new(-10, 18.6f, -0.6f), new(24, 18.6f, -0.6f), 1.8f, 1.7f);
        foreach (var x in (float[])[-19, 55]) room.Show("Window", new(x, 6.5f, 0), static () => BigThings.Window(Butter)).Scaled(0.65f);
        room.Show("Drawers", new(32, 0, 0), static () => BigThings.Drawers(Lilac)).Scaled(0.75f);
        room.Show("Cot", new(-49, 0, 0), BigThings.Cot).Scaled(0.75f);
        room.Show("Ball", new(43, 0, -9), static () => BigThings.Ball(Teal));
        room.Show("Rings", new(-33, 0, -9), BigThings.RingTower);
        room.Shape("Castle", new(66, 0, -8), BigToys.Castle, BigThings.Painted(Cream)).Turned(0, 195, 0).Scaled(0.8f);
        room.Shadowless();
    }
}
