/*
 * Carries out the actions for a saved costume: editing, sharing, unsharing and deleting it, and
 * fetching a new one by its code. Offer opens the actions for one index and keeps it in offered,
 * which the buttons read when pressed. Share and Fetch open the waiting popup, and their callbacks
 * call Answered before anything else, as it closes that popup and tells whether the page is still
 * there. After the store has changed, Show or Offer is called again to bring the screen up to
 * date.
 */
using Costumes;
using KZ.Data;
using KZ.UI;
using KZ.UI.Widgets;

namespace KZ.Content;

// The actions for a saved costume, and the codes.
partial class CostumeListScreen
{
    Popup offers = null!, waiting = null!;
    Button edit = null!, share = null!, unshare = null!;
    Label code = null!;
    GameObject codePlate = null!;
    ConfermationModal question = null!;
    NameEntry codeEntry = null!;
    /// <summary>
    /// An index of the pool that lies among the saved costumes, since Choose calls Offer only below
    /// savedCount.
    /// </summary>
    int offered;
    string typedCode = "";

    void BuildPopups()
    {
        offers = Popup.Beside(Transform, "Offers");
        var plate = MenuKit.Sized(RectArea.Create("Code", offers.Panel), height: 210);
        codePlate = MenuKit.AddPlate(plate, "Plate", "well", HouseStyle.Well, 0).Transform.Parent!.GameObject;
        MenuKit.Text(plate, "COSTUMES_CODE_HINT", HouseStyle.SmallTextSize).Fitted().Area!.Stretch(24, 144, 24, 16);
        code = MenuKit.Label(plate, "", 116, Align.Centre, HouseStyle.Selected).Fitted();
        code.Area!.Stretch(24, 10, 24, 60);

        edit = MenuKit.Button(offers.Panel, "COSTUMES_EDIT", () => page.Editing.Begin(offered, EntryAt(offered)));
        share = MenuKit.Button(offers.Panel, "COSTUMES_SHARE", Share);
        unshare = MenuKit.Button(offers.Panel, "COSTUMES_UNSHARE", () =>
        {
            Saved.DeleteCloudSaveAtIndex(offered);
            // Opened anew so that the code and the buttons match the entry. The selection goes to
            // Share, because the button just pressed may now be hidden.
            Offer(offered, share);
        });
        MenuKit.Button(offers.Panel, "COSTUMES_DELETE", AskToDelete);
        MenuKit.Button(offers.Panel, "MENU_BACK", offers.Close);

        waiting = Popup.InTheMiddle(Transform, "Waiting", 1040);
        MenuKit.Heading(waiting.Panel, "COSTUMES_WAITING", 56);
        // The waiting can't be cancelled: an answer always comes, and is for the costume that was chosen.
        waiting.Cancelled = static () => { };
        question = Popup.Question(Transform);
        codeEntry = Popup.Typing(Transform, "COSTUMES_ENTER_CODE", "COSTUMES_CODE", CostumeCloudSaveLoad.LongestCode, withSpace: false);
    }

    /// <summary>
    /// Without a live first control, the selection goes to Edit.
    /// </summary>
    void Offer(int index, Control? first = null)
    {
        offered = index;
        // A code that fails IsCode counts as none, and its plate is hidden. Unsharing depends on
        // CloudData alone, so it is still offered for such an entry.
        code.Text = EntryAt(index).CloudData?.code is var known && CostumeCloudSaveLoad.IsCode(known) ? known! : "";
        codePlate.SetActive(code.Text != "");
        unshare.GameObject.SetActive(EntryAt(index).CloudData is not null);
        offers.Open(first.Live() ?? edit);
    }

    void AskToDelete()
    {
        // Closing the popup leaves offered as it is, so the answer still applies to the same
        // costume.
        offers.Close();
        question.Activate(confirmed =>
        {
            if (!confirmed) return;
            Saved.DeleteCostumeSaveAtIndex(offered);
            // The index is kept, so the selection moves to the costume now in that place: after
            // the last saved one is deleted, that is the first preset.
            Show(offered);
        }, StringLoader.LoadString("COSTUMES_DELETE_QUESTION"), EntryAt(offered).Name);
    }

    void Share()
    {
        offers.Close();
        waiting.Open();
        Saved.CloudSaveCostumeAtIndex(offered, EntryAt(offered), shared =>
        {
            // Answered is true after a failed attempt too, so the actions return in both cases,
            // unless the page was left.
            if (Answered(shared)) Offer(offered, share);
        });
    }

    void AskForCode()
    {
        // Both obstacles are checked before the popup opens, so that no code is typed in vain.
        if (CostumeCloudSaveLoad.Address is null) Complain(CloudFailure.NoService);
        else if (page.StoreIsFull) page.Say("COSTUMES_FULL", bad: true);
        else
        {
            codeEntry.Activate(Fetch, static () => { }, typedCode, isSuggestion: true);
            // There is nothing to confirm yet, and with a keyboard one can type at once.
            codeEntry.InputFieldRef.Select();
        }
    }

    void Fetch(string typed)
    {
        // A mistyped code is shown again, so that it can be corrected or replaced.
        typedCode = typed.Trim();
        codeEntry.GameObject.SetActive(false);
        waiting.Open();
        Saved.CloudLoadCostume(typedCode, (found, entry) =>
        {
            // The order matters: Answered must run even on failure, to end the waiting and report
            // the error, and entry is used only once found is true. If no index comes back,
            // nothing was stored, and typedCode is kept for the next try.
            if (!Answered(found) || !found || Saved.SetCostumeSaveAtIndex(null, entry!) is not { } index) return;
            typedCode = "";
            Show(index);
            page.SayWhenSaved();
        });
    }

    /// <summary>Ends the waiting, and reports an error. Returns false if the page has been left meanwhile.</summary>
    bool Answered(bool well)
    {
        // The answer can come after the page was left or destroyed. OnFocusLost has closed the
        // popups by then, and an error would concern nobody.
        if (this == null || !HasFocus) return false;
        waiting.Close();
        if (!well) Complain(SaveLoad.I!.CostumeSaveLoad.LastCloudFailure);
        return true;
    }

    /// <summary>
    /// A failure without a case of its own is reported as a bad answer.
    /// </summary>
    void Complain(CloudFailure failure) => page.Say(failure switch
    {
        CloudFailure.NoService => "COSTUMES_NO_SERVICE",
        CloudFailure.UnknownCode => "COSTUMES_UNKNOWN_CODE",
        CloudFailure.NoConnection => "COSTUMES_NO_CONNECTION",
        CloudFailure.TooManyShared => "COSTUMES_TOO_MANY_SHARED",
        _ => "COSTUMES_BAD_ANSWER",
    }, bad: true);
}
