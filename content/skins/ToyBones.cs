using KZ.Visual;
using static KZ.Content.Clay;
using static KZ.Content.CubBone;

namespace KZ.Content;

/// <summary>The meshes of a friendly toy skeleton in the cub's size: fat bones with knobs, a round smiling skull, three ribs.</summary>
static class ToyBones
{
    /// <summary>The distance from the knee to the weight that stands for the foot.</summary>
    const float ShinLength = 0.16f;

    const float ThighLength = CubSkeleton.HipHeight - CubSkeleton.KneeHeight;

    /// <summary>A model with all fifteen bones. A long bone hangs down from its origin.</summary>
    public static GameObject Model()
    {
        var model = new GameObject("KZEsqueleto");
        Add("Craneo", Skull());
        Add("Cuello", Spine(0.1f, 2));
        Add("Pecho", Ribs());
        Add("Columna", Spine(0.3f, 5));
        Add("Pelvis", Pelvis());
        foreach (var (side, suffix) in new[] { (-1, "_Izq"), (1, "_Der") })
        {
            Add("Humero" + suffix, Long(CubSkeleton.UpperArm, 0.044f));
            Add("Antebrazo" + suffix, Long(CubSkeleton.Reach - CubSkeleton.UpperArm, 0.04f));
            Add("Mano" + suffix, Hand(side));
            Add("Voriz" + suffix, Long(ThighLength, 0.046f));
            Add("Tibia" + suffix, Shin());
        }
        return model;

        void Add(string name, Mesh mesh) => new GameObject(name, model.Transform).Add<MeshRenderer>().Mesh = mesh;
    }

    /// <summary>
    /// The adjustments that fit the skeleton to the cub, whose chest lies half inside its head, and whose hips are far wider than their
    /// joints.
    /// </summary>
    public static KZEsqueletoAjustes Fit() => new()
    {
        probarEnElJuego = true,
        piezas =
        [
            new() { pieza = "Craneo", tamano = 1.05f, desplazamientoCm = new(0, 0, 1) },
            new() { pieza = "Pecho", tamano = 1.15f, desplazamientoCm = new(0, -20, 0) },
            new() { pieza = "Columna", grosor = 1 },
            new() { pieza = "Pelvis", tamano = 1.4f, desplazamientoCm = new(0, -1.5f, 0) },
            new() { pieza = "Antebrazo", tamano = 0.75f },
            new() { pieza = "Tibia", grosor = 1 },
        ],
    };

    /// <summary>The bones that are seen inside a slime skin, for each part of the rig and in its space.</summary>
    public static IEnumerable<(string Part, Func<Mesh> Bone)> InSlime()
    {
        yield return Of(Head, static () => Placed(Skull(painted: true), 0.72f, new(0, 0.01f, 0.02f)));
        yield return Of(Chest, static () => Placed(Ribs(), 0.85f, new(0, -0.14f, 0)));
        yield return Of(Waist, static () => Placed(Spine(0.36f, 6), 1, new(0, 0.2f, 0)));
        yield return Of(Hips, static () => Placed(Pelvis(), 0.85f, new(0, -0.15f, 0)));
        yield return ("actor_crotch_collider", static () => Placed(Ball(default, 0.04f), 1, new(0, -0.07f, -0.08f)));
        // A bone that the slime has swallowed.
        yield return ("actor_stomach_collider", static () => Placed(Long(0.1f, 0.018f), 1, new(0.08f, -0.04f, 0.08f)));
        foreach (var side in new[] { -1, 1 })
        {
            yield return Of(LeftArm.On(side), static () => Placed(Long(0.2f, 0.034f), 1, new(0, 0.1f, 0)));
            yield return Of(LeftForarm.On(side), static () => Placed(Long(0.15f, 0.032f), 1, new(0, 0.085f, 0)));
            yield return Of(LeftHand.On(side), () => Placed(Hand(side), 0.7f, new(0, 0.075f, 0)));
            yield return Of(LeftThigh.On(side), static () => Placed(Long(ThighLength, 0.04f), 1, new(0, 0.1f, 0)));
            yield return Of(LeftLeg.On(side), static () => Placed(Shin(), 0.8f, new(0, 0.1f, 0)));
        }

        static (string, Func<Mesh>) Of(CubBone part, Func<Mesh> bone) => (CubSkeleton.Of(part).Name, bone);
        static Mesh Placed(Mesh mesh, float size, Vector3 at) => mesh.Move(Matrix4x4.CreateScale(size) with { Translation = at });
    }

