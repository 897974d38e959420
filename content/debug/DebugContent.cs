/*
 * Ties the sandbox's scene name to its builder, and lists the stages' keys in its catalogue.
 */
using KZ.DebugTools;

namespace KZ.Content;

static class DebugContent
{
    public static void Register()
    {
        Scenes.Register(KZDebugMap.Scene, Sandbox.Build);
        ContentCatalogue.Register(Sandbox.StageCatalogue, Stages.All.Select(static stage => stage.Key));
    }
}
