using Costumes;
using static KZ.UI.Bruisers.BruiserUtils;

namespace KZ.Core.UI;

/// <summary>A dialog in which one player chooses costume and colour. Its one parameter is the controller; without it, 0.</summary>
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

    /// <summary>Cancel shares its button with Duck, so it only closes a dialog whose card is empty. That confirms nothing.</summary>
    protected override void Cancel()
    {
        if (ModalRef.State == PlayerState.InActive) Dismiss();
    }
}