    /// <param name="painted">Whether the face is dark by its vertices' colour, instead of a material of its own.</param>
    static Mesh Skull(bool painted = false)
    {
        List<MeshPart> parts = [new(Wrap(Dome, new(0, -0.04f, 0), new(0, -0.0402f, 0.001f), new(36, 10, 0, 14)))];
        for (var side = -1; side <= 1; side += 2)
        {
            Dark(Patch(new(side * 0.17f, -0.005f), new(0.098f, 0.108f)));
            parts.Add(new(Ball(OnFace(new(side * 0.16f - 0.02f, 0.03f), 0.004f), 0.024f)));
            Dark(Patch(new(side * 0.016f, -0.11f), new(0.022f, 0.028f)));
        }
        Dark(MeshKit.Tube([.. Enumerable.Range(-6, 13).Select(static i => OnFace(Smile(i / 6f), 0))], 0.011f, 6));
        for (var tooth = -1.5f; tooth <= 1.5f; tooth++)
            Dark(Stitch(Smile(tooth * 0.44f)));
        return MeshKit.Merge("Skull", [.. parts]);

        void Dark(Mesh mesh) => parts.Add(painted ? new(mesh, Colour: new Colour(0.3f, 0.3f, 0.3f)) : new(mesh) { Slot = 1 });
        static Mesh Stitch(Vector2 at) =>
            MeshKit.Tube([OnFace(at with { Y = at.Y + 0.024f }, 0), OnFace(at, 0), OnFace(at with { Y = at.Y - 0.024f }, 0)], 0.009f, 6);
        static Vector2 Smile(float across) => new(across * 0.15f, -0.205f + across * across * 0.045f);
    }

    static float Dome(Vector3 p) => Melt(
        Egg(p - new Vector3(0, 0.035f, 0), new(0.385f, 0.28f, 0.325f)),
        Egg(p - new Vector3(0, -0.16f, 0.09f), new(0.235f, 0.135f, 0.225f)), 0.08f);

    static Vector3 OnFace(Vector2 at, float lift)
    {
        var point = Exit(Dome, new Vector3(at, 0.08f), Vector3.UnitZ);
        return point + Normal(Dome, point) * lift;
    }

    /// <summary>An oval that lies on the skull's face, with its rim sunk in.</summary>
    static Mesh Patch(Vector2 middle, Vector2 radii)
    {
        const int sides = 20, rings = 4;
        var builder = new MeshBuilder();
        for (var ring = 0; ring <= rings + 1; ring++)
        {
            for (var i = 0; i <= sides; i++)
            {
                var (sine, cosine) = MathF.SinCos(MathF.Tau * (i % sides) / sides);
                var at = OnFace(middle + new Vector2(cosine, sine) * radii * Math.Min(ring, rings) / rings, ring > rings ? -0.01f : 0.004f);
                builder.Vertex(at, Normal(Dome, at));
            }
            if (ring > 0) builder.Strip((ring - 1) * (sides + 1), ring * (sides + 1), sides);
        }
        return builder.Build("Patch");
    }

    /// <summary>The rib cage: three hoops and a breastbone, under a bar from shoulder to shoulder.</summary>
    static Mesh Ribs()
    {
        List<Mesh> parts =
            [Rod(new(0, 0.1f, 0.175f), new(0, -0.06f, 0.2f), 0.04f), Rod(new(-0.22f, 0.115f, 0), new(0.22f, 0.115f, 0), 0.036f)];
        foreach (var (height, width) in new[] { (0.1f, 0.19f), (0.005f, 0.235f), (-0.09f, 0.215f) })
        {
            var hoop = Outline.Circle(1, 20)
                .Select(way => new Vector3(way.X * width, height - way.X * way.X * 0.025f, way.Y * width * 0.85f));
            parts.Add(MeshKit.Tube([.. hoop], 0.03f, 8, closed: true));
        }
        return Join("Ribs", parts);
    }

