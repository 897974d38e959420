using KZ.Content;
using KZ.Core;
using KZ.Data;
using KZ.Show;
using LV.CorePlatform;
using LV.CorePlatform.None.Client;

namespace Bench;

/// <summary>Measures how much saving slows down the running game.</summary>
sealed class PlatformGroup : Group
{
    public override string Name => "platform";

    public override void Run()
    {
        var folder = Directory.CreateTempSubdirectory("bench-").FullName;
        Engine.Start(new EngineOptions { Headless = true, Arguments = ["-userfolder", folder], StaticResets = GameHooks.StaticResets });
        Catalogue.Register();
        new GameObject("start").Add<PlatformStart>();
        while (!PrefManager.Initialised) Engine.Frame(0.01);
        Figure("allocated in an idle frame", Allocated(static () => Engine.Frame(0.01)), "bytes", 0);

        var manager = (NonePlatformManager)BasePlatformManager.Instance;
        double asking = 0, whole = 0;
        for (var state = 0; state < 30; state++)
        {
            manager.Save("costumes.dat", new string((char)('a' + state % 26), 500_000));
            var began = Clock.SinceStart;
            manager.SendSavedData();
            asking += Clock.SinceStart - began;
            manager.Storage.WaitForWorker();
            Engine.Frame(0.01);
            whole += Clock.SinceStart - began;
        }
        Figure("asking for a save of 1 MB", asking / 30 * 1e6, "µs");
        Figure("asking for a save of 1 MB, against the whole pass", asking / whole, "times", 0.1);
        Engine.Close();
        Directory.Delete(folder, recursive: true);
    }
}
