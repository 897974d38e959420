using Voriz;
using static KZ.Content.CubBone;

namespace KZ.Art;

/// <summary>A bruiser that is posed as one sketches it: first the body, then the limbs by where they point in the picture.</summary>
/// <remarks>A cub that faces <see cref="ToRight"/> shows the viewer its right side, and the other way round.</remarks>
sealed class Cub
{
    public const int Left = -1, Right = 1;

    /// <summary>Headings that still show the face.</summary>
    public const float ToRight = 132, ToViewer = 180;

    public static Colour Yellow => new(1, 0.78f, 0.12f);
    public static Colour Blue => new(0.2f, 0.56f, 1);
    public static Colour Red => new(0.95f, 0.22f, 0.2f);
    public static Colour Green => new(0.14f, 0.76f, 0.44f);

    readonly FigureDoll doll = new("Cub");
    readonly Transform[] bones;

    /// <param name="x">With y and z: where its hips are; standing, they are 0.56 m up.</param>
    /// <param name="roll">Turns it in the picture, counterclockwise.</param>
    /// <param name="bow">Tips it forward.</param>
    public Cub(Colour colour, float x, float y, float heading, float roll = 0, float bow = 0, float z = 0)
    {
        ToyFigure.Dress(doll.Root);
        bones = CubSkeleton.Find(doll.Paint(colour).Root.Transform);
        var turn = Maths.AxisAngle(Vector3.UnitZ, roll) * Maths.FromEuler(bow, heading, 0);
        doll.Root.Transform.SetPose(new Vector3(x, y, z) - Vector3.Transform(CubSkeleton.Of(Hips).Centre, turn), turn);
    }

    /// <summary>Where a bone is now.</summary>
    public Vector3 this[CubBone bone] => bones[(int)bone].Position;

    public Cub Fierce() => Look(FaceShape.Angry, FaceShape.MouthAngry);
    public Cub Cheeky() => Look(FaceShape.Angry, FaceShape.MouthHappy);
    public Cub Glad() => Look(FaceShape.Happy, FaceShape.MouthHappy);
    public Cub Startled() => Look(FaceShape.Surprised, FaceShape.MouthSurprised);
    public Cub Hurt() => Look(FaceShape.EyesClosed, FaceShape.MouthSurprised);
    public Cub Out() => Look(FaceShape.EyesClosed, FaceShape.KnockedOut, FaceShape.MouthSurprised);

    public Cub Look(params ReadOnlySpan<FaceShape> shapes)
    {
        doll.Look(shapes);
        return this;
    }

    /// <summary>Degrees: down, to its own right, and sideways.</summary>
    public Cub Nod(float down, float turn = 0, float tilt = 0)
    {
        doll.Bend(("head", new(down, turn, tilt)));
        return this;
    }

    /// <summary>Points the upper arm, and the forearm if it is bent. A drawn arm may be longer than a real one.</summary>
    public Cub Arm(int side, Vector3 upper, Vector3? lower = null, float stretch = 1.15f)
    {
        Joint(LeftForarm.On(side)).LocalPosition *= stretch;
        Joint(LeftHand.On(side)).LocalPosition *= stretch;
        return Point(LeftArm.On(side), upper).Point(LeftForarm.On(side), lower ?? upper);
    }

    /// <summary>Puts a mitten on a point, with a straight arm as long as it takes.</summary>
    public Cub Reach(int side, Vector3 point)
    {
        var way = point - Joint(LeftArm.On(side)).Position;
        return Arm(side, way, stretch: way.Length() / CubSkeleton.Reach);
    }

    public Cub Leg(int side, Vector3 upper, Vector3? lower = null, float stretch = 1.1f)
    {
        Joint(LeftLeg.On(side)).LocalPosition *= stretch;
        return Point(LeftThigh.On(side), upper).Point(LeftLeg.On(side), lower ?? upper);
    }

    /// <summary>All four limbs away from the body, as in flight.</summary>
    public Cub Sprawl()
    {
        var root = doll.Root.Transform;
        return Arm(Left, root.DirectionToWorld(new(-1, 0.25f, 0.3f)), root.DirectionToWorld(new(-1, 0.9f, 0.3f)))
            .Arm(Right, root.DirectionToWorld(new(1, 0.1f, 0.4f)), root.DirectionToWorld(new(1, 0.6f, 0.5f)))
            .Leg(Left, root.DirectionToWorld(new(-0.6f, -0.8f, 0.7f)))
            .Leg(Right, root.DirectionToWorld(new(0.6f, -1, 0.3f)), root.DirectionToWorld(new(0.4f, -1, -0.2f)));
    }

    Transform Joint(CubBone bone) => bones[(int)bone].Parent!;

    Cub Point(CubBone bone, Vector3 direction)
    {
        var joint = Joint(bone);
        joint.Rotation = Maths.FromTo(-joint.Up, direction) * joint.Rotation;
        return this;
    }
}
