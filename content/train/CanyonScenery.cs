using KZ.Stages.Train;
using static KZ.Content.Dyes;
using static KZ.Stages.Train.TrackPool;

namespace KZ.Content;

/// <summary>The scenery of the pieces of the line. Pieces of a kind share their meshes; only their decorations differ.</summary>
/// <remarks>The camera is low on the -x side, so nothing tall stands near the track there.</remarks>
sealed class CanyonScenery
{
    /// <summary>Each piece is drawn in several meshes, so that culling leaves out those out of view.</summary>
    const int Stretches = 4;

    const float StretchLength = PieceLength / Stretches;

    /// <summary>The distance from the track to the middle of the river, and half the river's width.</summary>
    const float River = -11, RiverHalf = 3.5f;

    static readonly Colour Foliage = new(0.47f, 0.54f, 0.43f), Meadow = new(0.47f, 0.48f, 0.28f), Water = new(0.17f, 0.38f, 0.46f),
        Haze = new(0.60f, 0.48f, 0.58f);

    readonly Dictionary<string, (Mesh, Material[])> looks = [];

    static Stuff Felt(Colour dye) => Stuff.Felt.Dyed(dye).Scaled(2.5f);
    static Colour Stratum(int layer) => Colour.Lerp(new(0.48f, 0.28f, 0.30f), new(0.80f, 0.57f, 0.42f), layer % 2 * 0.5f + layer * 0.08f);

    public void Dress(TrackMover piece, Direction kind, float halfWidth)
    {
        Show($"Ground {kind}", piece, shadows: false, () => Ground(kind, halfWidth));
        foreach (var i in Enumerable.Range(0, Stretches)) Show($"Stretch {kind} {i}", piece, shadows: true, () => Stretch(kind, i));
        foreach (var i in Enumerable.Range(0, piece._props.Length))
        {
            var prop = piece._props[i] = Show($"Prop {i}", piece, shadows: true, () => Prop(i));
            prop.Transform.LocalPosition = Canyon.Line(kind, 6 + i * 12) + Vector3.UnitX * (i % 2 == 0 ? 5 : -5.5f);
        }
    }

    GameObject Show(string name, TrackMover piece, bool shadows, Func<StuffSet> build)
    {
        if (!looks.TryGetValue(name, out var look)) looks[name] = look = build().Join(name);
        return new GameObject(name, piece.Transform)
            .Add<MeshRenderer>(renderer => ((renderer.Mesh, renderer.SharedMaterials), renderer.CastsShadows) = (look, shadows)).GameObject;
    }

    /// <summary>The mat, the track on it, and the distant buttes on both sides.</summary>
    static StuffSet Ground(Direction kind, float halfWidth)
    {
        var dice = new Dice((int)kind);
        // Merging drops the mesh's own edges. The shader would put stitches along them, right across the canyon.
        var mat = MeshKit.Merge("Mat", new MeshPart(MeshKit.Box(halfWidth * 2, 2, PieceLength + 0.05f, 0)));
        var set = new StuffSet().Add(Felt(Meadow), mat, new(0, -1, PieceLength / 2));
        Along(Felt(Cocoa), 0, Outline.Rectangle(4.6f, 0.08f));
        Along(Felt(Sand), River, Outline.Rectangle(RiverHalf * 2 + 1.6f, 0.06f));
        Along(Felt(Water), River, Outline.Rectangle(RiverHalf * 2, 0.12f));
        foreach (var side in (float[])[-1.3f, 1.3f]) Along(Stuff.Wood, side, Outline.Rectangle(0.26f, 0.44f));
        for (var z = 1f; z < PieceLength; z += 2)
            set.Box(Stuff.Wood.Dyed(Honey), Canyon.Line(kind, z), new(3.7f, 0.24f, 0.6f), new(0, dice.Range(-3f, 3f), 0));

        // Single rocks stand in the distance, with the sky between them, before a ridge that hides the end of the mat.
        foreach (var side in (float[])[-1, 1])
        {
            set.Add(Felt(Haze), MeshKit.Box(12, 5, PieceLength, 0), new(side * (halfWidth - 6), 2.5f, PieceLength / 2));
            for (var z = 12.5f; z < PieceLength; z += 25)
                Butte(set, dice, new(side * (halfWidth - 8), 0, z), dice.Range(11f, 17f), layers: dice.Range(1, 5), thick: 4, Haze);
            for (var z = 25f; z < PieceLength; z += 50)
                Butte(set, dice, Canyon.Line(kind, z + dice.Range(-8f, 8f)) + Vector3.UnitX * (side * dice.Range(54f, 70f)), dice.Range(9f, 14f),
                    layers: dice.Range(4, 8), thick: 4);
        }
        for (var z = 10f; z < PieceLength; z += 50) Balloon(set, new(dice.Range(42f, 48f), dice.Range(8f, 10f), z), dice.Range(0, 6));
        return set;

        void Along(Stuff stuff, float aside, Vector2[] outline) => set.Add(stuff,
            MeshKit.Sweep([.. Enumerable.Range(0, 26).Select(i => Canyon.Line(kind, i * PieceLength / 25) + Vector3.UnitX * aside)], outline));
    }

