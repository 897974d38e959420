using Costumes;
using KZ.Core.UI;
using KZ.UI;
using static KZ.UI.Bruisers.BruiserUtils;

namespace KZ.Content.Interface;

/// <summary>The templates of the dialogs in which one player, or eight, choose costume and colour.</summary>
static class CostumeModals
{
    public static GameObject Single()
    {
        var (modal, panel) = Modals.Begin<CostumeModalHandler>("Costume", 760, 20);
        modal.SelfTitleReference = MenuKit.Heading(panel, "COSTUME_SELECT", 60);
        var card = modal.ModalRef = CostumeCard.Build(panel);
        var confirm = modal.SelfConfirmReference = MenuKit.Button(panel, "CONFIRM");
        // Submit shares its button with Jump, so it is off until the player is ready.
        confirm.Interactable = false;
        card.OnChanged += () => confirm.Interactable = card.State == PlayerState.Ready;
        return modal.GameObject;
    }

    public static GameObject Multi()
    {
        var (modal, panel) = Modals.Begin<CostumeMultiModalHandler>("Costumes", 1500, 16);
        var title = MenuKit.Heading(panel, "COSTUME_SELECT", 68);
        modal.SelfTitleReference = title;
        RectArea[] rows = [MenuKit.ButtonRow(panel, "Cards", 16), MenuKit.ButtonRow(panel, "Cards", 16)];
        modal.ModalRefs = [.. Enumerable.Range(0, CostumeSelectModal.Controllers).Select(slot => CostumeCard.Build(rows[slot / 4]))];

        var count = modal.CountdownUI = MenuKit.Label(title.Transform, "", 150, Align.Centre, HouseStyle.Selected);
        count.Outline = new GraphicOutline(HouseStyle.Ink, new Vector2(7));
        count.Area!.Pin(new(1, 0.5f), new(1, 0.5f), new(0, 14), new(160, 190)).GameObject.SetActive(false);
        // Only the countdown presses this button, so it is hidden.
        modal.SelfConfirmReference = MenuKit.Button(panel, "CONFIRM");
        modal.SelfConfirmReference.GameObject.SetActive(false);
        return modal.GameObject;
    }
}
