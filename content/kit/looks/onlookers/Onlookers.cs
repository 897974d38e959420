namespace KZ.Content;

/// <summary>Seats plush animals round a stage. Nothing collides with them.</summary>
public static class Onlookers
{
    /// <summary>The number of onlookers in one skinned mesh of a crowd. Each has a bone.</summary>
    const int Block = 48;

    /// <summary>Seats detailed animals with seams and button eyes, one on each seat: the named kinds in turn, or all eight.</summary>
    public static Audience Seat(IEnumerable<Seat> seats, params Animal[] animals)
    {
        if (animals.Length == 0) animals = Enum.GetValues<Animal>();
        var audience = new GameObject("Onlookers").Add<Audience>();
        var dice = new Dice(1);
        var patterns = new Dictionary<Animal, PlushPattern>();
        var sewn = new Dictionary<StuffSet, (Mesh, Material[])>();
        foreach (var (number, seat) in seats.Index())
        {
            var animal = animals[number % animals.Length];
            if (!patterns.TryGetValue(animal, out var pattern)) patterns[animal] = pattern = new PlushPattern(animal);
            audience.Members.Add(new PlushOnlooker(Place(animal, seat, audience), dice.Unit(), pattern, Show));
        }
        return audience;

        Transform Show(string name, StuffSet part, Transform parent)
        {
            if (!sewn.TryGetValue(part, out var look)) sewn[part] = look = part.Join(name);
            return new GameObject(name, parent).Add<MeshRenderer>(renderer => (renderer.Mesh, renderer.SharedMaterials) = look).Transform;
        }
    }

    /// <summary>Seats a crowd of simple animals, cheap enough for hundreds: a random mix of the named kinds, or of all eight.</summary>
    public static Audience Crowd(IEnumerable<Seat> seats, params Animal[] animals) => Crowd(seats, null, animals);

    /// <param name="shade">One colour for all of them, so that nobody takes one for a player; null for each kind's own.</param>
    public static Audience Crowd(IEnumerable<Seat> seats, Colour? shade, params Animal[] animals)
    {
        if (animals.Length == 0) animals = Enum.GetValues<Animal>();
        var audience = new GameObject("Crowd").Add<Audience>();
        var dice = new Dice(2);
        var forms = animals.Distinct().ToDictionary(static animal => animal, animal => SmallForm(animal, shade));
        // Neighbours round the stage share a mesh, so that culling leaves out those behind the camera.
        foreach (var block in seats.OrderBy(static seat => MathF.Atan2(seat.Place.X, seat.Place.Z)).Chunk(Block))
        {
            var parts = new List<MeshPart>();
            var first = audience.Members.Count;
            foreach (var seat in block)
            {
                var animal = dice.Pick(animals);
                var form = forms[animal].Copy();
                form.Weights = [.. Enumerable.Repeat(new BoneWeight(parts.Count, 1), form.Positions.Length)];
                form.BindPoses = [.. Enumerable.Repeat(Matrix4x4.Identity, block.Length)];
                parts.Add(new MeshPart(form));
                var place = Place(animal, seat with { Size = seat.Size * dice.Range(0.85f, 1.1f) }, audience);
                audience.Members.Add(new PlushOnlooker(place, dice.Unit()));
            }
            new GameObject("Block", audience.Transform).Add<SkinnedRenderer>(renderer =>
            {
                (renderer.Mesh, renderer.SharedMaterial) = (MeshKit.Merge("Crowd", [.. parts]), SmallStuff.Material);
                renderer.Bones = [.. audience.Members.Skip(first).Select(static member => member.Head)];
                renderer.CastsShadows = false;
                renderer.ShadesGround = false;
            });
        }
        return audience;
    }

    static Stuff SmallStuff => Stuff.Cotton;

    static Transform Place(Animal animal, Seat seat, Audience audience)
    {
        var place = new GameObject(animal.ToString(), audience.Transform).Transform;
        var way = seat.Facing - seat.Place;
        place.SetPose(seat.Place, Maths.FromEuler(0, MathF.Atan2(way.X, way.Z) * Maths.ToDegrees, 0));
        place.LocalScale = new Vector3(seat.Size / PlushPattern.Height);
        return place;
    }

    /// <summary>A simple animal of some 400 triangles: body, head, eyes and the one or two features by which one knows it.</summary>
    static Mesh SmallForm(Animal animal, Colour? shade)
    {
        var fur = PlushPattern.FurOf(animal);
        var pale = PlushPattern.BellyOf(animal);
        var form = new StuffSet();
        var head = new Vector3(0, animal == Animal.Giraffe ? 3.3f : 2.25f, 0.05f);
        Blob(fur, new(0, 0.85f, 0), new(0.9f, 0.95f, 0.8f), 10);
        Blob(pale, new(0, 0.85f, 0.58f), new(0.52f, 0.58f, 0.3f), 8);
        Blob(fur, head, new(0.92f, 0.82f, 0.8f), 12);
        var snout = animal switch
        {
            Animal.Elephant => (fur, new Vector3(0.24f, 0.62f, 0.3f)),
            Animal.Penguin => (Dyes.Ochre, new(0.25f, 0.14f, 0.36f)),
            Animal.Hippo or Animal.Giraffe => (pale, new(0.66f, 0.4f, 0.42f)),
            _ => (pale, new(0.4f, 0.3f, 0.28f)),
        };
        Blob(snout.Item1, head + new Vector3(0, -snout.Item2.Y * 0.7f, 0.72f), snout.Item2, 8);
        if (animal == Animal.Lion) Blob(Dyes.Brick, head - new Vector3(0, 0, 0.2f), new(1.35f, 1.25f, 0.5f), 12);
        if (animal == Animal.Giraffe) Blob(fur, new(0, 2.1f, 0), new(0.4f, 1.1f, 0.4f), 6);
        for (var side = -1; side <= 1; side += 2)
        {
            Blob(Dyes.Ink, head + new Vector3(side * 0.38f, 0.2f, 0.7f), new(0.14f), 6);
            if (animal == Animal.Penguin) Blob(pale, head + new Vector3(side * 0.28f, 0.05f, 0.55f), new(0.42f, 0.46f, 0.25f), 8);
            else if (animal == Animal.Elephant) Blob(fur, head + new Vector3(side * 1.15f, 0.1f, -0.1f), new(0.6f, 0.75f, 0.15f), 8);
            else if (animal != Animal.Seal) Blob(fur, head + new Vector3(side * 0.66f, 0.7f, 0.1f), new(0.3f, 0.3f, 0.18f), 6);
        }
        return form.Join(animal.ToString()).Mesh;

        void Blob(Colour dye, Vector3 centre, Vector3 radii, int sides) =>
            form.Egg(SmallStuff.Dyed(shade?.Toned(0.5f + dye.G) ?? dye), centre, radii, sides: sides);
    }
}
