using KZ.Core.UI;
using KZ.Networking.Objects;

namespace Voriz;

// The name over a bruiser's head.
partial class Actor
{
    NameBarHandler? _nameBarHandler;

    /// <summary>The name tag, made when it is first asked for; null while there is no template.</summary>
    public NameBarHandler? NameBar
    {
        get
        {
            if (_nameBarHandler != null) return _nameBarHandler;
            if (UIDirector.Current.Live()?.TemplateOf(NAMEBAR_PATH).Live()?.Instantiate(parent: Transform) is not { } made) return null;
            made.Name = NAMEBAR_PATH;
            return _nameBarHandler = made.GetInChildren<NameBarHandler>();
        }
    }

    /// <summary>Lets the name tag show a record.</summary>
    public void UpdateStatusHandlerPlatform(NetBruiser record) => NameBar.Live()?.SetToNetBruiser(record);
}
