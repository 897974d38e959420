using KZ.Core;

/// <summary>The objects whose voices bruisers may react to at the moment.</summary>
public static class VoiceTag
{
    public enum VoiceType
    {
        None, VoiceLaugh, VoiceKnockout, VoiceDeath, VoiceDeathFalling, VoiceBreak, VoiceMeh, VoiceBudBud, VoiceMungy, VoiceVert,
    }

    static readonly TagRegistry<VoiceType> voiceTags = new();

    public static void SetVoiceTag(GameObject go, VoiceType type) => voiceTags.Set(go, type);

    public static void RemoveVoiceObject(GameObject go) => voiceTags.Remove(go);

    public static GameObject? GetClosestVoiceTag(Vector3 position, out VoiceType outType) =>
        voiceTags.Closest(position, static type => type != VoiceType.None, out outType);

    /// <summary>The nearest tagged object within an angle, in degrees, around the onlooker's line of sight.</summary>
    public static GameObject? GetClosestVoiceTagInFov(Transform onlooker, float maxFov, out VoiceType outType) =>
        voiceTags.Closest(onlooker.Position, static type => type != VoiceType.None, out outType, onlooker, maxFov);

    internal static void ResetStatics() => voiceTags.Clear();
}
