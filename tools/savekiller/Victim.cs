using KZ.Content;
using KZ.Core;
using KZ.Data;
using KZ.Show;
using LV.CorePlatform;

namespace KZ.SaveKiller;

/// <summary>A game that does nothing but save ever new states, and reports each one that is finished.</summary>
static class Victim
{
    public static void Run(string folder)
    {
        Engine.Start(new EngineOptions { Headless = true, Arguments = ["-userfolder", folder], StaticResets = GameHooks.StaticResets });
        Log.Filter = static _ => false;
        Catalogue.Register();

        // The start of a process takes longer than its life here: the next one waits at this line until it is its turn.
        Console.WriteLine("ready");
        if (!int.TryParse(Console.ReadLine(), out var state)) return;

        new GameObject("start").Add<PlatformStart>();
        while (!PrefManager.Initialised) Engine.Frame(0.01);
        PlatformEvents.OnSaveLocalCompleteEvent += () =>
        {
            Console.WriteLine(state);
            SaveNext();
        };
        SaveNext();
        while (true)
        {
            Engine.Frame(0.01);
            Thread.Yield();
        }

        void SaveNext()
        {
            state++;
            foreach (var name in SavedState.Names) BasePlatformManager.Instance.Save(name, SavedState.Text(name, state));
            BasePlatformManager.Instance.SendSavedData();
        }
    }
}
