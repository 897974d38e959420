using Audio;
using KZ.Content.Sounds;
using Voriz;

namespace KZ.Content;

/// <summary>
/// Announces an enemy's punch: while it draws back its fist there is a rasp, and an exclamation mark pops up over its head.
/// </summary>
public sealed class WindUpWarning : Component
{
    const float Above = 0.62f, PopTime = 0.08f;

    static readonly Colour Alarm = new(1, 0.2f, 0.08f);

    /// <summary>The seconds from the start of the wind-up to the end of the blow.</summary>
    public float Seconds;

    Actor actor = null!;
    Transform? mark;
    double began = double.NegativeInfinity;

    /// <summary>The seconds since the last wind-up began.</summary>
    public float Age => (float)(Clock.Now - began);

    public bool Shows => Age < Seconds && !actor.IsLimp;

    protected override void OnCreated()
    {
        actor = Get<Actor>()!;
        Get<WindUpSignal>()!.Began += Begin;
    }

    protected override void OnStarted()
    {
        if (Application.Headless) return;
        mark = new GameObject("Warning", Transform).Add<MeshRenderer>(static renderer =>
        {
            (renderer.Mesh, renderer.SharedMaterial) = (SharedAssets.GetOrAdd("Exclamation mark", Mark), SharedAssets.GetOrAdd("Exclamation", Paint));
            renderer.CastsShadows = renderer.ReceivesShadows = false;
        }).Transform;
    }

    protected override void OnLateFrame()
    {
        if (mark == null) return;
        if (mark.GameObject.ActiveSelf != Shows) mark.GameObject.SetActive(Shows);
        if (!Shows) return;
        mark.Position = actor.bodyHandeler.Head.PartTransform.DrawnPosition + new Vector3(0, Above * Transform.LocalScale.Y, 0);
        mark.Rotation = Maths.FromEuler(0, 0, 9 * MathF.Sin(45 * Age));
        mark.LocalScale = new Vector3(Math.Min(Age / PopTime + 0.4f, 1) + 0.3f * Age / Seconds) / Transform.LocalScale;
    }

    void Begin()
    {
        began = Clock.Now;
        if (mark == null) return;
        StageSound.PlayEffect(SoundContent.Clips("rasp")[0], actor.bodyHandeler.Head.Position, volume: 0.7f, pitch: 1.4f);
    }

    static Material Paint()
    {
        var material = Material.Lit(Alarm, "Exclamation");
        material.SetColour("_EmissionColor", Alarm);
        return material;
    }

    static Mesh Mark() => new ToySet()
        .Egg(new(0, 0.1f, 0), new(0.1f), Colour.White, sides: 12)
        .Egg(new(0, 0.52f, 0), new(0.12f, 0.28f, 0.12f), Colour.White, sides: 12)
        .Join("Exclamation mark");
}
