using KZ.Gamemodes;

namespace KZ.Networking.Utils;

/// <summary>What the game's parts ask about the session.</summary>
public static class KZNetUtils
{
    /// <summary>The mode that is played. Without rounds everybody is free to do as they like.</summary>
    public static GameModeEnum GetCurrentMode() => GameModeEnum.Libre;
}
