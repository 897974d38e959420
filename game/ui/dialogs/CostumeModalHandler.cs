using Costumes;
using static KZ.UI.Bruisers.BruiserUtils;

namespace KZ.Core.UI;

/// <summary>A dialog in which a player chooses costume and colour. Parameter: the controller number, 0 by default.</summary>
public sealed class CostumeModalHandler : ModalHandler
{
    /// <summary>The key of the dialog's template.</summary>
    public const string Key = "CostumeModal";

    public CostumeSelectModal ModalRef = null!;

    public override void PreInitialise(List<object?>? parameters)
    {
        if ((parameters is [var only] ? only : 0) is not (int controller and >= 0 and < CostumeSelectModal.Controllers))
        {
            ReportWrongParameters();
            return;
        }
        GlobalCamera.Current.Live()?.EnableTargetOverride();
        ModalRef.Initialise(controller, null);
    }

    /// <summary>
    /// Cancel shares its button with Duck, so it closes the dialog only while the player has not joined. This confirms nothing.
    /// </summary>
    protected override void Cancel()
    {
        if (ModalRef.State == PlayerState.InActive) Dismiss();
    }
}
