using KZ.Core.UI;
using KZ.Gamemodes;
using KZ.Networking.Objects;
using KZ.Networking.Utils;

namespace Voriz;

// The name over a bruiser's head.
partial class Actor
{
    /// <summary>Seconds that a newcomer's name shows.</summary>
    const float IntroductionTime = 5;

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

    /// <summary>In rumble the fallen come back in other clothes: their names say which of the newcomers are players.</summary>
    void IntroducePlayer()
    {
        if (IsAI || KZNetUtils.GetCurrentMode() != GameModeEnum.Rumble || NameBar.Live() is not { } name) return;
        name.ShowName = true;
        name.Later(() => name.ShowName = false, IntroductionTime);
    }
}
