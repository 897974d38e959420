namespace KZ.Content.Interface;

/// <summary>Dims the stage behind the coin screen, and scales the rows to fill the picture, however many they are.</summary>
sealed class CoinParty : Component
{
    const float Largest = 2.1f, Margin = 70;

    static readonly Colour Dusk = new(0.2f, 0.08f, 0.5f, 0.3f);

    public RectArea Rows = null!;
    public Image Shade = null!;
    public Confetti Confetti = null!;

    /// <summary>The seconds since the screen appeared.</summary>
    public float Time { get; private set; }

    protected override void OnEnabled() => (Time, Shade.Colour) = (0, Dusk.WithAlpha(0));

    protected override void OnFrame()
    {
        Time += Clock.Delta;
        Shade.Colour = Dusk.WithAlpha(Dusk.A * FlatShapes.Smooth(0, 0.4f, Time));
        var fit = (Area!.Size - new Vector2(2 * Margin)) / Vector2.Max(Rows.Size, Vector2.One);
        Rows.LocalScale = new Vector3(Math.Clamp(Math.Min(fit.X, fit.Y), 0.1f, Largest));
    }
}
