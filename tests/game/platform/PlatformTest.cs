using KZ.Content;
using KZ.Data;
using KZ.Show;
using LV.CorePlatform;
using LV.CorePlatform.Base.Client.Part;
using LV.CorePlatform.None.Client;

namespace Tests.game.platform;

/// <summary>Starts the platform services for each test, with the saved files loaded.</summary>
public abstract class PlatformTest : EngineTest
{
    protected PlatformTest() => Begin();

    protected static BasePlatformManager Manager => BasePlatformManager.Instance;

    /// <summary>Where the saved files lie.</summary>
    protected static string Saves => Path.Combine(Application.UserFolder, "Saves");

    /// <summary>Ends the game as a player does, and starts it again.</summary>
    protected void StartAgain()
    {
        Restart();
        Begin();
    }

    protected static BaseStorage Storage => ((NonePlatformManager)Manager).Storage;

    /// <summary>Frames until something has happened; between them the disk gets the time that it needs.</summary>
    protected static void Until(Func<bool> done)
    {
        for (var i = 0; i < 20 && !done(); i++)
        {
            if (Manager != null) Storage.WaitForWorker();
            Frames(1);
        }
        Assert.True(done());
    }

    /// <summary>Stores a file and has it written.</summary>
    protected static void SaveNow(string file, string text)
    {
        Manager.Save(file, text);
        SaveNow();
    }

    protected static void SaveNow()
    {
        var ended = false;
        PlatformEvents.OnSaveLocalCompleteEvent += End;
        Manager.SendSavedData();
        Until(() => ended);
        PlatformEvents.OnSaveLocalCompleteEvent -= End;

        void End() => ended = true;
    }

    protected static string? Text(string file)
    {
        Manager.Load(file, out string? text);
        return text;
    }

    static void Begin()
    {
        Catalogue.Register();
        new GameObject("start").Add<PlatformStart>();
        Until(static () => PrefManager.Initialised);
    }
}
