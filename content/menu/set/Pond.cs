/*
 * Lays the water on the rug and sets a shore with plants and animals round it. Rug calls AddWater,
 * which works in the rug's coordinates, whereas Build works in a group at Centre. Centre and Radii
 * tie the two together, so a change to either reaches water and pebbles alike.
 */
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>A pond of blue felt, round which the plush animals doze.</summary>
static class Pond
{
    static readonly Vector2 Radii = new(4.4f, 2.9f);

    public static Vector3 Centre => new(-20, 0, -0.6f);

    public static void AddWater(Site rug)
    {
        Rug.Patch(rug, Centre with { Y = 0.04f }, Radii, new Colour(0.4f, 0.62f, 0.76f));
        // Its top is 0.02 above that of the larger oval, which would otherwise hide it.
        Rug.Patch(rug, Centre + new Vector3(0.3f, 0.06f, 0), Radii * 0.62f, new Colour(0.34f, 0.55f, 0.73f));
    }

    public static void Build(Site set)
    {
        var pond = set.Group("Pond", Centre).Merged();
        // The draws go to the pebbles first and then to the reeds, so another number of pebbles
        // also reshapes the reeds.
        var dice = new Dice(2);
        // The ring is 4 per cent wider than the water, so the pebbles cover its edge.
        foreach (var at in Spots.Ring(34, Vector3.UnitY * 0.05f, Radii.X * 1.04f, Radii.Y * 1.04f).Points)
        {
            var clay = Stuff.Dough.Scaled(0.6f).Dyed(Colour.Lerp(Cream, Lilac, dice.Range(0.1f, 0.5f)).Toned(0.9f));
            pond.Egg("Pebble", at, new Vector3(1.2f, 0.6f, 1) * dice.Range(0.26f, 0.42f), clay).Turned(0, dice.Range(0, 180f), 0);
        }
        // The flower is sunk by 0.2, so its leaves, at most 0.21 high, stay within the pad and
        // only stem and head show.
        foreach (var at in (Vector3[])[new(3, 0, -1.1f), new(-1.6f, 0, -1.9f), new(-2.9f, 0, 0.6f)])
            pond.Cylinder("Pad", at, 0.42f, 0.09f, Garden.Felt(Garden.Lime))
                .Show("Lily", new(0, -0.2f, 0), static () => Garden.Flower(Rose)).Merged();
        for (var i = 0; i < 7; i++)
        {
            var foot = new Vector3(4.7f + i % 3 * 0.25f, 0, -0.9f + i * 0.16f);
            var top = foot + new Vector3(dice.Range(-0.35f, 0.45f), dice.Range(1.1f, 1.9f), 0);
            pond.Rod("Reed", foot, top, 0.03f, Garden.Felt(Garden.Leaf));
            pond.Rod("Reed", Vector3.Lerp(foot, top, 0.78f), top, 0.085f, Stuff.Plush.Dyed(Cocoa));
        }

        Doze(Animal.Elephant, new(-0.5f, 0, 4.7f), -8, 1.1f, -7);
        Doze(Animal.Lion, new(2.3f, 0, 3.9f), 12, 0.88f, -13);
        Doze(Animal.Bear, new(4.5f, 0, 2.7f), 28, 0.76f, -16);
        // Only the hippo's head is above the water.
        Doze(Animal.Hippo, new(0.9f, -1.75f, -0.3f), 20, 1, 0);
        pond.Shape("Duck", new(-1.6f, 0.12f, 0.2f), BigToys.Duck, Stuff.China).Turned(0, 130, 0).Scaled(0.5f)
            .With<Bobbing>(static bobbing => (bobbing.Height, bobbing.Period) = (0.04f, 5));

        void Doze(Animal animal, Vector3 at, float turn, float scale, float lean) =>
            Plush.Sitting(pond, animal, at, turn, lean, asleep: true).Scaled(scale)
            .With<Bobbing>(static breath =>
            {
                breath.Height = 0.03f;
                breath.Lean = 1.2f;
                breath.Period = 5;
            });
    }
}
