/*
 * Both kinds of dialog go through Spawn, which builds the parameters and asks the current UI
 * director for a modal made from the chosen template. An override for confirming wins over
 * forceLocal; with neither, the confirm action is null.
 */
using Costumes;
using KZ.Data;
using Skein.Contexts;

namespace KZ.Core.UI;

/// <summary>Opens the costume dialogs; for menu buttons. With "forceLocal", confirming one launches a host.</summary>
public sealed class CostumeModalSpawner : Component
{
    public void FlushLocalContext() => NetMemberContext.Clear();

    /// <param name="completeActionOverride">What confirming does instead.</param>
    public void SpawnSingleCostumeModal(bool forceLocal, Action? completeActionOverride = null) =>
        Spawn(CostumeModalHandler.Key, 1, completeActionOverride ?? (forceLocal ? LaunchHost : null));

    public void SpawnSingleCostumeModalHack(bool forceLocal) => SpawnSingleCostumeModal(forceLocal);

    public void SpawnMultiCostumeModal(bool forceLocal) => Spawn(CostumeMultiModalHandler.Key, CostumeSelectModal.Controllers, forceLocal ? LaunchHost : null);

    static void LaunchHost() => Global.Instance.WireManager.Live()?.LaunchHost();

    static void Spawn(string template, int controllers, Action? confirmed)
    {
        // Without a live director no dialog opens, and the confirm action is dropped without being
        // run.
        if (UIDirector.Current.Live() is not { } director) return;
        // One index for each controller, from zero: a count of 3 gives 0, 1, 2.
        List<object?> parameters = [.. Enumerable.Range(0, controllers)];
        director.CreateNewModal(false, new ModalSpawnParameters(Text("COSTUME_SELECT"), "", Text("CONFIRM"), parameters, [confirmed])
        {
            ModalPrefab = director.TemplateOf(template),
        });

        // A text that loads as null is replaced by its key.
        static string Text(string key) => StringLoader.LoadString(key) ?? key;
    }
}
