using Skein.Environment.Fracturing;

namespace KZ.Content;

/// <summary>Adds the shared objects that let a stage's things sound and break on every machine.</summary>
public static class StageThings
{
    /// <summary>Call this once in every stage.</summary>
    public static void AddToStage()
    {
        ImpactSounds.AddToStage();
        var router = new GameObject("Fracture router").Add<NetFractureRouter>();
        new GameObject("Fracture census").Add<FractureCensus>(census => census.Router = router);
    }
}
