/*
 * Picks the picture before Initialise sets the texts: a key that the picture table lacks is
 * replaced by a default key, chosen by the dialog's type.
 */
namespace KZ.Core.UI;

/// <summary>A notice with a picture. Parameter: the key of the picture.</summary>
public sealed class ModalImageText : ModalHandler
{
    public const string IMAGE_MODAL_DEFAULT = "IMAGE_MODAL_DEFAULT", DISCONNECT_DEFAULT = "DISCONNECT_DEFAULT";

    public LocalizeTextureWithAspectRatioEvent? _imageHandler;

    public override void PreInitialise(List<object?>? parameters)
    {
        if (_imageHandler == null) _imageHandler = Get<LocalizeTextureWithAspectRatioEvent>();
        // Without a string as the first parameter, the template's picture stays.
        if (_imageHandler == null || parameters is not [string key, ..]) return;
        var fallback = TypeFlag == ModalType.Disconnect ? DISCONNECT_DEFAULT : IMAGE_MODAL_DEFAULT;
        _imageHandler.SetAssetEntryKey(_imageHandler.TableContainsEntryForKey(key) ? key : fallback);
    }
}
