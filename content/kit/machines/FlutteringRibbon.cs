namespace KZ.Content;

/// <summary>Draws a line as a ribbon: curled while the air is still, straight and fluttering in the wind.</summary>
[Needs(typeof(LineRenderer))]
sealed class FlutteringRibbon : Component
{
    const int Joints = 12;

    /// <summary>The wind at which the ribbon is straight.</summary>
    const float Taut = 10;

    LineRenderer line = null!;
    float phase;

    public float Length { get; set; }

    protected override void OnCreated()
    {
        line = Get<LineRenderer>()!;
        phase = Transform.Position.X * 5;
        line.Points = new Vector3[Joints];
    }

    protected override void OnLateFrame()
    {
        var at = Transform.DrawnPosition;
        var wind = WindZone.At(at) / Taut;
        var pull = Math.Min(wind.Length(), 1);
        // The wind blows a little to the side, so that the ribbon swings round instead of turning inside out.
        var along = Maths.Direction(wind + new Vector3(0.12f, -0.3f, -0.05f));
        var across = Maths.Direction(Vector3.Cross(along, Vector3.UnitZ));
        phase = (phase + Clock.Delta * Maths.Lerp(1.2f, 24, pull)) % MathF.Tau;
        for (var i = 0; i < Joints; i++)
        {
            line.Points[i] = at;
            var (sine, cosine) = MathF.SinCos(MathF.Sin(i * 0.9f - phase) * Maths.Lerp(1.1f, 0.6f * i / Joints, pull));
            at += (along * cosine + across * sine) * (Length / Joints * Maths.Lerp(0.65f, 1.25f, pull));
        }
    }
}
