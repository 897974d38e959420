namespace KZ.Content;

/// <summary>The recipe for scenery that acts out what happens: a needle, a blinking lamp, a flame.</summary>
public static class AnimatedScenery
{
    /// <summary>Calls a function in each frame, with the piece's place and the seconds since the first. Not on a headless host.</summary>
    public static Piece Animated(this Piece piece, Action<Transform, float> act) =>
        piece.With<Playing>(made => (made.Act, made.Enabled) = (act, !Application.Headless));

    sealed class Playing : Component
    {
        float seconds;

        public Action<Transform, float> Act { get; set; } = null!;

        protected override void OnFrame() => Act(Transform, seconds += Clock.Delta);
    }
}
