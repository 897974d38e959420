namespace LV.CorePlatform.Utils;

/// <summary>Lets the game refuse what a platform is about to do.</summary>
public static class Requests
{
    public delegate bool PlatromVoiceConnectionDel(BaseUserInfo userInfo);

    public static PlatromVoiceConnectionDel? VoiceConnectionAttempt;

    /// <summary>Whether a user may be heard; without a hook everybody may.</summary>
    public static bool GetVoiceConnectionAttemptResult(BaseUserInfo userInfo) => VoiceConnectionAttempt?.Invoke(userInfo) ?? true;

    internal static void ResetStatics() => VoiceConnectionAttempt = null;
}
