using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>
/// The monster under a hatch, which is scenery: a heaving pool of dough, and a twitching lump with eyes and an open mouth.
/// </summary>
static class DoughMonster
{
    const int Heaves = 4;

    /// <param name="pool">The middle of the pool's surface.</param>
    public static void Build(Stage stage, Vector3 pool, Vector2 size, Colour dye)
    {
        var dough = Stuff.Dough.Dyed(Colour.Lerp(dye, Pink, 0.5f)).Glowing(0.45f);
        Pool(pool, size, dough);

        var monster = stage.Group("Dough monster", pool - Vector3.UnitZ * (size.Y / 2 - 1.3f));
        var chunks = new Piece[4];
        for (var i = 0; i < chunks.Length; i++)
        {
            var below = i > 0 ? chunks[i - 1] : null;
            var radius = i == chunks.Length - 1 ? 0.72f : 0.7f - i * 0.1f;
            chunks[i] = monster.Group("Chunk", new(0, i * 0.52f, i * 0.1f))
                .With<Body>(static body => (body.UsesGravity, body.Drag) = (false, 1));
            chunks[i].Egg("Lump", default, new(radius * 1.15f, radius * 0.8f, radius), dough).Shadowless();
            if (below is null) continue;
            chunks[i].With<ConfigurableJoint>(neck =>
            {
                neck.MoveX = neck.MoveY = neck.MoveZ = JointMotion.Locked;
                neck.Connected = below.Body;
                neck.Anchor = new(0, -0.5f, 0);
                neck.TurnDrive = new(70, 2);
            });
        }
        Face(chunks[^1]);
        monster.Add<MeatMonster>(made => (made.chunks, made.force) = (Array.ConvertAll(chunks, static chunk => chunk.Body), 1.1f));
    }

    static void Face(Piece head)
    {
        var white = Stuff.China.Glowing(0.6f);
        head.Egg("Mouth", new(0, 0.02f, 0.56f), new(0.5f, 0.27f, 0.2f), Stuff.Felt.Dyed(Plum)).Turned(-12, 0, 0);
        head.Mirror(side =>
        {
            var eye = new Vector3(side * 0.3f, 0.5f + side * 0.03f, 0.36f);
            head.Ball("Eye", eye, 0.21f + side * 0.04f, white);
            head.Ball("Pupil", eye + new Vector3(side * 0.02f, 0.09f, 0.14f + side * 0.04f), 0.09f, Stuff.China.Dyed(Ink));
            head.Block("Tooth", new Vector3(side * 0.17f, 0.08f, 0.72f), new Vector3(0.16f, 0.17f, 0.06f), white);
        });
        head.Shadowless();
    }

    static void Pool(Vector3 at, Vector2 size, Stuff dough)
    {
        const int across = 8, along = 14;
        var sheet = new MeshBuilder();
        for (var row = 0; row <= along; row++)
        {
            for (var i = 0; i <= across; i++)
                sheet.Vertex(new((i / (float)across - 0.5f) * size.X, 0, (row / (float)along - 0.5f) * size.Y), Vector3.UnitY);
            if (row > 0) sheet.Strip((row - 1) * (across + 1), row * (across + 1), across);
        }
        var mesh = dough.Dress(sheet.Build("Dough pool"));
        // The blend shapes form a cycle, of which the last repeats the first.
        mesh.BlendShapes = [.. Enumerable.Range(0, Heaves + 1).Select(i =>
            CritterSkin.Towards(mesh, Heaved(mesh, i * MathF.Tau / Heaves), "Heave"))];
        var pool = new GameObject("Dough pool");
        pool.Transform.Position = at;
        var skin = pool.Add<SkinnedRenderer>(made =>
        {
            made.Mesh = mesh;
            made.SharedMaterial = dough.Material;
            made.CastsShadows = false;
            made.ShadesGround = false;
        });
        pool.Add<MeatPool>(made =>
        {
            made.thisMesh = mesh;
            made.thisRenderer = skin;
            made.blendSpeed = 170;
        });
    }

    static Mesh Heaved(Mesh flat, float phase)
    {
        var heaved = flat.Copy();
        heaved.Positions = Array.ConvertAll(flat.Positions, at =>
            at with { Y = 0.24f * MathF.Sin(at.X * 2.3f + phase) * MathF.Cos(at.Z * 1.9f - phase) });
        heaved.RecalculateNormals();
        return heaved;
    }
}
