using KZ.UI;
using KZ.UI.CoinScreen;
using static System.MathF;

namespace KZ.Content.Interface;

/// <summary>
/// Animates a golden star, which sways. A new one stays limp until the rows have come to rest, trembles, and then inflates.
/// </summary>
// Runs before the star's balloon, which it holds back.
[CallOrder(-1)]
sealed class CoinStar : Component
{
    /// <summary>
    /// The times of a new star in seconds: when it begins to tremble, when it begins to inflate, and when it is at its fullest.
    /// </summary>
    const float Trembles = 0.65f, Inflates = 1.05f, Full = Inflates + 0.22f;

    public CoinScreenBalloon Balloon = null!;
    public Transform Foil = null!;
    public GameObject Limp = null!;
    public Image Rays = null!;

    float age;

    protected override void OnFrame()
    {
        var (isNew, before) = (Balloon.GetState() == BalloonState.Inflating, age);
        age = isNew ? age + Clock.Delta : 0;
        Balloon.Enabled = !isNew || age >= Inflates;
        Limp.SetActive(isNew && age < Inflates + 0.07f);
        if (isNew) Limp.Transform.LocalRotation = Maths.FromEuler(0, 0, 14 * FlatShapes.Smooth(Trembles, Inflates, age) * Sin(age * 55));
        if (before < Full && age >= Full) GetInParents<CoinRow>()?.Cheer(Transform.Position);

        var shine = FlatShapes.Smooth(Inflates, Full, age);
        var wave = (float)(Clock.Now * 2.4 % Tau) - Transform.Index * 0.35f;
        Foil.LocalRotation = Maths.FromEuler(0, 13 * Sin(wave), 4 * Cos(wave) * (1 + shine));
        Foil.LocalScale = new Vector3(0.88f + shine * (0.3f + 0.04f * Sin(age * 6.5f)));
        Rays.Enabled = shine > 0;
        if (shine == 0) return;
        Rays.Colour = Colour.Lerp(HouseStyle.Selected, Colour.White, 0.55f).WithAlpha(0.8f);
        Rays.Transform.LocalScale = new Vector3(shine);
        Rays.Transform.LocalRotation = Maths.FromEuler(0, 0, age * -25);
    }
}
