using LV.CorePlatform.Utils.Data;

namespace LV.CorePlatform.Utils;

/// <summary>What a platform must know of the game's sessions.</summary>
public static class Network
{
    static PlatformNetworkDatabase? _ratingInfomation;

    public static void NetworkSetup(string? databaseLocation = null) =>
        Random.LoadTable(databaseLocation, "Platform/NetworkData", ref _ratingInfomation);

    internal static void ResetStatics() => _ratingInfomation = null;
}
