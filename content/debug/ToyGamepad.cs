/*
 * Builds a giant gamepad out of physical parts on one kinematic shell. Round, Oblong and Rim each
 * shape a button and pass it to Key, which puts it on a spring; Stick makes a ball that tilts on a
 * joint. Two small bodies are then fixed to the left stick. The ControllerDemo on the shell
 * supplies the glow colour.
 */
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>
/// A gamepad in the shape of a bear's face, 3 m wide and low enough to step onto. The eyes are its sticks, the ears its triggers.
/// </summary>
static class ToyGamepad
{
    const float Radius = 1.5f, Top = 0.3f, Travel = 0.035f;

    static readonly JointDrive KeySpring = new(1500, 60);

    public static void Build(Stage stage, Vector3 foot)
    {
        var pad = stage.Group("Toy gamepad", foot);
        pad.Cylinder("Shell", default, Radius, Top, Stuff.Plastic.Dyed(Honey));
        pad.Cylinder("Muzzle", new(0, 0, -0.55f), 0.5f, Top + 0.02f, Stuff.Plastic.Dyed(Cream)).Scenery();
        // The shell becomes a kinematic body before the keys and sticks are made, since those are
        // jointed to it.
        pad.Kinematic(synced: false).Add<ControllerDemo>().glowColor = new Colour(1, 0.85f, 0.45f);

        // The four round keys form a diamond, 0.26 from its middle at (0.98, -0.19). The cross on
        // the left does the same at 0.22 round (-0.98, -0.19).
        Round("Cross", 0.98f, -0.45f, 0.13f, Sage);
        Round("Circle", 1.24f, -0.19f, 0.13f, Coral);
        Round("Square", 0.72f, -0.19f, 0.13f, Sky);
        Round("Triangle", 0.98f, 0.07f, 0.13f, Lilac);
        Oblong("Up", -0.98f, 0.03f, 0.2f, 0.22f, Teal);
        Oblong("Down", -0.98f, -0.41f, 0.2f, 0.22f, Teal);
        Oblong("Left", -1.2f, -0.19f, 0.22f, 0.2f, Teal);
        Oblong("Right", -0.76f, -0.19f, 0.22f, 0.2f, Teal);
        Oblong("Share", -0.5f, 0.98f, 0.36f, 0.1f, Cocoa);
        Oblong("Options", 0.5f, 0.98f, 0.36f, 0.1f, Cocoa);
        Round("PS", 0, -0.33f, 0.17f, Walnut);
        Oblong("Touch Pad", 0, -0.76f, 0.44f, 0.2f, Rose);
        Rim("L1", -42, 0.5f);
        Rim("L2", -8, 0.16f);
        Rim("R1", 42, 0.5f);
        Rim("R2", 8, 0.16f);
        // The left stick is kept because Weight hangs its bodies on it, so it has to be made
        // before those calls.
        var left = Stick("Left Stick", -0.5f);
        Stick("Right Stick", 0.5f);
        Weight("Left Stick Tip", 0.2f);
        Weight("Left Stick Base", -0.1f);

        // The key starts 0.12 below the top of the shell and is 0.22 high, so it stands out by
        // 0.1. A travel of 0.035 leaves it proud even when fully pressed.
        void Round(string name, float x, float z, float radius, Colour dye) =>
            Key(pad.Cylinder(name, new(x, Top - 0.12f, z), radius, 0.22f, Stuff.Plastic.Dyed(dye)));

        void Oblong(string name, float x, float z, float width, float length, Colour dye) =>
            Key(pad.Block(name, new Vector3(x, Top - 0.12f, z), new Vector3(width, 0.22f, length), Stuff.Plastic.Dyed(dye)));

        // Buttons on the rim are pressed along their own y, which points into the shell.
        void Rim(string name, float degrees, float size)
        {
            // Goes out along z past the shell's edge and is then turned about the middle. A size
            // of 0.5 sits 1.65 from the middle, so part of the ear stays inside the shell;
            // negative degrees lead to the left.
            var at = Vector3.Transform(new Vector3(0, Top / 2, Radius + size * 0.3f), Maths.FromEuler(0, degrees, 0));
            Key(pad.Egg(name, at, new(size, size, 0.13f), Stuff.Plastic.Dyed(Cocoa)).Turned(-90, degrees, 0));
        }

        // Lets a button slide along its own y by at most Travel against KeySpring. Each shape has
        // to be turned before it gets here, as Rim does.
        void Key(Piece key) => key.Sliding(Vector3.UnitY, Travel, KeySpring, mass: 1, to: pad).Renderer();

        Piece Stick(string name, float x)
        {
            var stick = pad.Ball(name, new(x, Top, 0.42f), 0.24f, Stuff.Plastic.Dyed(White));
            stick.Rod("Stem", default, new(0, 0.32f, 0), 0.045f, Stuff.Plastic.Dyed(Navy));
            stick.Egg("Knob", new(0, 0.35f, 0), new(0.15f, 0.08f, 0.15f), Stuff.Plastic.Dyed(Navy));
            // The joint's anchor is the ball's own centre, level with the shell's top, so the
            // stick tilts in place and the spring rights it.
            stick.BallJointed(default, new JointDrive(30, 3), mass: 2, to: pad).Renderer();
            return stick;
        }

        // Adds a body of mass 1, without gravity, at the given height on the left stick. The fixed
        // joint makes it follow the stick's tilt.
        void Weight(string name, float height)
        {
            var weight = left.Group(name, new(0, height, 0));
            weight.Add<Body>(static body => (body.Mass, body.UsesGravity) = (1, false));
            weight.Add<FixedJoint>().Connected = left.Body;
        }
    }
}
