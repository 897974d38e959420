namespace KZ.Content;

/// <summary>The material of a piece: look, bevel, density and impact sound in one.</summary>
/// <remarks>A mesh needs <see cref="Dress"/> before it can be drawn with the stuff's <see cref="Material"/>.</remarks>
/// <param name="Name">The last part of its shader's name.</param>
/// <param name="Dye">The base colour.</param>
/// <param name="Bevel">The radius of the rounded edges, in metres.</param>
/// <param name="Density">Kilograms per cubic metre. Toys are light, so that a bruiser can throw one of half its size.</param>
public sealed record Stuff(string Name, Colour Dye, float Bevel, float Density, Clatter Clatter)
{
    /// <summary>Mottled and dull, with blanket stitches along its edges.</summary>
    public static Stuff Felt => new("Felt", Dyes.Moss, 0.09f, 25, Clatter.Cloth);

    /// <summary>Tufted fur with pinched seams.</summary>
    public static Stuff Plush => new("Plush", Dyes.Honey, 0.22f, 18, Clatter.Cloth);

    /// <summary>Coarsely woven, with a hem.</summary>
    public static Stuff Canvas => new("Canvas", Dyes.Cream, 0.07f, 30, Clatter.Cloth);

    /// <summary>Cotton wool, for clouds, snow and foam.</summary>
    public static Stuff Cotton => new("Cotton", Dyes.White, 0.3f, 8, Clatter.Cloth);

    /// <summary>Grain along the piece and rings on its ends; a dye is paint that has worn off the edges.</summary>
    public static Stuff Wood => new("Wood", Dyes.Beech, 0.07f, 85, Clatter.Wood);

    /// <summary>Wood in boards side by side, for wide floors.</summary>
    public static Stuff Planks => new("Planks", Dyes.Beech, 0.07f, 85, Clatter.Wood);

    /// <summary>Lacquered, with rolled rims, rivets and bare scratches.</summary>
    public static Stuff Tin => new("Tin", Dyes.Teal, 0.06f, 110, Clatter.Tin);

    /// <summary>Bare and bright, for spoons, taps and bolts.</summary>
    public static Stuff Steel => new("Steel", Dyes.Silver, 0.04f, 220, Clatter.Tin);

    /// <summary>A thin piece is a sheet with flutes on its cut edges, a thick one a taped box. Prints are in crayon.</summary>
    public static Stuff Cardboard => new("Cardboard", Dyes.Kraft, 0.03f, 30, Clatter.Cardboard);

    /// <summary>Softly glossy, with a mould seam.</summary>
    public static Stuff Plastic => new("Plastic", Dyes.Coral, 0.08f, 55, Clatter.Plastic);

    /// <summary>Dull and pimpled.</summary>
    public static Stuff Rubber => new("Rubber", Dyes.Brick, 0.13f, 70, Clatter.Rubber);

    /// <summary>Twisted plies on a rod or tube, a wound ball on a sphere, knitted rows on all else.</summary>
    public static Stuff Yarn => new("Yarn", Dyes.Rose, 0.14f, 25, Clatter.Cloth);

    /// <summary>Knitted rows on any shape.</summary>
    public static Stuff Knit => new("Knit", Dyes.Lilac, 0.16f, 25, Clatter.Cloth);

    /// <summary>Folded and smoothed out again; light comes through from behind.</summary>
    public static Stuff Paper => new("Paper", Dyes.White, 0.01f, 12, Clatter.Cardboard);

    /// <summary>Glazed squares of about 0.8 m in pale grout.</summary>
    public static Stuff Tile => new("Tile", Dyes.Mint, 0.05f, 160, Clatter.Glass);

    /// <summary>Glaze in one piece, for mugs and baths.</summary>
    public static Stuff China => new("China", Dyes.White, 0.12f, 120, Clatter.Glass);

    /// <summary>Lumpy, and full of thumbprints.</summary>
    public static Stuff Dough => new("Dough", Dyes.Pink, 0.24f, 90, Clatter.Rubber);

    /// <summary>Grainy and patted.</summary>
    public static Stuff Sand => new("Sand", Dyes.Sand, 0.2f, 150, Clatter.Cloth);

