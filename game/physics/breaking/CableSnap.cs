using Audio;
using static Audio.AudioMixerController;

namespace KZ.Misc;

/// <summary>The effects of a cable or rope that breaks.</summary>
public static class CableSnap
{
    /// <summary>Kicks a link in a random direction.</summary>
    public static void Kick(Body? link)
    {
        var dice = Dice.Shared;
        link.Live()?.Push(new Vector3(dice.Range(-1f, 1f), dice.Range(-1f, 1f), dice.Range(-1f, 1f)), PushKind.Velocity);
    }

    /// <summary>A random index into a list that is not empty. The last entry is chosen only when there is no other.</summary>
    public static int AnyButLast(Dice dice, int count) => dice.Range(0, Math.Max(count - 1, 0));

    /// <summary>Plays a random clip at a link, on this machine only.</summary>
    public static void Play(AudioClip[] clips, Transform link, (float Least, float Most) pitch, float maxDistance, MixerGroup group)
    {
        if (clips.Length == 0 || !AudioController.HasInstance) return;
        AudioController.Instance.Play3DAt(clips[AnyButLast(StageSound.Dice, clips.Length)], link,
            pitch: StageSound.Dice.Range(pitch.Least, pitch.Most), maxDistance: maxDistance, mixerGroup: StageSound.GroupOf(group));
    }
}
