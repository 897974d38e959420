namespace KZ.Content;

/// <summary>
/// A small round world of cotton clouds below a stage. It curves away, so that a camera that looks down still sees a horizon.
/// </summary>
public sealed class CloudSea
{
    /// <summary>The height of the ground below the clouds, unless a stage asks for another.</summary>
    public const float UsualFloor = -11.5f;

    /// <summary>The sea is made of equal slices, so that only those in view are drawn.</summary>
    const int Slices = 4, Sides = 36, Rings = 78;
    const float Nearest = 1.5f, Farthest = 100, Bend = 180;

    static readonly Colour Hollow = new(0.45f, 0.57f, 0.80f), Crest = new(0.83f, 0.82f, 0.82f);

    readonly List<(Vector2 Centre, float Radius)> big = [], small = [], nearBig = [], nearSmall = [];

    static Stuff Cotton => Stuff.Cotton.Scaled(3.5f);

    CloudSea()
    {
        var dice = new Dice(7);
        Scatter(big, dice, 1);
        Scatter(small, dice, 0.62f);
    }

    /// <summary>How high the ground below the clouds lies at a distance from the middle.</summary>
    public static float Height(float distance) => UsualFloor - distance * distance / (2 * Bend);

    /// <summary>Makes the sea, which drifts slowly round the stage.</summary>
    public static GameObject Build(float floor = UsualFloor)
    {
        var slice = SharedAssets.GetOrAdd("Cloud sea", static () => Cotton.Dress(new CloudSea().Slice()));
        var material = Cotton.Material;
        Surroundings.Sky!.SetFloat("_Dip", 0.33f);
        var sea = new GameObject("Clouds");
        sea.Transform.Position = new Vector3(0, floor - UsualFloor, 0);
        sea.Add<Turning>(static turning => turning.Speed = new Vector3(0, 0.25f, 0));
        for (var i = 0; i < Slices; i++)
        {
            var part = new GameObject("Slice", sea.Transform);
            part.Transform.LocalEulerAngles = new Vector3(0, i * 360f / Slices, 0);
            part.Add<MeshRenderer>(renderer =>
            {
                renderer.Mesh = slice;
                renderer.SharedMaterial = material;
                renderer.CastsShadows = renderer.ReceivesShadows = false;
            });
        }
        Banks(sea.Transform, material);
        return sea;
    }

    /// <summary>Heaps of cotton balls that stand out of the sea.</summary>
    static void Banks(Transform sea, Material material)
    {
        var dice = new Dice(11);
        var heap = Heap(dice);
        for (var i = 0; i < 14; i++)
        {
            var distance = i % 2 == 0 ? dice.Range(21f, 27f) : dice.Range(44f, 56f);
            var (sine, cosine) = MathF.SinCos(MathF.Tau * i / 14 + dice.Range(-0.1f, 0.1f));
            var bank = new GameObject("Bank", sea);
            bank.Transform.LocalPosition = new Vector3(sine * distance, Height(distance) + distance * 0.05f, cosine * distance);
            bank.Transform.LocalEulerAngles = new Vector3(0, dice.Range(0f, 360f), 0);
            bank.Transform.LocalScale = new Vector3(dice.Range(0.8f, 1.2f) * (0.7f + distance * 0.016f));
            bank.Add<MeshRenderer>(renderer =>
            {
                renderer.Mesh = heap;
                renderer.SharedMaterial = material;
                renderer.CastsShadows = renderer.ReceivesShadows = false;
            });
        }
    }

    static Mesh Heap(Dice dice)
    {
        var heap = new StuffSet();
        for (var i = 0; i < 10; i++)
        {
            var along = (i - 4.5f) / 4.5f;
            var radius = (1.9f - along * along) * dice.Range(0.75f, 1.15f);
            heap.Ball(Cotton, new Vector3(along * 4.6f, radius * dice.Range(0.5f, 1.1f), dice.Range(-1.6f, 1.6f)), radius, 14);
        }
        var mesh = heap.Join("Cotton").Mesh;
        for (var i = 0; i < mesh.Colours.Length; i++)
            mesh.Colours[i] = Colour.Lerp(Hollow, Crest, mesh.Positions[i].Y / 2.6f * 0.7f + mesh.Normals[i].Y * 0.3f + 0.2f);
        return mesh;
    }

