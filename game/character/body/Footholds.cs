namespace Voriz;

/// <summary>What a bruiser can step up on and pull itself over.</summary>
static class Footholds
{
    /// <summary>Kilograms from which a loose body is as good as ground: a boat, a floe.</summary>
    const float Heavy = 500;

    /// <param name="body">Null for fixed ground.</param>
    public static bool IsFirm(Body? body) => body == null || body.Kinematic || body.Mass >= Heavy;
}
