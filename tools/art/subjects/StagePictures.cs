using KZ.Core;
using static KZ.Art.Cub;

namespace KZ.Art;

/// <summary>A stage's background and thumbnail: the real scene, with four bruisers in mid-brawl at the spot that its row names.</summary>
static class StagePictures
{
    public static (string, Sheet)[] Draw(StageRow stage)
    {
        var view = stage.View;
        if (view.From == view.At) throw new InvalidOperationException($"The row of \"{stage.Key}\" has no view.");
        Game.Tool.KZNightMode.ForceNight = 0;
        Global.Instance.SceneLoader!.LoadScene(stage.Key);
        Studio.Await(() => Scenes.Active.Name == stage.Key);

        view.Pose?.Invoke();
        var brawl = Studio.Gather(Brawl);
        brawl.SetPose(view.At, Maths.LookRotation((view.At - view.From) with { Y = 0 }, Vector3.UnitY));
        Studio.Settle();

        // The background has the brawl in its upper half, above the tips; the thumbnail comes closer.
        var middle = view.At + Vector3.UnitY;
        var halfHeight = Vector3.Distance(view.From, middle) * MathF.Tan(view.Angle / 2 * Maths.ToRadians);
        var background = Studio.Photograph(view.From, middle - Vector3.UnitY * halfHeight * 0.36f, view.Angle, 1280, 720);
        var thumbnail = Studio.Photograph(view.From, middle + Vector3.UnitY * halfHeight * 0.1f, view.Angle * 0.85f, 480, 270);
        Studio.Clear(brawl);
        return [(Artwork.Background(stage.Key), background), (Artwork.Thumbnail(stage.Key), thumbnail)];
    }

    static void Brawl()
    {
        Pictograms.Lift(-1.5f, Blue, Green);
        Pictograms.Puncher(Yellow, 0.2f, new(1.05f, 1.2f, -0.2f));
        Props.Bang(new(1.25f, 1.28f, 0), 0.32f);
        new Cub(Red, 2.15f, 1.5f, 205, roll: -50).Out().Sprawl();
        Props.Star(1.6f, 2.05f, 0.14f, 20);
        Props.Star(1.55f, 0.72f, 0.11f, -15);
    }
}
