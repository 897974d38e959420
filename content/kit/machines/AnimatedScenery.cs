namespace KZ.Content;

/// <summary>Animates scenery by code: a needle, a blinking lamp, a flame.</summary>
public static class AnimatedScenery
{
    /// <summary>
    /// Calls a function in each frame, with the piece's transform and the seconds since the first. A headless host never calls it.
    /// </summary>
    public static Piece Animated(this Piece piece, Action<Transform, float> act) =>
        piece.With<FrameAnimation>(made => (made.Act, made.Enabled) = (act, !Application.Headless));

    sealed class FrameAnimation : Component
    {
        float seconds;

        public Action<Transform, float> Act { get; set; } = null!;

        protected override void OnFrame() => Act(Transform, seconds += Clock.Delta);
    }
}
