using Voriz;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>
/// Animates the head of the knitted octopus: its eyes follow its catch, or else the nearest bruiser. Each machine does so for itself.
/// </summary>
sealed class Octopus : Component
{
    const float Squint = 42;

    static Vector3 Place => new(0, 1.7f, 8.3f);

    TentacleShow[] arms = [];
    Transform[] pupils = [], brows = [], lids = [];
    Transform mouth = null!;
    Vector3 gaze;
    float greed;

    /// <summary>Builds the head and returns its solid part, off which everybody slides.</summary>
    public static Piece Build(Stage stage, TentacleController[] tentacles)
    {
        var wool = Stuff.Knit.Dyed(Tentacle.Wool).Scaled(1.3f);
        var head = stage.Egg("Octopus", Place, new(3, 3.1f, 2.4f), wool).Ungrabbable().Unseen();
        stage.VisualOnly(() =>
        {
            var face = stage.Group("Octopus's face", Place);
            var octopus = face.Add<Octopus>(made => made.arms = Array.ConvertAll(tentacles, static arm => arm.Get<TentacleShow>()!));
            face.Shape("Head", default, static () => MeshKit.Sphere(3, 40), wool).Scaled(1, 1.04f, 0.8f);
            octopus.AddFace(face, wool);
            Hat(face);
            stage.Mirror(side => IdleArm(side));
        });
        return head;
    }

    protected override void OnFrame()
    {
        var (sight, holds) = Sight();
        gaze = Vector3.Lerp(gaze, sight, Math.Min(Clock.Delta * 7, 1));
        greed = Maths.MoveTowards(greed, holds ? 1 : 0, Clock.Delta * 4);
        var blinks = Clock.Now % 4.7 < 0.14;
        for (var i = 0; i < pupils.Length; i++)
        {
            var look = Maths.LookRotation(gaze - pupils[i].Position, Vector3.UnitY);
            pupils[i].Rotation = Maths.TurnTowards(Maths.FromEuler(0, 180, 0), look, Squint);
            brows[i].LocalEulerAngles = new Vector3(0, 0, (i * 2 - 1) * Maths.Lerp(-8, 24, greed));
            lids[i].LocalEulerAngles = new Vector3(blinks ? -85 : Maths.Lerp(42, 14, greed), 0, 0);
        }
        mouth.LocalScale = new Vector3(1 + greed * 0.5f, 0.45f + greed * 0.9f, 1);
        Transform.LocalPosition = Place + Vector3.UnitY * (MathF.Sin((float)(Clock.Now % 5) / 5 * MathF.Tau) * 0.1f);
    }

    (Vector3 Point, bool Holds) Sight()
    {
        foreach (var arm in arms)
            if (arm != null && arm.Holds) return (arm.Tip, true);
        var nearest = new Vector3(0, 4, -18);
        foreach (var actor in Actor.CachedActors)
        {
            if (actor.initialized && actor.bodyHandeler.Hips.Position is var at
                && Vector3.Distance(at, Place) < Vector3.Distance(nearest, Place))
                nearest = at;
        }
        return (nearest, false);
    }

    void AddFace(Piece face, Stuff wool)
    {
        const float eye = 0.78f;
        Vector3 EyeAt(float side) => new(side * 1.1f, 0.45f, -1.95f);
        pupils = face.Mirror(side =>
        {
            face.Ball("Eye", EyeAt(side), eye, Stuff.China.Dyed(new(0.95f, 0.94f, 0.9f)));
            face.Egg("Cheek", new(side * 2, -0.6f, -1.7f), new(0.5f, 0.34f, 0.14f), Stuff.Felt.Dyed(Pink)).Turned(-12, side * -38, 0);
            var pupil = face.Group("Pupil", EyeAt(side));
            pupil.Egg("Bead", new(0, 0, eye - 0.1f), new(0.36f, 0.38f, 0.15f), Stuff.China.Dyed(Ink));
            pupil.Ball("Gleam", new(0.12f, 0.15f, eye), 0.08f, Stuff.China.Glowing(1));
            return pupil.Transform;
        });
        lids = face.Mirror(side =>
        {
            var lid = face.Group("Lid", EyeAt(side));
            lid.Lathe("Lid", default, wool.Scaled(0.7f), [new(0, 0), .. Enumerable.Range(0, 7)
                .Select(static i => new Vector2(i < 6 ? MathF.Cos(i * MathF.PI / 12) : 0, MathF.Sin(i * MathF.PI / 12)) * (eye + 0.1f))]);
            return lid.Transform;
        });
        brows = face.Mirror(side =>
        {
            var brow = face.Group("Brow", EyeAt(side) + new Vector3(0, 1.02f, -0.2f));
            brow.Tube("Yarn", 0.13f, Stuff.Yarn.Dyed(Plum), new(-0.6f, -0.05f, side * -0.1f), new(0, 0.1f, -0.05f),
                new(0.6f, -0.05f, side * 0.1f));
            return brow.Transform;
        });
        var lips = face.Group("Mouth", new(0, -0.85f, -2.3f), new(-14, 0, 0));
        lips.Egg("Inside", default, new(0.45f, 0.45f, 0.1f), Stuff.Felt.Dyed(Plum));
        lips.Shape("Lips", default, static () => MeshKit.Ring(0.46f, 0.11f, 20), Stuff.Yarn.Dyed(Pink)).Turned(90, 0, 0);
        mouth = lips.Transform;
    }

    static void Hat(Piece face)
    {
        var hat = face.Group("Bobble hat", new(0.75f, 2.6f, -0.1f), new(-8, 0, -17)).Merged();
        hat.Lathe("Crown", default, Stuff.Knit.Dyed(Cream).Printed(Print.Stripes(Teal, 0.3f, slant: 90)),
            new(1.35f, 0), new(1.25f, 0.6f), new(0.85f, 1.15f), new(0, 1.4f));
        hat.Shape("Cuff", new(0, 0.1f, 0), static () => MeshKit.Ring(1.35f, 0.26f, 24), Stuff.Yarn.Dyed(Teal));
        hat.Ball("Bobble", new(0, 1.65f, 0), 0.45f, Stuff.Yarn.Dyed(Butter));
    }

    /// <summary>Builds the seventh or the eighth arm, which only curl beside the head.</summary>
    static void IdleArm(float side)
    {
        const int count = 9;
        var arm = new GameObject("Idle arm");
        arm.Transform.SetPose(new(side * 3.2f, -1.2f, 9.4f), Maths.FromEuler(0, 180 - side * 55, 0));
        var bones = new Transform[count];
        for (var i = 0; i < count; i++)
            (bones[i] = new GameObject("Bone", i > 0 ? bones[i - 1] : arm.Transform).Transform).LocalPosition = new(0, i > 0 ? 0.8f : 0, 0);
        CritterSkin.Soft(arm, bones, 0.8f, Tentacle.Knitting(count));
        arm.Add<Curling>().Bones = bones;
    }

    sealed class Curling : Component
    {
        public Transform[] Bones { get; set; } = [];

        protected override void OnFrame()
        {
            var phase = (float)(Clock.Now % 6 / 6) * MathF.Tau + Transform.Position.X;
            for (var i = 0; i < Bones.Length; i++)
                Bones[i].LocalEulerAngles = new Vector3(i == 0 ? 50 : 6 - i * i * 0.9f + MathF.Sin(phase - i * 0.6f) * (3 + i), 0, 0);
        }
    }
}