    /// <summary>Transparent; the alpha of the dye is its opacity.</summary>
    public static Stuff Glass => new("Glass", Dyes.Sky.WithAlpha(0.25f), 0.06f, 120, Clatter.Glass);

    /// <summary>Frosted at its edges, with cracks inside.</summary>
    public static Stuff Ice => new("Ice", Dyes.Frost, 0.16f, 90, Clatter.Ice);

    public Print? Print { get; init; }

    /// <summary>The light that it gives off in its own colour. It lights nothing else.</summary>
    public float Glow { get; init; }

    /// <summary>The distance in metres between the studs on its top; 0 for none.</summary>
    public float Studs { get; init; }

    /// <summary>The scale of its pattern; prints keep their own size.</summary>
    public float Scale { get; init; } = 1;

    /// <summary>
    /// The material to draw it with. Stuffs that differ only in dye, studs or physics share one, so that their pieces can be merged.
    /// </summary>
    public Material Material => SharedAssets.GetOrAdd($"Stuff/{Name} {Scale} {Glow} {Print?.Key}", MakeMaterial);

    public Stuff Dyed(Colour dye) => this with { Dye = dye.WithAlpha(dye.A < 1 ? dye.A : Dye.A) };

    public Stuff Printed(Print print) => this with { Print = print };

    /// <summary>Marks it with the stripes of whatever can kill.</summary>
    public Stuff Dangerous(Faces on = Faces.All) => Dyed(Dyes.Cream).Printed(Print.Danger.On(on));

    /// <summary>Makes it glow. At 1 it is as bright by night as by day; from about 2 on it has a halo.</summary>
    public Stuff Glowing(float strength = 2.5f) => this with { Glow = strength };

    /// <summary>Adds low studs on top. Nothing collides with them.</summary>
    public Stuff Studded(float pitch = 0.8f) => this with { Studs = pitch };

    public Stuff Scaled(float scale) => this with { Scale = scale };

    /// <summary>
    /// Returns a copy of a mesh with the dye as its vertex colours, and with coordinates of its own that last through merging and cutting.
    /// </summary>
    /// <param name="shape">The mesh at its true size and in its own frame. Colours that it already has are kept.</param>
    /// <param name="seed">Lets equal pieces show different parts of the pattern.</param>
    public Mesh Dress(Mesh shape, int seed = 0)
    {
        var dice = new Dice(seed);
        // The offset across the piece moves the heart of the tree. That stays near enough for the rings to be round.
        var heart = dice.InCircle() * Math.Min(Math.Min(shape.Bounds.Extents.X, shape.Bounds.Extents.Z), 1) * 0.7f;
        var look = OwnCoordinates.Give(shape, new Vector3(dice.Range(0f, 60f), heart.X, heart.Y));
        if (look.Colours.Length == 0) look.Paint(Dye);
        return Studs > 0 ? WithStuds(look) : look;
    }

    Mesh WithStuds(Mesh look)
    {
        var (radius, height) = (Studs * 0.3f, Studs * 0.11f);
        var stud = MeshKit.Lathe([new(radius, 0), new(radius, height * 0.7f), new(radius * 0.9f, height), new(0, height)], 14).Paint(Dye);
        var box = look.Bounds;
        int columns = Math.Max((int)(box.Extents.X * 2 / Studs + 0.1f), 1), rows = Math.Max((int)(box.Extents.Z * 2 / Studs + 0.1f), 1);
        List<MeshPart> parts = [new(look)];
        for (var i = 0; i < columns * rows; i++)
        {
            var (x, z) = (i % columns - (columns - 1) / 2f, i / columns - (rows - 1) / 2f);
            parts.Add(new(stud, box.Centre + new Vector3(x * Studs, box.Extents.Y, z * Studs)));
        }
        return MeshKit.Merge(look.Name, [.. parts]);
    }

    Material MakeMaterial()
    {
        var material = Material.Make("KerfuffleZoo/Stuff/" + Name)!;
        material.Name = Name;
        material.SetFloat("_Scale", Scale);
        material.SetFloat("_Glow", Glow);
        material.SetTexture("_Fibres", Fibres.Texture);
        Print?.PutOn(material);
        return material;
    }
}
