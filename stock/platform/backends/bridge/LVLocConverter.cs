using KZ.Data;

namespace LV.CorePlatform.LVPlatform;

/// <summary>Gives the platform library's texts in the player's language.</summary>
public sealed class LVLocConverter
{
    /// <summary>The game's key for one of the library's codes, or null.</summary>
    public string? LVtoKZCode(string code) => code switch
    {
        "LOBBY_INVITE_MESSAGE" => "MENU_ONLINE_JOIN_INVITE",
        "LOBBY_INVITE_PICKER" => "LOBBY_INVITE_TITLE",
        "LOBBY_SESSION_CODE_NAME" => "MENU_ONLINE_TITLE",
        "LOBBY_SESSION_CODE_STATUS" => "LOADSCREEN_TITLE_CREW",
        "STORAGE_SAVE_CANCEL" => "LOCAL_DATA_SAVE_CANCEL",
        "STORAGE_SAVE_RETRY" => "LOCAL_DATA_SAVE_RETRY",
        "STORAGE_SAVE_CORRUPTDELETERETRY" => "LOCAL_DATA_DELETE_CORRUPT",
        "STORAGE_LOAD_RETRY" => "LOCAL_DATA_LOAD_RETRY",
        "STORAGE_LOAD_CONTINUEWITHOUT" => "LOCAL_DATA_LOAD_CONTINUE_WITHOUT",
        "STORAGE_LOAD_CORRUPTRETRY" => "LOCAL_DATA_LOAD_CORRUPTED",
        "USER_ONLINE_CONNECTION" => "FAILED_USER_ONINE_GENERAL_CONNECTION",
        "USER_ONLINE_USER_LOST" => "JOINED_FOR_NONE_INITIAL_USERID",
        "USER_ONLINE_AGE_RATING" => "FAILED_USER_ONINE_AGE_RESTRICTION",
        "USER_ONLINE_VERSION" => "FAILED_USER_ONINE_UPDATE_NEEDED",
        _ => null,
    };

    /// <summary>An unknown code comes back as it is. The parameters are not used.</summary>
    public string? LocaliseLogic(string code, int parameterCount, params object?[]? parameters) =>
        LVtoKZCode(code) is { } key ? StringLoader.LoadString(key) : code;

    /// <summary>The same: the language that is asked for is not used either.</summary>
    public string? TargetedLocaliseLogic(string language, string code, int parameterCount, params object?[]? parameters) =>
        LocaliseLogic(code, parameterCount, parameters);
}
