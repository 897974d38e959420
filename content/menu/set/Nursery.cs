using static KZ.Content.Paints;

namespace KZ.Content;

/// <summary>The room round the rug, as a toy sees it: floorboards, a papered wall, a window, and furniture as big as cliffs.</summary>
static class Nursery
{
    const float Wall = 28, HalfWidth = 96, Floor = -0.25f;

    static readonly Colour Paper = new(0.5f, 0.68f, 0.79f);

    public static void Build()
    {
        var room = new ToySet();
        var dice = new Dice(11);
        for (var x = -HalfWidth; x < HalfWidth; x += 4)
        {
            room.Board(new(x + 2, Floor, 0), new(4, Wall * 2), Beech.Shade(dice.Range(0.88f, 0.98f)), 0.08f);
            room.Box(new(x + 2, 20, Wall + 0.5f), new(4, 42, 1), x % 8 == 0 ? Paper : Paper.Shade(1.05f), 0, foot: 0.12f);
            if (x % 8 != 0) continue;
            for (var y = 6 + Math.Abs(x) % 16 / 4; y < 30; y += 4)
                room.Add(ZooGate.Sign(0), new(x + 2, y, Wall), Cream, new(0, 0, x * 5 + y * 9), 0.42f);
        }
        room.Box(new(0, 1, Wall), new(HalfWidth * 2, 2.6f, 0.8f), Cream, 0.25f, foot: 0.2f);
        Garden.Bunting(room, new(-10, 18.4f, Wall - 0.6f), new(24, 18.4f, Wall - 0.6f), 1.8f, 1.7f);
        Window(room, -19);
        Window(room, 55);
        Drawers(room, 32);
        Cot(room, -49);
        room.Add(ToyProps.Ball(3), new(43, 2.75f, 19), angles: new(20, 0, 30));
        room.Add(BigToys.Rings(), new(-33, Floor, 19), scale: 0.7f);
        room.Add(BigToys.Castle(), new(66, Floor, 20), angles: new(0, 195, 0), scale: 0.8f);
        Show(room, "Nursery", ToyAir.Painted("Nursery", 0.09f, 0.1f));
    }

    static void Window(ToySet room, float x)
    {
        const float Sill = 6.5f, Wide = 13, High = 16;
        var middle = new Vector3(x, Sill + High / 2, Wall - 0.4f);
        room.Box(new(x, Sill - 0.3f, Wall - 0.6f), new(Wide + 2.4f, 0.8f, 2.2f), Cream, 0.3f);
        for (var i = -1; i <= 1; i++)
        {
            room.Box(middle + new Vector3(i * Wide / 2, 0, 0), new(i == 0 ? 0.5f : 0.9f, High, 0.7f), Cream, 0.15f);
            room.Box(middle + new Vector3(0, i * High / 3 + High / 6, 0), new(Wide, 0.5f, 0.6f), Cream, 0.15f);
        }
        for (var side = -1; side <= 1; side += 2)
        {
            for (var fold = 0; fold < 4; fold++)
            {
                Vector3[] fall = [new(3.4f + fold * 1.5f, 24, 0), new(4.8f + fold * 1.1f, 14, 0), new(7.3f + fold * 0.4f, 8.5f, 0),
                    new(7 + fold * 0.7f, 4, 0)];
                var way = MeshKit.Smooth(Array.ConvertAll(fall, at => new Vector3(x + side * at.X, at.Y, Wall - 1.9f)), 4);
                room.Add(MeshKit.Tube(way, 0.8f, 8), default, Butter.Shade(1 - fold % 2 * 0.06f));
            }
            room.Egg(new(x + side * 7.9f, 8.4f, Wall - 2), new(1.6f, 0.4f, 1.1f), Rose, sides: 10);
        }

        // The morning outside needs no light.
        var glass = MeshKit.Box(new Vector3(Wide, High, 0.1f), 0);
        glass.Colours =
            Array.ConvertAll(glass.Positions, static at => at.Y < 0 ? new Colour(0.8f, 0.9f, 0.95f) : new Colour(0.3f, 0.62f, 1));
        var outside = new ToySet().Add(glass, middle with { Z = Wall - 0.1f });
        foreach (var (along, up, size) in (ReadOnlySpan<(float, float, float)>)[(-3, 11.6f, 1), (-1.6f, 12, 1.4f), (-0.1f, 11.6f, 1),
            (3, 15, 1.2f), (4.3f, 14.7f, 0.9f)])
            outside.Egg(new(x + along, up, Wall - 0.2f), new(size, size * 0.75f, 0.05f), Colour.White, sides: 12);
        for (var i = 0; i < 4; i++)
            outside.Egg(new(x - 4.4f + i * 2.9f, Sill + 1, Wall - 0.2f - i % 2 * 0.05f), new(2.1f, 1.1f + i % 3 * 0.15f, 0.04f),
                new(0.62f + i % 2 * 0.08f, 0.82f, 0.6f), sides: 12);
        var daylight = Material.Make("Toybox/Unlit")!;
        daylight.SetColour("_BaseColor", new Colour(1.3f, 1.3f, 1.3f));
        Show(outside, "Outside", daylight);
    }

    static void Drawers(ToySet room, float x)
    {
        room.Box(new(x, 7.2f, Wall - 3), new(15, 12, 5), Cream, 0.4f, foot: 0.15f).Box(new(x, 13.4f, Wall - 3), new(16, 0.8f, 5.8f), Beech,
            0.3f);
        for (var side = -1; side <= 1; side += 2)
        {
            room.Add(MeshKit.Cone(0.5f, 0.9f, 1.8f, 0.1f, 10), new(x + side * 6.2f, 0.6f, Wall - 4.6f), Beech);
            for (var i = 0; i < 3; i++) room.Egg(new(x + side * 3.6f, 3.4f + i * 3.7f, Wall - 6.1f), new(0.55f), Beech, sides: 10);
        }
        for (var i = 0; i < 3; i++)
            room.Box(new(x, 3.4f + i * 3.7f, Wall - 5.4f), new(13.4f, 3.2f, 0.6f), Colour.Lerp(Bright(i * 5), Cream, 0.4f), 0.25f);
    }

    static void Cot(ToySet room, float x)
    {
        const float Front = Wall - 7;
        room.Box(new(x, 5, Wall - 3.6f), new(24, 2.4f, 6.4f), Lilac, 1);
        foreach (var y in (ReadOnlySpan<float>)[3.4f, 14]) room.Box(new(x, y, Front), new(25, 1, 0.8f), Cream, 0.3f);
        for (var i = -5; i <= 5; i++)
        {
            var post = Math.Abs(i) == 5;
            room.Add(MeshKit.Capsule(post ? 0.75f : 0.32f, post ? 17 : 11, 10), new(x + i * 2.5f, post ? 7.6f : 8.7f, Front), Cream);
        }
    }

    // So far away it is one mesh, beyond the shadows' reach.
    static void Show(ToySet set, string name, Material material) => new GameObject(name).Add<MeshRenderer>(renderer =>
    {
        (renderer.Mesh, renderer.SharedMaterial) = (set.Join(name), material);
        renderer.CastsShadows = renderer.ReceivesShadows = false;
    });
}
