using static KZ.Content.BigThings;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>Ready surroundings that close the view all round a stage. Nothing collides with them.</summary>
/// <remarks>"floor" is the height of their ground; within "clear" of the middle nothing stands on it, and walls are 44 m further out.</remarks>
public static class Backdrops
{
    /// <summary>Floorboards and a round rug, with toys left lying about, a cot and a chest of drawers.</summary>
    public static GameObject Nursery(float floor, float clear = 20, Colour? boards = null)
    {
        var paper = Stuff.Cotton.Dyed(new(0.62f, 0.72f, 0.78f)).Scaled(0.1f)
            .Printed(Print.Shape(Outline.Star(5, 0.42f, 0.2f), Cream).Repeated(6));
        var room = new BackdropSet(floor, clear)
            .Room(Stuff.Planks.Dyed(boards ?? new(0.70f, 0.58f, 0.46f)).Scaled(3.5f), Stuff.Wood.Dyed(Cream).Scaled(4)
            .Printed(Print.Stripes(Sage, 1.6f)), paper,
                Painted(White), 11);
        var rug = Stuff.Knit.Scaled(3);
        room.Mat(rug.Dyed(Slate), clear + 9).Mat(rug.Dyed(Cream.Toned(0.92f)), clear + 7, 2).Mat(rug.Dyed(Rose), clear + 4.5f, 3)
            .Mat(rug.Dyed(new(0.57f, 0.68f, 0.70f)), clear + 3, 4);
        room.Put(Train(), -24, 15, -9, turn: 12).Put(Train(), 150, 17, -9).Put(RingTower(), 19, 24, 3.4f).Put(RingTower(), -105, 25, 3.4f)
            .Put(Drum(), 52, 25, 3.8f).Put(Drum(), -160, 25, 3.8f);
        room.Strew(9, 3, 9, 1.9f, Block).Strew(8, 10, 15, -3.4f, Crayon).Strew(5, 11, 17, 2.4f, i => Ball(InTurn(i)))
            .Strew(5, 19, 23, 4.4f, Books).Strew(5, 27, 32, 3.8f, BlockTower);
        for (var wall = 0; wall < 4; wall++)
        {
            room.AtWall(wall % 2 == 0 ? Cot() : ToyChest(InTurn(wall)), wall, -24).AtWall(Drawers(InTurn(wall + 3)), wall, 27)
                .AtWall(Bunting(room.Half), wall, 0, up: 24);
        }
        return room.AtWall(Window(Rose), 3, 0, up: 14).AtWall(Window(Rose), 0, 3, up: 14).Show("Nursery");
    }

    /// <summary>A wooden worktop with a checked cloth between tiled walls, laid with crockery, jars and fruit.</summary>
    public static GameObject Kitchen(float floor, float clear = 20)
    {
        var tiles = Stuff.Tile.Scaled(5);
        var room = new BackdropSet(floor, clear)
            .Room(Stuff.Planks.Dyed(Beech.Toned(0.95f)).Scaled(5), tiles, tiles.Dyed(Cream), Stuff.China.Dyed(Pink).Scaled(3), 16);
        var cloth = Stuff.Canvas.Dyed(White.Toned(0.92f)).Scaled(3).Printed(Print.Gingham(new(0.47f, 0.59f, 0.70f), 2));
        room.Ground.Add(cloth, MeshKit.Box(clear * 2 + 16, 0.2f, clear * 2 + 16, 0), new(0, -0.02f, 0), new(0, 14, 0));
        room.Strew(12, 2, 8, 1.1f, Biscuit).Strew(5, 8, 11, -4.6f, static _ => Spoon()).Strew(7, 12, 17, 2.2f, i => Mug(InTurn(i)))
            .Strew(9, 9, 20, 1.5f, Fruit).Strew(5, 22, 25, 5, Plate).Strew(4, 31, 33, 4.4f, i => Teapot(InTurn(i * 2 + 1)), turn: 30);
        for (var wall = 0; wall < 4; wall++)
        {
            for (var i = 0; i < 4; i++) room.AtWall(new StuffSet().Add(Jar(i + wall), new(0, 0, -5)), wall, -42 + i * 8);
            room.AtWall(new StuffSet().Add(Carton(InTurn(wall)), new(0, 0, -5), new(0, 15, 0)), wall, 22)
                .AtWall(new StuffSet().Add(FlowerPot(), new(0, 0, -7)), wall, 38);
        }
        return room.AtWall(Window(Butter), 0, 2, up: 7).AtWall(Window(Butter), 3, 0, up: 7).Show("Kitchen");
    }

