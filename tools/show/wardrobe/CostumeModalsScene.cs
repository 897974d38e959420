/*
 * Opens a costume dialog chosen by -page, lets one step pass, then has the made-up pads press
 * their scripted signs. A page other than "multi" or "single" gets the countdown presses on the
 * multi dialog.
 */
using KZ.Core.UI;

namespace KZ.Show;

/// <summary>The two costume dialogs over the main page, with made-up pads and keys that join, choose and get ready.</summary>
public sealed class CostumeModalsScene : TitleScene
{
    public override string Name => "costume-modals";
    public override string Shows => "the dialogs in which players choose a costume: -page multi|countdown|single";

    protected override int PadCount => 4;

    protected override IEnumerable<bool> Way()
    {
        var page = Option("-page", "multi");
        var spawner = new GameObject("Spawner").Add<CostumeModalSpawner>();
        if (page == "single")
        {
            spawner.SpawnSingleCostumeModalHack(forceLocal: false);
            Find.First<CostumeModalHandler>()!.PreInitialise([1]);
        }
        else
        {
            spawner.SpawnMultiCostumeModal(forceLocal: false);
        }
        yield return false;

        // Each string is one pad's script, matched by position. Zip stops at the shorter list, so
        // "single" uses one pad and "countdown" three of the four. The pads act one after another.
        string[] presses = page == "single" ? ["A>>>>>"] : page == "multi" ? ["A>A", "A>>>>>", "A<<<", "AA"] : ["AA", "A>A", "AA"];
        foreach (var (pad, signs) in Pads.Zip(presses))
            foreach (var frame in signs.SelectMany(sign => Press(pad, ButtonOf(sign)!.Value)))
                yield return frame;
    }
}
