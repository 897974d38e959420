using KZ.Gamemodes;
using KZ.Networking.Model;
using KZ.Networking.Objects;
using Skein.Utils;

namespace KZ.Networking.Utils;

/// <summary>What the game's parts ask about the session.</summary>
public static class KZNetUtils
{
    /// <summary>The mode that is played. Without a configured one everybody is free to do as they like.</summary>
    public static GameModeEnum GetCurrentMode() =>
        NetUtils.GetNetStringItem("GAME_CONFIG_MODE") is { } id ? GameModeHelpers.GamemodeIDToEnum(id) : GameModeEnum.Libre;

    /// <summary>The crew of that number, or none.</summary>
    public static NetCrew? GetCrewByID(int id)
    {
        var crews = NetUtils.Model.Live()?.GetCollection<NetCrew>(KZModelKeys.NET_CREWS)?.FindAll(crew => crew.CrewID == id) ?? [];
        if (crews.Count > 1) LogLV.LogFormatE("Multiple crews with same ID ({0}) found. This should not happen!", id);
        return crews.Count == 1 ? crews[0] : null;
    }
}