    /// <summary>The wall of stacked felt, trees at its foot and on its ledges, and patches and pebbles on the near side.</summary>
    static StuffSet Stretch(Direction kind, int number)
    {
        var set = new StuffSet();
        var dice = new Dice((int)kind * Stretches + number);
        for (var i = 0; i < 2; i++)
        {
            var z = (number + i / 2f + 0.25f) * StretchLength;
            // Now and then the wall is set back, which opens a view into the canyon.
            var foot = At(dice.Chance(0.3f) ? dice.Range(27f, 31f) : dice.Range(20f, 23f), z);
            var top = Butte(set, dice, foot, 8, layers: dice.Range(2, 6), thick: 2.1f);
            Pole(set, At(5, z));
            if (kind is Direction.EscalationStart or Direction.EscalationEnd) Heap(set, dice, At(6.2f, z));
            else Tree(set, dice, At(dice.Range(9f, 11f), z + 6.2f), dice.Range(1f, 1.4f));
            Tree(set, dice, At(dice.Range(12.5f, 14f), z + dice.Range(1f, 4f)), dice.Range(1.6f, 2.2f));
            Tree(set, dice, top, 1.3f);
            Tree(set, dice, At(-dice.Range(36f, 42f), z), 2);
        }
        // Long strips beside the track show how fast the train is.
        for (var i = 0; i < 14; i++)
        {
            var z = (number + i / 14f) * StretchLength;
            Streak(Felt(Colour.Lerp(Water, Frost, 0.2f + i % 3 * 0.25f)), dice.Range(River - RiverHalf + 0.6f, River + RiverHalf - 0.6f), z,
                0.14f + i % 2 * 0.1f, dice.Range(1.5f, 5f));
            var bank = At(River + RiverHalf + dice.Range(0.2f, 1.2f), z);
            if (i % 4 == 0) set.Add(BigThings.Pebbles(i), bank, new(0, i * 70, 0), 0.3f);
            else if (i % 2 == 0) set.Add(BigThings.Grass(i), bank, scale: 0.34f);
            Streak(Felt(i % 5 == 2 ? Ochre : Meadow.Toned(i % 2 == 0 ? 0.88f : 1.2f)),
                i % 3 == 1 ? dice.Range(3.2f, 8f) : -dice.Range(3.2f, 6.2f), z, dice.Range(0.2f, 0.5f), dice.Range(2.5f, 7f));
        }
        return set;

        void Streak(Stuff stuff, float aside, float z, float wide, float length)
        {
            var way = Canyon.Line(kind, z + 1) - Canyon.Line(kind, z - 1);
            var outline = Outline.Rounded(Outline.Rectangle(wide, length), wide * 0.48f, 3);
            set.Add(stuff, MeshKit.Extrude(outline, 0.16f, 0), At(aside, z), new(90, MathF.Atan2(way.X, way.Z) * Maths.ToDegrees, 0));
        }

        Vector3 At(float aside, float z) => Canyon.Line(kind, z) + Vector3.UnitX * aside;
    }

    /// <summary>Stacks slabs that get smaller upwards, and returns the middle of the top one.</summary>
    /// <param name="dye">The colour of a butte so distant that it has lost its own.</param>
    static Vector3 Butte(StuffSet set, Dice dice, Vector3 foot, float radius, int layers, float thick, Colour? dye = null)
    {
        for (var layer = 0; layer < layers; layer++)
            Slab(set, dice, Felt(dye?.Toned(1 + layer % 2 * 0.1f) ?? Stratum(layer)).Scaled(1.5f), foot + Vector3.UnitY * (layer * thick), radius * (1 - layer * 0.065f), thick);
        return foot + Vector3.UnitY * (layers * thick);
    }

    /// <summary>Adds a piece of felt with an irregular outline, lying flat.</summary>
    static void Slab(StuffSet set, Dice dice, Stuff stuff, Vector3 foot, float radius, float thick)
    {
        var outline = Outline.Rounded([.. Outline.Circle(radius, 7).Select(corner => corner * dice.Range(0.82f, 1.1f))], radius * 0.14f, 2);
        set.Add(stuff, MeshKit.Extrude(outline, thick, thick < 0.3f ? 0 : thick * 0.07f, 1), foot + Vector3.UnitY * (thick / 2),
            new(90, dice.Range(0f, 360f), 0));
    }

