/*
 * Runs a match with the developer's overlay open, the model's test started as server and the debug
 * variables gathered.
 */
using KZ.DebugTools;
using Voriz;

namespace KZ.Show;

/// <summary>The developer's overlay over a match whose lorries have marked fields.</summary>
public sealed class OverlayScene : GameScene
{
    public override string Name => "overlay";
    public override string Shows => "the overlay of -dev, with the marked fields and the model's test; F10 hides it";
    public override string Stage => "Trucks";
    public override bool Ready => Actor.CachedActors.Count > 0;

    /// <summary>
    /// Build uses the overlay without a null check, so the developer mode has to be on from the
    /// start.
    /// </summary>
    public override EngineOptions Options(params string[] arguments) => base.Options([.. arguments, "-dev"]);

    public override void Build()
    {
        var overlay = Find.First<DeveloperOverlay>()!;
        overlay.Shown = true;
        overlay.StartModelTest(server: true);
        DebugVariables.GatherAllReferenceTypes();
        DebugVariables.GatherAllReferenceVariables();
    }
}