    static Mesh Pelvis() => Join("Pelvis",
    [
        Lump(new(-0.115f, 0.02f, 0), new(0.1f, 0.075f, 0.105f)), Lump(new(0.115f, 0.02f, 0), new(0.1f, 0.075f, 0.105f)),
        Lump(new(0, -0.025f, 0), new(0.12f, 0.06f, 0.09f)),
    ]);

    static Mesh Spine(float length, int beads) => Hanging(length, Join("Spine",
        Enumerable.Range(0, beads).Select(i => Lump(new(0, -length * (i + 0.5f) / beads, 0), new(0.06f, length / beads * 0.65f, 0.06f)))));

    /// <summary>A long bone like a dog's, with two knobs at each end.</summary>
    static Mesh Long(float length, float knob) => Hanging(length, Join("Bone",
    [
        Rod(new(0, -knob, 0), new(0, knob - length, 0), knob * 0.8f), .. Knobs(-knob * 0.55f, knob), .. Knobs(knob * 0.55f - length, knob),
    ]));

    static Mesh Shin() => Hanging(ShinLength, Join("Shin",
    [
        Rod(new(0, -0.04f, 0), new(0, -ShinLength, 0), 0.038f), .. Knobs(-0.03f, 0.044f),
        Lump(new(0, -ShinLength, 0.03f), new(0.085f, 0.05f, 0.11f)),
        .. new[] { -1, 0, 1 }.Select(static toe => Ball(new(toe * 0.056f, -ShinLength - 0.012f, 0.14f - toe * toe * 0.022f), 0.038f)),
    ]));

    /// <summary>Three fat fingers and a thumb, curled towards the body.</summary>
    static Mesh Hand(int side)
    {
        List<Mesh> parts =
            [Lump(new(0, -0.085f, 0), new(0.062f, 0.078f, 0.092f)), Rod(new(0, -0.06f, 0.06f), new(-side * 0.04f, -0.085f, 0.125f), 0.035f)];
        for (var finger = -1; finger <= 1; finger++)
        {
            var knuckle = new Vector3(side * 0.012f, -0.165f, finger * 0.062f);
            var tip = knuckle + new Vector3(-side * 0.05f, -0.035f, finger * 0.006f);
            parts.AddRange(Ball(knuckle, 0.04f), Rod(knuckle, tip, 0.033f));
        }
        return Hanging(0.24f, Join("Hand", parts));
    }

    /// <summary>
    /// Centres a bone's bounds on its length. The skeleton reads length and axis from them, which knobs and toes must not shift.
    /// </summary>
    static Mesh Hanging(float length, Mesh bone)
    {
        var middle = new Vector3(0, -length / 2, 0);
        bone.Bounds = new Bounds(middle, Vector3.Max(middle - bone.Bounds.Min, bone.Bounds.Max - middle));
        return bone;
    }

    static Mesh[] Knobs(float height, float radius) =>
        [Ball(new(-radius * 0.55f, height, 0), radius), Ball(new(radius * 0.55f, height, 0), radius)];
    static Mesh Ball(Vector3 at, float radius) => Lump(at, new Vector3(radius));
    static Mesh Lump(Vector3 at, Vector3 radii) => MeshKit.Merge("Lump", new MeshPart(MeshKit.Sphere(1, 12), at) { Scale = radii });
    static Mesh Rod(Vector3 from, Vector3 to, float radius) => MeshKit.Tube([from, to], radius, 10);
    static Mesh Join(string name, IEnumerable<Mesh> parts) => MeshKit.Merge(name, [.. parts.Select(static part => new MeshPart(part))]);
}
