using Voriz;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>
/// A nozzle on the counter's front. A bruiser who falls into the press behind it comes out as a noodle, and drops into a bowl.
/// </summary>
sealed class Noodles : Component
{
    const float Pressing = 1.6f, Dangling = 0.7f, Fall = 2.1f;
    const int Helping = 6;

    readonly Queue<GameObject> served = new();
    int made;

    /// <summary>The box in which a bruiser who vanishes counts as pressed.</summary>
    public Bounds Pit { get; set; }

    protected override void OnCreated() => new StuffSet()
        .Drum(Stuff.Steel, new(0, 0, 0.1f), 0.62f, 0.3f, new(90, 0, 0))
        .Add(Stuff.Plastic.Dyed(Plum), MeshKit.Extrude(Outline.Star(6, 0.42f, 0.26f), 0.04f, 0), new(0, 0, 0.25f))
        .Add(Stuff.China.Printed(Print.Dots(Rose)), MeshKit.Lathe([new(0.7f, 0), new(1.35f, 0.75f), new(1.25f, 0.8f), new(0.7f, 0.35f),
            new(0, 0.35f)], 24), new(0, -2.8f, 1.5f))
        .Show("Nozzle", Transform);

    protected override void OnEnabled() => Actor.OnActorDestroyed += Press;

    protected override void OnDisabled() => Actor.OnActorDestroyed -= Press;

    void Press(Actor loser)
    {
        if (loser.initialized && Pit.Intersects(new Bounds(loser.bodyHandeler.Hips.Position, default))) Run(Serve(loser.primaryColor));
    }

    IEnumerator<Wait> Serve(Colour colour)
    {
        MachineSounds.Play("press-squelch", Transform.Position, 0.35f);
        Vector3[] curl = [.. Enumerable.Range(0, 36).Select(static i => i / 35f).Select(static along => new Vector3(
            MathF.Sin(along * 17) * 0.42f * Math.Min(along * 4, 1),
            -along * along * 1.3f + MathF.Cos(along * 17) * 0.3f * Math.Min(along * 4, 1), along * 1.7f))];
        var noodle = new StuffSet().Rod(Stuff.Dough.Dyed(colour), 0.16f, curl).Show("Noodle", Transform).Transform;
        served.Enqueue(noodle.GameObject);
        var roll = ++made * 137;
        var heap = made % Helping * 0.06f;
        for (var age = 0f; noodle != null; age += Clock.Delta)
        {
            var length = Math.Min(age / Pressing + 0.01f, 1);
            var fallen = Math.Clamp((age - Pressing - Dangling) / 0.45f, 0, 1);
            noodle.LocalScale = new Vector3(MathF.Sqrt(length), MathF.Sqrt(length), length);
            noodle.LocalRotation = Maths.FromEuler(-38 * fallen, roll % 50 * fallen - 25 * fallen, MathF.Sin(age * 9) * 12 * (1 - fallen));
            noodle.LocalPosition = new Vector3(0, (heap - Fall) * fallen * fallen, 0.2f + 0.3f * fallen);
            if (fallen == 1) break;
            yield return Wait.NextFrame;
        }
        if (served.Count > Helping) served.Dequeue().Destroy();
    }
}
