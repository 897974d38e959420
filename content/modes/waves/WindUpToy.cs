using Audio;
using KZ.Content.Sounds;
using Voriz;

namespace KZ.Content;

/// <summary>
/// Makes an enemy look like clockwork: it enters with a puff and a boing, and the key in its back stops while it is knocked out.
/// </summary>
sealed class WindUpToy : Component
{
    /// <param name="Turns">The speed of the key, in degrees a second.</param>
    /// <param name="Brows">The thickness of the eyebrows; 0 for none.</param>
    public sealed record Look(float KeySize, float Turns, Colour Key, float Brows);

    static readonly Colour Ink = new(0.11f, 0.065f, 0.09f);

    Look look = null!;
    Transform key = null!;
    Actor actor = null!;
    float angle, speed;

    public static void Add(GameObject root, Look look)
    {
        var key = Piece(root, CubBone.Chest, "Key", SharedAssets.GetOrAdd($"Key {look}", () => Key(look.Key)));
        (key.LocalPosition, key.LocalScale) = (new Vector3(0, -0.04f, -0.18f), new Vector3(look.KeySize));
        if (look.Brows > 0) Piece(root, CubBone.Head, "Brows", SharedAssets.GetOrAdd($"Brows {look.Brows}", () => Brows(look.Brows)));
        root.Add<WindUpToy>(toy => (toy.look, toy.key) = (look, key));
    }

    protected override void OnStarted()
    {
        actor = Get<Actor>()!;
        var belly = actor.bodyHandeler.Waist.Position;
        new GameObject("Puff", Transform).Add<ParticleSystem>(static puff =>
        {
            puff.Rate = 0;
            puff.Lifetime = (0.4f, 0.8f);
            puff.Speed = (1, 2.6f);
            puff.Size = (0.7f, 1.2f);
            puff.Shape = EmissionShape.Cone(180, 0.4f);
            puff.SharedMaterial = ParticleMaterials.Puff;
            puff.SizeOverLife = new Curve(new CurveKey(0, 0.7f), new CurveKey(0.3f, 1), new CurveKey(1, 0));
        }).Emit(belly, 22);
        StageSound.PlayEffect(SoundContent.Clip("jump"), belly, volume: 1, pitch: 0.8f / Transform.LocalScale.X);
    }

    protected override void OnFrame()
    {
        speed = Maths.MoveTowards(speed, actor.IsLimp ? 0 : look.Turns, look.Turns * Clock.Delta);
        angle = (angle + speed * Clock.Delta) % 360;
        key.LocalRotation = Maths.AxisAngle(Vector3.UnitZ, angle);
    }

    static Transform Piece(GameObject root, CubBone bone, string name, Mesh mesh) =>
        new GameObject(name, CubSkeleton.Find(root.Transform, CubSkeleton.Of(bone))).Add<MeshRenderer>(renderer =>
            (renderer.Mesh, renderer.SharedMaterial) = (mesh, SharedAssets.GetOrAdd("Clockwork", Lacquer))).Transform;

    static Material Lacquer()
    {
        var material = Material.Lit(Colour.White, "Clockwork");
        material.SetFloat("_Smoothness", 0.7f);
        return material;
    }

    /// <summary>The key: a shaft along -z with two fat loops, long enough to show beside the big head.</summary>
    static Mesh Key(Colour colour)
    {
        var key = new ToySet().Add(MeshKit.Tube([default, new(0, 0, -0.42f)], 0.045f, 8), default, colour);
        key.Egg(new(0, 0, -0.42f), new(0.08f), colour, sides: 10);
        for (var side = -1; side <= 1; side += 2)
        {
            Vector3[] loop = [.. Enumerable.Range(0, 17).Select(static i => MathF.SinCos(MathF.Tau * i / 16))
                .Select(way => new Vector3(side * (0.18f - way.Cos * 0.13f), 0, way.Sin * 0.13f - 0.42f))];
            key.Add(MeshKit.Tube(loop, 0.05f, 8), default, colour);
        }
        return key.Join("Key");
    }

    static Mesh Brows(float thickness)
    {
        var brows = new ToySet();
        for (var side = -1; side <= 1; side += 2)
            brows.Egg(new(side * 0.19f, 0.075f, 0.305f), new(0.075f + 0.03f * thickness, 0.028f * thickness, 0.035f), Ink, new(0, side * 22, side * 22), 10);
        return brows.Join("Brows");
    }
}
