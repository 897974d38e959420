/*
 * Walks through the costume pages by playing a string of signs as presses on a pad. Way looks up
 * the string for "-page", waits before each sign until a page takes input, and then presses the
 * matching button. The signs '#' and '@' also change the state in between: one marks a costume as
 * shared, the other sets up a service that stays silent.
 */
using System.Net;
using System.Net.Sockets;
using Costumes;
using KZ.Data;
using LV.CorePlatform;

namespace KZ.Show;

/// <summary>The page "Costumes", reached by the buttons of a made-up pad.</summary>
public sealed class CostumeEditorScene : TitleScene
{
    /// <summary>
    /// The common start of most ways: it leads from the list into the editor, and the rest of a way
    /// goes on from there.
    /// </summary>
    const string Lion = "A >>>>> vv > vv > v > v >>>>>>>>> ^^^^^^ ";

    static readonly Dictionary<string, string> Ways = new()
    {
        ["list"] = "vvvvvv",
        ["editor"] = Lion,
        ["back"] = Lion + "vvvvvv",
        ["dyes"] = Lion + "vv A vv >",
        ["voice"] = Lion + "^^^ >",
        ["voices"] = Lion + "^^^ A v",
        ["name"] = Lion + "^ A",
        ["leave"] = Lion + "B",
        ["saved"] = Lion + "^ AA",
        ["code"] = Lion + "^ AA # A",
        ["no-service"] = "> A",
        ["enter-code"] = "@ > A",
        ["waiting"] = Lion + "@ ^ AA A v A",
    };

    /// <summary>
    /// Kept in a field so that the listener stays referenced while the scene runs.
    /// </summary>
    TcpListener? service;

    public override string Name => "costume-editor";
    public override string Shows => $"the list and the editor of costumes: -page {string.Join('|', Ways.Keys)}, -language CODE";

    // Costumes saved here must not turn up among the developer's own.
    public override EngineOptions Options(params string[] arguments) => base.Options(
        arguments.Contains("-userfolder") ? arguments : [.. arguments, "-userfolder", Directory.CreateTempSubdirectory("kerfuffle").FullName]);

    protected override IEnumerable<bool> Way()
    {
        Find.All<Button>().Find(static button => button.Name == "Costumes")!.Select();
        foreach (var frame in Press(Pads[0], GamepadButton.South)) yield return frame;

        // An unknown page throws here. No sign is played while a save is running or while neither
        // page takes input, since the press could be lost.
        foreach (var sign in Ways[Option("-page", "editor")])
        {
            while (BasePlatformManager.Instance.IsLocalSaving || !Takes("Costume list") && !Takes("Costume editor")) yield return false;
            if (sign == '#') PretendShared();
            if (sign == '@') OpenSilentService();
            // A sign without a button ends its turn here, after any effect it had above.
            if (ButtonOf(sign) is not { } button) continue;
            foreach (var frame in Press(Pads[0], button)) yield return frame;
        }
        while (Find.First<CostumeCustomization>()!.actorInstance!.CostumeCompRef!.IsChanging) yield return false;
    }

    // The fake service accepts connections and never answers.
    void OpenSilentService()
    {
        // Port 0 lets the system choose a free one, which LocalEndpoint shows only after Start.
        service = new TcpListener(IPAddress.Loopback, 0);
        service.Start();
        PrefManager.Write(CostumeCloudSaveLoad.AddressSetting, $"http://{service.LocalEndpoint}");
    }

    static void PretendShared()
    {
        var saved = Find.First<UserCostumeUISaveLoad>()!;
        // The last entry is the one just saved, so "code" plays its saving presses before '#'.
        // With an empty list there would be no entry to take.
        var last = saved.GetCostumeSaveList().Count - 1;
        var entry = saved.GetCostumeSaveAtIndex(last)!;
        entry.CloudData = new() { code = "R0AR42" };
        // The old entry is removed before the changed one is put in with no index, so the costume
        // is not listed twice.
        saved.DeleteCostumeSaveAtIndex(last);
        saved.SetCostumeSaveAtIndex(null, entry);
    }
}
