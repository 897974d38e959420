using KZ.Core.Loading;
using KZ.DebugTools;

namespace KZ.Content;

/// <summary>The scene of the sandbox: controller and camera, with the practice mat unless the start option names a stage.</summary>
static class Sandbox
{
    public const string StageCatalogue = "Catalogues/Stages.json";

    public static void Build()
    {
        var map = new GameObject(KZDebugMap.Scene).Add<KZDebugMap>();
        var camera = new GameObject("Debug camera") { Tag = "MainCamera" };
        camera.Transform.SetPose(new(0, 5, -8), Maths.FromEuler(25, 0, 0));
        camera.Add<Camera>().Mask = ~(1 << LoadScreenSystem.Layer);
        camera.Add<AudioListener>();
        map.debugCamera = camera.Add<KZDebugCamera>();

        var asked = Application.Arguments.SkipWhile(static one => one != KZDebugMap.Option).ElementAtOrDefault(1) ?? "";
        var stage = Array.Find(Stages.All, row => row.Key.Equals(asked, StringComparison.OrdinalIgnoreCase));
        if (!asked.StartsWith('-')) (map.externalCatalog, map.externalSceneKey) = (StageCatalogue, stage?.Key ?? asked);
        // A stage brings managers of its own, and there must not be two of each.
        if (stage is null) Stage.Build(KZDebugMap.Scene, default, mat => PracticeMat.Build(mat, map));
    }
}
