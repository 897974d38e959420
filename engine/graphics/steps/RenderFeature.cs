namespace Toybox;

/// <summary>
/// A step that draws into every camera's picture between the sky and the transparent surfaces, in the order of its place.
/// </summary>
public abstract class RenderFeature
{
    /// <summary>The name of the engine's own ambient occlusion.</summary>
    public const string Occlusion = "SSAO";

    [KeptOnReset("the engine's own are put back")] static readonly List<RenderFeature> Features = [new OcclusionFeature(), new HazeFeature()];

    /// <summary>All steps. The engine brings two: ambient occlusion, "SSAO", at 430, and the haze, "Fog", at 442.</summary>
    public static List<RenderFeature> All => Features;

    public string Name { get; set; } = "";
    public int Place { get; init; }

    public bool Active
    {
        get;
        set
        {
            if (field && !value) OnSwitchedOff();
            field = value;
        }
    } = true;

    /// <summary>The step of that name, or null.</summary>
    public static RenderFeature? Find(string name) => Features.Find(feature => feature.Name == name);

    /// <summary>Draws into the picture, which holds linear light at this point. Not called for stacked cameras.</summary>
    public abstract void Draw(CameraPicture picture);

    /// <summary>Called when the feature is switched off; a good place to free its targets.</summary>
    protected virtual void OnSwitchedOff() { }

    internal static void DrawAll(CameraPicture picture)
    {
        var last = int.MinValue;
        while (true)
        {
            var next = int.MaxValue;
            foreach (var feature in Features)
                if (feature.Place > last) next = Math.Min(next, feature.Place);
            if (next == int.MaxValue) return;
            for (var i = 0; i < Features.Count; i++)
                if (Features[i].Place == next && Features[i].Active) Guarded(Features[i], picture);
            last = next;
        }

        static void Guarded(RenderFeature feature, CameraPicture picture)
        {
            try
            {
                feature.Draw(picture);
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }

    internal static void Reset()
    {
        Features.Clear();
        Features.AddRange([new OcclusionFeature(), new HazeFeature()]);
    }
}