    /// <summary>Tiles and a fluffy mat, with ducks, bottles, foam, towels and a tub.</summary>
    public static GameObject Bathroom(float floor, float clear = 20)
    {
        var tiles = Stuff.Tile.Scaled(6);
        var room = new BackdropSet(floor, clear)
            .Room(tiles.Dyed(new(0.55f, 0.68f, 0.75f)), tiles.Dyed(Mint), tiles.Dyed(White), Stuff.China.Dyed(Slate).Scaled(3), 14);
        var mat = Stuff.Plush.Scaled(3);
        room.Mat(mat.Dyed(White.Toned(0.92f)), clear + 2).Mat(mat.Dyed(new(0.74f, 0.62f, 0.62f)), clear, 2);
        room.Strew(7, 4, 12, 1.9f, static _ => Duck()).Strew(10, 6, 26, -3, Foam).Strew(5, 13, 17, 2.4f, Soap)
            .Strew(4, 8, 14, -4.6f, Toothbrush)
            .Strew(9, 21, 27, 2.2f, Bottle, turn: 20).Strew(4, 30, 33, 6, Towels, turn: 25);
        for (var wall = 0; wall < 4; wall++) room.AtWall(wall % 2 == 0 ? Tub() : Drawers(Mint), wall, wall % 2 == 0 ? -14 : 20);
        return room.AtWall(Window(Sky), 3, -10, up: 17).AtWall(Window(Sky), 0, 30, up: 17).Show("Bathroom");
    }

    /// <summary>A felt lawn with daisies, toadstools and pebbles, a picket fence, and knitted bushes behind it.</summary>
    public static GameObject Garden(float floor, float clear = 20)
    {
        var garden = new BackdropSet(floor, clear);
        var lawn = Stuff.Felt.Dyed(new(0.46f, 0.59f, 0.37f)).Scaled(5).Printed(Print.Stripes(new(0.50f, 0.63f, 0.39f), 7, slant: 30));
        garden.Ground.Add(lawn, MeshKit.Box(900, 2, 900, 0), new(0, -1, 0));
        garden.Put(WateringCan(), 24, 27, 4.6f, turn: 15).Put(WateringCan(), -130, 27, 4.6f);
        garden.Strew(36, 1, 14, 0.8f, Grass).Strew(50, 14, 38, 0.8f, Grass).Strew(16, 3, 22, 1.6f, Pebbles)
            .Strew(16, 4, 16, 0.9f, Flower, turn: 40)
            .Strew(26, 18, 38, 0.9f, Flower, turn: 40).Strew(8, 10, 26, 2, static _ => Toadstool())
            .Strew(4, 30, 34, 4, static _ => FlowerPot())
            .Strew(26, 49, 55, -4, Bush).Strew(13, 66, 85, 9, Tree);
        const float panel = 12;
        var panels = (int)(MathF.Tau * (clear + 42) / panel) + 1;
        var fence = Fence(panel);
        for (var i = 0; i < panels; i++) garden.Put(fence, 360f * i / panels, 42, 0);
        return garden.Show("Garden");
    }

    /// <summary>A small round world of cotton clouds, which curves away under a low horizon.</summary>
    public static GameObject Clouds(float floor = CloudSea.UsualFloor) => CloudSea.Build(floor);
}
