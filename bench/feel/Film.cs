using KZ.Show;

namespace Bench.Feel;

/// <summary>Pictures of one try on a sheet, from the moment at which it calls for them.</summary>
/// <param name="take">The number of the try.</param>
/// <param name="every">Steps from one picture to the next.</param>
/// <param name="view">From the bruiser to the camera.</param>
sealed class Film(int take, int pictures, int every, Vector3 view)
{
    public const int Width = 360, Height = 300;

    readonly FilmStrip strip = new();
    Transform camera = null!;
    Player? star;
    Vector3 focus;
    int steps;

    public int Take => take;

    bool Due => star is not null && steps % every == 0 && steps / every < pictures;

    /// <summary>Gives the boxes of a thing a look.</summary>
    public static void Show(GameObject thing, Colour colour)
    {
        foreach (var box in thing.GetAllInChildren<BoxCollider>())
        {
            var renderer = box.GameObject.Add<MeshRenderer>();
            (renderer.Mesh, renderer.SharedMaterial) = (MeshKit.Box(box.Size, 0.03f), Material.Lit(colour));
        }
    }

    public void Light()
    {
        ShowScene.Sun(new Colour(1, 0.95f, 0.86f), forward: Vector3.Normalize(-view) + new Vector3(0.3f, -1, 0.3f));
        camera = ShowScene.Look(view, default, 28).Transform;
    }

    /// <summary>Begins to follow a bruiser.</summary>
    public void Roll(Player player)
    {
        star = player;
        focus = player.Hips;
        steps = 0;
    }

    public void Cut() => star = null;

    /// <summary>Before a step: only what is looked at is drawn.</summary>
    public void Aim()
    {
        Window.Paused = !Due;
        if (star is null) return;
        focus = Vector3.Lerp(focus, star.Hips, 0.3f);
        camera.Position = focus + view;
        camera.LookAt(focus + new Vector3(0, 0.3f, 0));
    }

    /// <summary>After a step.</summary>
    public void Shoot()
    {
        if (Due && Window.Read() is { } picture) strip.Add(picture);
        if (star is not null) steps++;
    }

    public void Save(string file) => strip.Save(file);
}