    Mesh Slice()
    {
        var builder = new MeshBuilder();
        var colours = new Colour[Rings * (Sides + 1)];
        for (var ring = 0; ring < Rings; ring++)
        {
            var distance = ring == 0 ? 0 : Nearest * MathF.Pow(Farthest / Nearest, ring / (Rings - 1f));
            Choose(big, nearBig, distance);
            Choose(small, nearSmall, distance);
            for (var side = 0; side <= Sides; side++)
            {
                // Slopes are measured outwards and along the ring, so that the slices fit together.
                var (sine, cosine) = MathF.SinCos(MathF.Tau / Slices * side / Sides);
                Vector2 outward = new(sine, cosine), along = new(cosine, -sine);
                var spot = outward * distance;
                // Hollows narrower than a triangle would show as spikes, so a vertex takes the average height of its surroundings.
                var reach = 0.4f + distance * 0.01f;
                var (middle, far, near) = (At(spot), At(spot + outward * reach), At(spot - outward * reach));
                var (right, left) = (At(spot + along * reach), At(spot - along * reach));
                var height = (middle.Height * 2 + far.Height + near.Height + right.Height + left.Height) / 6;
                var crest = (middle.Crest * 2 + far.Crest + near.Crest + right.Crest + left.Crest) / 6;
                var slope = (outward * (far.Height - near.Height) + along * (right.Height - left.Height)) / (2 * reach);
                var made = builder.Vertex(new Vector3(spot.X, height, spot.Y), Vector3.Normalize(new Vector3(-slope.X, 1, -slope.Y)));
                colours[made] = Colour.Lerp(Hollow, Crest, 0.15f + 0.85f * crest);
            }
            if (ring > 0) builder.Strip((ring - 1) * (Sides + 1), ring * (Sides + 1), Sides);
        }
        var slice = builder.Build("Cloud sea");
        slice.Colours = colours;
        return MeshKit.Merge(slice.Name, [new(slice), .. Puffs()]);
    }

    /// <summary>Round cloud tops that stand out of the waves. Without them the sea would look like snow.</summary>
    IEnumerable<MeshPart> Puffs()
    {
        var dice = new Dice(3);
        Vector2[] profile = [.. Enumerable.Range(-1, 7).Select(static row => MathF.SinCos(MathF.PI / 10 * row))
            .Select(static way => new Vector2(Math.Max(way.Cos, 0), way.Sin))];
        var dome = MeshKit.Lathe(profile, 14);
        dome.Colours = [.. dome.Positions.Select(static at => Colour.Lerp(Hollow, Crest, 0.3f + at.Y * 0.72f))];
        foreach (var (centre, radius) in small)
        {
            if (centre.X < 0 || centre.Y < 0 || centre.Length() > 66 || dice.Chance(0.3f)) continue;
            Choose(big, nearBig, centre.Length());
            Choose(small, nearSmall, centre.Length());
            var size = radius * dice.Range(0.55f, 0.85f);
            yield return new(dome, new(centre.X, At(centre).Height - size * 0.62f, centre.Y)) { Scale = new(size) };
        }
    }

    /// <summary>Scatters cotton balls that grow with the distance, alike in each slice.</summary>
    static void Scatter(List<(Vector2, float)> balls, Dice dice, float share)
    {
        for (var distance = 1f; distance < Farthest; distance += (2.4f + distance * 0.05f) * share * 1.1f)
        {
            var size = (3 + distance * 0.05f) * share;
            var count = Math.Max((int)(MathF.Tau / Slices * distance / (size * 1.25f)), 1);
            for (var i = 0; i < count; i++)
            {
                var angle = (i + dice.Range(-0.35f, 0.35f)) / count;
                var away = distance * dice.Range(0.95f, 1.05f);
                var radius = size * dice.Range(0.75f, 1.35f);
                for (var slice = 0; slice < Slices; slice++)
                {
                    var (sine, cosine) = MathF.SinCos(MathF.Tau * (slice + angle) / Slices);
                    balls.Add((new Vector2(sine, cosine) * away, radius));
                }
            }
        }
    }

    /// <summary>Collects the balls that are near enough to shape a ring of vertices.</summary>
    static void Choose(List<(Vector2 Centre, float Radius)> from, List<(Vector2, float)> into, float distance)
    {
        into.Clear();
        foreach (var ball in from)
            if (MathF.Abs(ball.Centre.Length() - distance) < ball.Radius + 0.4f + distance * 0.01f) into.Add(ball);
    }

    /// <summary>The height of the clouds at a spot, and from 0 to 1 how near it is to a crest.</summary>
    (float Height, float Crest) At(Vector2 spot)
    {
        var (height, crest) = Bulge(nearBig, spot);
        var (more, tip) = Bulge(nearSmall, spot);
        return (Height(spot.Length()) + height * 0.75f + more * 0.5f, crest * 0.5f + tip * 0.5f);
    }

    static (float Height, float Crest) Bulge(List<(Vector2 Centre, float Radius)> balls, Vector2 spot)
    {
        var most = 0f;
        var crest = 0f;
        foreach (var (centre, radius) in balls)
        {
            var left = 1 - Vector2.DistanceSquared(centre, spot) / (radius * radius);
            if (left <= 0) continue;
            var round = left * (1.7f - 0.7f * left);
            crest = Math.Max(crest, round);
            // The hollow where two balls meet is filled a little.
            var apart = Math.Max(0.4f - MathF.Abs(round * radius - most), 0) / 0.4f;
            most = Math.Max(round * radius, most) + apart * apart * 0.1f;
        }
        return (most, crest * crest);
    }
}
