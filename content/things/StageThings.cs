using Skein.Environment.Fracturing;

namespace KZ.Content;

/// <summary>What the things of a stage need in order to sound and to break on every machine.</summary>
public static class StageThings
{
    /// <summary>Once in every stage.</summary>
    public static void AddToStage()
    {
        Noise.AddToStage();
        var router = new GameObject("Fracture router").Add<NetFractureRouter>();
        new GameObject("Fracture census").Add<FractureCensus>(census => census.Router = router);
    }
}
