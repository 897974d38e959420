using KZ.Core.UI;
using KZ.Gamemodes;
using KZ.Networking.Objects;
using KZ.Networking.Utils;

namespace Voriz;

// The name tag over a bruiser's head.
partial class Actor
{
    /// <summary>The seconds for which the name of a new bruiser shows.</summary>
    const float IntroductionTime = 5;

    NameBarHandler? _nameBarHandler;

    /// <summary>The name tag, created on first use. Null while there is no template for it.</summary>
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

    /// <summary>Shows the name of a player's record.</summary>
    public void UpdateStatusHandlerPlatform(NetBruiser record) => NameBar.Live()?.SetToNetBruiser(record);

    /// <summary>
    /// Shows the names of players when they enter a rumble. There the fallen return in other costumes, among computer bruisers.
    /// </summary>
    void IntroducePlayer()
    {
        if (IsAI || KZNetUtils.GetCurrentMode() != GameModeEnum.Rumble || NameBar.Live() is not { } name) return;
        name.ShowName = true;
        name.Later(() => name.ShowName = false, IntroductionTime);
    }
}
