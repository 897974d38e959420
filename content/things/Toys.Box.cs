using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The toys that are built with the stage kit. A stage makes toys of its own in the same way.</summary>
public static partial class Toys
{
    /// <summary>The toys that weigh between 3 and 25 kg and fit on any floor.</summary>
    public static Func<GameObject>[] Box =>
        [Crate, static () => Ball(), Skittle, Cushion, Crayon, Spoon, CottonReel, SmallDie, Domino, Eraser, StuddedBrick, ClothesPeg,
        SpinningTop];

    /// <summary>Stacks two toys side by side and one on top, to be knocked over and thrown.</summary>
    /// <param name="apart">The distance between the middles: a little more than the toy's width.</param>
    public static GameObject[] Pyramid(Stage stage, Func<GameObject> make, Vector3 at, float apart) =>
    [
        stage.Toy(make, at + new Vector3(-apart / 2, 0, 0)), stage.Toy(make, at + new Vector3(apart / 2, 0, 0)),
        stage.Toy(make, at + new Vector3(0, apart, 0)),
    ];

    public static GameObject Spoon() => Piece.Make("Spoon", static spoon =>
    {
        spoon.Egg("Bowl", new(0.55f, 0, 0), new(0.34f, 0.08f, 0.24f), Stuff.Steel);
        spoon.Rod("Neck", new(0.25f, 0, 0), new(-0.3f, 0.02f, 0), 0.05f, Stuff.Steel);
        spoon.Rod("Handle", new(-0.25f, 0.02f, 0), new(-0.8f, 0.02f, 0), 0.09f, Stuff.Plastic.Dyed(Teal));
        spoon.Toy(10);
    });

    public static GameObject CottonReel() => Piece.Make("Cotton reel", static reel =>
    {
        reel.Cylinder("Reel", new(0, -0.3f, 0), 0.29f, 0.6f, Stuff.Wood).Unseen();
        reel.Cylinder("Thread", new(0, -0.22f, 0), 0.255f, 0.44f, Stuff.Plastic.Dyed(Rose)
            .Printed(Print.Stripes(Cherry, 0.025f, slant: 88))).Scenery();
        reel.Mirror(end => reel.Cylinder("Rim", new(0, end * 0.255f - 0.045f, 0), 0.29f, 0.09f, Stuff.Wood).Scenery());
        reel.Cylinder("Hole", new(0, -0.304f, 0), 0.07f, 0.608f, Stuff.Wood.Dyed(Walnut)).Scenery();
        reel.Toy(12);
    });

    public static GameObject SmallDie() => Piece.Make("Small die", static die =>
    {
        die.Block("Cube", x: 0.26f, y: 0.26f, z: 0.26f, Stuff.Plastic).Unseen();
        die.Shape("Pips", default, static () => MeshKit.Merge("Die", new MeshPart(ToyProps.Die()) { Scale = new(0.52f) }), Stuff.China)
            .Scenery();
        die.Toy(14);
    });

    public static GameObject Domino() => Piece.Make("Domino", static domino =>
    {
        var dots = Print.Picture("Domino", static face =>
        {
            face.Line([new(0, -0.75f), new(0, 0.75f)], 0.04f, Cream);
            foreach (var pip in (Vector2[])[new(-0.74f, -0.5f), new(-0.5f, 0), new(-0.26f, 0.5f), new(0.28f, 0.46f), new(0.72f, -0.46f)])
                face.Oval(pip, new(0.09f, 0.18f), Cream);
        });
        domino.Block("Stone", x: 0.5f, y: 0.09f, z: 0.25f, Stuff.Plastic.Dyed(Navy).Printed(dots.Stretched().On(Faces.Top | Faces.Bottom)));
        domino.Toy(11);
    });

    public static GameObject Eraser() => Piece.Make("Eraser", static eraser =>
    {
        eraser.Block("Rubber", x: 0.42f, y: 0.13f, z: 0.22f, Stuff.Rubber.Dyed(Pink));
        eraser.Block("Sleeve", x: (-0.43f, 0.1f), y: 0.137f, z: 0.227f, Stuff.Paper.Printed(Print.Stripes(Slate, 0.09f))).Scenery();
        eraser.Toy(7).Body.Bounciness = 0.45f;
    });

    public static GameObject StuddedBrick() => Piece.Make("Studded brick", static brick =>
    {
        brick.Block("Brick", x: 0.44f, y: 0.15f, z: 0.22f, Stuff.Plastic.Dyed(Butter).Scaled(0.4f).Studded(0.22f));
        brick.Toy(9);
    });

    public static GameObject ClothesPeg() => Piece.Make("Clothes peg", static peg =>
    {
        peg.Mirror(side => peg.Block("Leg", new Vector3(0, -0.09f, side * 0.09f), new Vector3(1.2f, 0.18f, 0.1f), Stuff.Wood)
            .Turned(0, side * 4, 0));
        peg.Cylinder("Spring", new(0.1f, -0.1f, 0), 0.085f, 0.2f, Stuff.Steel).Scenery();
        peg.Toy(5);
    });

    public static GameObject SpinningTop() => Piece.Make("Spinning top", static top =>
    {
        var tin = Stuff.Tin.Dyed(Coral).Printed(Print.Stripes(Cream, 0.07f, slant: 90));
        top.Lathe("Body", new(0, -0.25f, 0), tin, new(0, 0), new(0.08f, 0.08f), new(0.36f, 0.24f), new(0.36f, 0.3f), new(0.2f, 0.43f),
            new(0, 0.46f));
        top.Rod("Stem", new(0, 0.2f, 0), new(0, 0.42f, 0), 0.05f, Stuff.Wood);
        top.Toy(10);
    });
}