    /// <summary>Adds a hot-air balloon with its basket.</summary>
    static void Balloon(StuffSet set, Vector3 at, int number)
    {
        set.Egg(Stuff.Canvas.Dyed(Cream).Scaled(3).Printed(Print.Stripes(InTurn(number), 1.2f)), at, new(3.4f, 3.8f, 3.4f), sides: 20)
            .Drum(Stuff.Wood.Dyed(Honey), at - Vector3.UnitY * 6.4f, 0.9f, 1.2f, sides: 12);
        for (var i = 0; i < 4; i++)
        {
            var way = Seats.PointAt(i * 90 + 45, 1);
            set.Rod(Stuff.Yarn.Dyed(Cocoa), 0.07f, at + way * 0.8f - Vector3.UnitY * 5.9f, at + way * 2.6f - Vector3.UnitY * 2.4f);
        }
    }

    /// <summary>Adds a telegraph pole, one of a row behind the train.</summary>
    static void Pole(StuffSet set, Vector3 foot)
    {
        set.Drum(Stuff.Wood.Dyed(Walnut), foot + Vector3.UnitY * 3.3f, 0.15f, 6.6f, sides: 8)
            .Box(Stuff.Wood.Dyed(Walnut), foot + Vector3.UnitY * 6, new(1.8f, 0.2f, 0.2f))
            .Ball(Stuff.China, foot + new Vector3(-0.75f, 6.25f, 0), 0.17f, 8).Ball(Stuff.China, foot + new Vector3(0.75f, 6.25f, 0), 0.17f, 8);
    }

    /// <summary>Adds a tree of pompoms on a peg.</summary>
    static void Tree(StuffSet set, Dice dice, Vector3 foot, float size)
    {
        // Brighter ones would have the colours of players.
        var crown = Stuff.Knit.Dyed(Foliage.Toned(0.9f + 0.05f * dice.Range(0, 5)));
        set.Drum(Stuff.Wood.Dyed(Walnut), foot + Vector3.UnitY * (0.8f * size), 0.2f * size, 1.6f * size, sides: 8)
            .Ball(crown, foot + new Vector3(0, 2.4f, 0) * size, size, 12)
            .Ball(crown, foot + new Vector3(-0.2f, 1.8f, 0.7f) * size, 0.7f * size, 10)
            .Ball(crown, foot + new Vector3(0, 1.9f, -0.7f) * size, 0.65f * size, 10);
    }

    /// <summary>Adds marbles that have fallen before, and a sign that warns of more.</summary>
    static void Heap(StuffSet set, Dice dice, Vector3 foot)
    {
        for (var i = 0; i < 4; i++)
            set.Ball(Marbles.Glaze(i), foot + new Vector3(i % 2 * 0.7f, i == 3 ? 1.5f : 0.6f, i % 3 - 1), dice.Range(0.55f, 0.75f), 14);
        set.Drum(Stuff.Wood, foot + new Vector3(-1.5f, 1.6f, 4), 0.12f, 3.2f, sides: 8)
            .Box(Stuff.Wood.Dangerous(), foot + new Vector3(-1.65f, 3.2f, 4), new(0.15f, 1.5f, 1.5f), new(45, 0, 0));
    }

    /// <summary>A decoration by its number. Those with even numbers stand behind the train, and may be tall.</summary>
    static StuffSet Prop(int number) => number switch
    {
        0 => new StuffSet().Drum(Stuff.Wood.Dyed(Cream), new(0, 2.4f, 0), 0.14f, 4.8f).Ball(Stuff.Wood.Dyed(Cherry), new(0, 4.9f, 0), 0.25f)
            .Box(Stuff.Wood.Dyed(Cherry).Printed(Print.Stripes(Cream, 0.3f)), new(0, 4.5f, 0.7f), new(0.12f, 0.4f, 1.6f), new(-30, 0, 0)),
        2 or 6 => new StuffSet().Rod(Stuff.Knit.Dyed(Pine), 0.5f, Vector3.Zero, new(0, 3.4f, 0))
            .Rod(Stuff.Knit.Dyed(Pine), 0.32f, new(0, 1.4f, 0), new(0, 1.5f, 1), new(0, 2.6f, 1.1f))
            .Rod(Stuff.Knit.Dyed(Pine), 0.3f, new(0, 2, 0), new(0, 2.1f, -0.9f), new(0, 2.9f, -1))
            .Ball(Stuff.Yarn.Dyed(Pink), new(0, 4, 0), 0.3f),
        4 => new StuffSet().Add(BigThings.BlockTower(1), scale: 0.33f),
        1 => new StuffSet().Add(BigThings.Toadstool(), scale: 0.35f),
        3 => new StuffSet().Add(BigThings.Crayon(2), angles: new(0, 80, 0), scale: 0.5f),
        5 => new StuffSet().Add(BigThings.Flower(1), angles: new(0, 90, 0), scale: 0.35f).Add(BigThings.Grass(1), new(0, 0, 1), scale: 0.5f),
        _ => new StuffSet().Add(BigThings.Pebbles(0), scale: 0.6f),
    };
}
