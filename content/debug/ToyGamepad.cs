using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>A gamepad 3 m wide with a bear's ears for triggers, low enough to step onto. Each of its parts is on a joint.</summary>
static class ToyGamepad
{
    const float Top = 0.3f, Travel = 0.035f;

    static readonly JointDrive KeySpring = new(1500, 60);

    public static void Build(Stage stage, Vector3 foot)
    {
        var pad = stage.Group("Toy gamepad", foot);
        var shell = Stuff.Plastic.Dyed(Cream);
        pad.Block("Shell", 0.9f, (0, Top), (-0.6f, 0.62f), shell);
        pad.Mirror(side => pad.Cylinder("Cheek", new(side * 0.85f, 0, -0.05f), 0.68f, Top - 0.004f, shell));
        pad.Held(synced: false).Add<ControllerDemo>().glowColor = new Colour(1, 0.85f, 0.45f);

        Round("Cross", 0.95f, -0.3f, 0.14f, Sage);
        Round("Circle", 1.25f, 0, 0.14f, Apricot);
        Round("Square", 0.65f, 0, 0.14f, Lilac);
        Round("Triangle", 0.95f, 0.3f, 0.14f, Teal);
        Oblong("Up", -0.95f, 0.24f, 0.22f, 0.24f, Navy);
        Oblong("Down", -0.95f, -0.24f, 0.22f, 0.24f, Navy);
        Oblong("Left", -1.19f, 0, 0.24f, 0.22f, Navy);
        Oblong("Right", -0.71f, 0, 0.24f, 0.22f, Navy);
        Round("Share", -0.45f, 0.42f, 0.07f, Slate);
        Round("Options", 0.45f, 0.42f, 0.07f, Slate);
        Round("PS", 0, 0.02f, 0.09f, Coral);
        Oblong("Touch Pad", 0, 0.38f, 0.6f, 0.3f, Sky);
        Ear("L1", -1, 0.24f);
        Ear("L2", -0.5f, 0.15f);
        Ear("R1", 1, 0.24f);
        Ear("R2", 0.5f, 0.15f);
        var left = Stick("Left Stick", -0.33f);
        Stick("Right Stick", 0.33f);
        Weight("Left Stick Tip", 0.2f);
        Weight("Left Stick Base", -0.1f);

        void Round(string name, float x, float z, float radius, Colour dye) =>
            Key(pad.Cylinder(name, new(x, Top - 0.06f, z), radius, 0.14f, Stuff.Plastic.Dyed(dye)));

        void Oblong(string name, float x, float z, float width, float length, Colour dye) =>
            Key(pad.Block(name, new Vector3(x, Top - 0.06f, z), new Vector3(width, 0.14f, length), Stuff.Plastic.Dyed(dye)));

        // It is pressed along its own up, which points into the shell.
        void Ear(string name, float x, float radius) => Key(pad.Egg(name, new(x, Top / 2 + 0.02f, 0.66f), new(radius, radius, 0.12f),
            Stuff.Plastic.Dyed(Honey)).Turned(-90, 0, 0));

        void Key(Piece key) => key.Sliding(Vector3.UnitY, Travel, KeySpring, mass: 1, to: pad).Renderer();

        Piece Stick(string name, float x)
        {
            var stick = pad.Ball(name, new(x, Top, -0.33f), 0.16f, Stuff.Rubber.Dyed(Coral));
            stick.Rod("Stem", default, new(0, 0.32f, 0), 0.045f, Stuff.Rubber.Dyed(Coral));
            stick.Egg("Knob", new(0, 0.35f, 0), new(0.15f, 0.08f, 0.15f), Stuff.Rubber.Dyed(Coral));
            stick.Sprung(default, new JointDrive(30, 3), mass: 2, to: pad).Renderer();
            return stick;
        }

        void Weight(string name, float height)
        {
            var weight = left.Group(name, new(0, height, 0));
            weight.Add<Body>(static body => (body.Mass, body.UsesGravity) = (1, false));
            weight.Add<FixedJoint>().Connected = left.Body;
        }
    }
}
