/*
 * Hangs an arrow over the ball as its child, at scale zero until the first late frame. Each late
 * frame casts a line from the camera to the ball against the Actor layer, eases the arrow's size,
 * and cancels the ball's spin.
 */
namespace KZ.Content;

/// <summary>An arrow above everybody's heads that points down at the ball while bruisers hide it from the camera.</summary>
sealed class BallPointer : Component
{
    const float Height = 1.9f, Size = 1.25f, Seconds = 0.15f, Lingers = 0.6f;

    Transform ball = null!;
    int bruisers;
    float size, hiddenFor;

    public static void Add(GameObject ball)
    {
        var arrow = new GameObject("Pointer", ball.Transform);
        arrow.Transform.LocalScale = Vector3.Zero;
        arrow.Add<MeshRenderer>(static renderer =>
        {
            renderer.Mesh = MeshKit.Lathe([new(0, -0.4f), new(0.34f, 0.1f), new(0.14f, 0.1f), new(0.14f, 0.45f), new(0, 0.45f)], 12);
            renderer.SharedMaterial = Material.Lit(new Colour(0.8f, 0.15f, 0.45f), "Pointer");
            renderer.CastsShadows = false;
            renderer.SharedMaterial!.SetColour("_EmissionColor", new Colour(0.8f, 0.12f, 0.45f));
        });
        arrow.Add<BallPointer>().ball = ball.Transform;
    }

    protected override void OnStarted() => bruisers = Layers.Mask("Actor");

    protected override void OnLateFrame()
    {
        var place = ball.DrawnPosition;
        var hidden = Camera.Main.Live() is { } eye && Physics.Line(eye.Transform.Position, place, out _, bruisers);
        // Each blocked frame refills the 0.6 seconds, so the arrow does not flicker as bruisers
        // pass. It is gone about 0.75 seconds after the last one.
        hiddenFor = hidden ? Lingers : hiddenFor - Clock.Delta;
        // A ball shrunk to 0.9 or less, as when it pops, hides the arrow too.
        size = Maths.MoveTowards(size, hiddenFor > 0 && ball.LocalScale.X > 0.9f ? 1 : 0, Clock.Delta / Seconds);
        Transform.LocalScale = new Vector3(size * Size);
        Transform.LocalRotation = Quaternion.Inverse(ball.DrawnRotation);
        // The offset needs the inverse rotation set just above: the ball's own rotation then
        // cancels it, and the arrow stays overhead.
        Transform.LocalPosition = Vector3.Transform(Vector3.UnitY * Height, Transform.LocalRotation);
    }
}
