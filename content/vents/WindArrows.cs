namespace KZ.Content;

/// <summary>
/// A column of lit arrows for a fan. Dim ones show its next direction; they run while the fan spins, and flash as it starts and stops.
/// </summary>
sealed class WindArrows : Component
{
    static readonly Property Emission = "_EmissionColor";
    static readonly Colour Up = new(0.45f, 1, 0.75f), Down = new(1, 0.5f, 0.3f);

    readonly PropertyBlock block = new();

    public Fan Fan { get; set; } = null!;

    /// <summary>The arrows from the lowest to the highest, built to point up.</summary>
    public MeshRenderer[] Arrows { get; set; } = [];

    protected override void OnFrame()
    {
        var (way, colour) = Fan.BlowsUp ? (1, Up) : (-1, Down);
        var time = (float)(Clock.Now % 60);
        for (var i = 0; i < Arrows.Length; i++)
        {
            var light = Fan.Strength switch
            {
                < 0.03f => 0.6f,
                < 0.95f => MathF.Sin(time * 3 * MathF.Tau) > 0 ? 1.5f : 0.5f,
                _ => 1.1f + 0.35f * MathF.Sin(time * 2 * MathF.Tau - i * way * 1.3f),
            };
            block.SetColour(Emission, colour * light);
            Arrows[i].SetBlock(block);
            var turn = Arrows[i].Transform;
            turn.LocalRotation = Maths.TurnTowards(turn.LocalRotation, Maths.FromEuler(0, 0, way > 0 ? 0 : 180), 400 * Clock.Delta);
        }
    }
}
