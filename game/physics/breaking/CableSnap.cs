using Audio;
using static Audio.AudioMixerController;

namespace KZ.Misc;

/// <summary>What cables and ropes have in common when they part.</summary>
public static class CableSnap
{
    /// <summary>Flicks a link loose.</summary>
    public static void Kick(Body? link)
    {
        var dice = Dice.Shared;
        link.Live()?.Push(new Vector3(dice.Range(-1f, 1f), dice.Range(-1f, 1f), dice.Range(-1f, 1f)), PushKind.Velocity);
    }

    /// <summary>An index into a list that is not empty. The last entry is drawn only when it is the only one.</summary>
    public static int AnyButLast(Dice dice, int count) => dice.Range(0, Math.Max(count - 1, 0));

    /// <summary>Plays one of some clips at a link, on this machine.</summary>
    public static void Play(AudioClip[] clips, Transform link, (float Least, float Most) pitch, float maxDistance, MixerGroup group)
    {
        if (clips.Length == 0 || !AudioController.HasInstance) return;
        AudioController.Instance.Play3DAt(clips[AnyButLast(StageSound.Dice, clips.Length)], link,
            pitch: StageSound.Dice.Range(pitch.Least, pitch.Most), maxDistance: maxDistance, mixerGroup: StageSound.GroupOf(group));
    }
}
