using Audio;
using KZ.FSM.Bird;

namespace KZ.Game.Critters;

// The eyes and the voice of the gull. Each machine animates them for itself.
partial class BirdActor
{
    public enum TweetType { Idle, Angry }

    /// <summary>The blend shapes of eyelids and mouth. Both are open at 100.</summary>
    const int Eyelids = 0, Mouth = 1;

    const float Open = 100, BlinkTime = 0.4f;

    public GeneralAudioData? idleTweetAudioData, angryTweetAudioData, knockoutAudioData, birdFlappingAudioData;
    public float minTimeBetweenIdleTweets, maxTimeBetweenIdleTweets, minTimeBetweenAngryTweets, maxTimeBetweenAngryTweets;

    /// <summary>The distance up to which sounds are at their loudest, and the one from which they get no fainter.</summary>
    public float AudioMinDistance = 1, AudioMaxDistance = 20;

    public float blinkTimer, mouthTimer, timeBetweenTweets, triggerDelay;
    public TweetType currentTweetType;

    SkinnedRenderer? skin;

    /// <summary>Runs a step of the eyes.</summary>
    public void BlinkCheck()
    {
        if (birdMachine == null) return;
        if (birdMachine.currentStateId == BirdStateID.Unconscious)
        {
            if (skin == null) return;
            skin.SetBlend(Eyelids, 0);
            blinkTimer = 0;
            return;
        }
        if (blinkTimer <= 0)
        {
            Later(BlinkClose, BlinkTime);
            blinkTimer = StageSound.Dice.Range(0, 10f);
        }
        blinkTimer -= Clock.Step;
    }

    public void BlinkClose()
    {
        if (skin != null) skin.SetBlend(Eyelids, 0);
        Later(BlinkOpen, BlinkTime);
    }

    public void BlinkOpen()
    {
        if (skin != null) skin.SetBlend(Eyelids, Open);
    }

    /// <summary>Runs a step of the voice. The gull calls when its pause is over, and at once when its mood has changed.</summary>
    public void Tweet(TweetType type, bool skipWait = false)
    {
        if (triggerDelay > 0)
        {
            triggerDelay = Math.Max(triggerDelay - Clock.Step, 0);
            return;
        }
        if (skin == null) return;
        skin.SetBlend(Mouth, mouthTimer > 0 ? Open : 0);
        if (mouthTimer > 0) mouthTimer -= Clock.Step;
        if (type != currentTweetType || skipWait) ResetTweetTime();
        if ((timeBetweenTweets -= Clock.Step) > 0) return;

        currentTweetType = type;
        var angry = type == TweetType.Angry;
        if ((angry ? angryTweetAudioData : idleTweetAudioData).Live()?.GetClip() is not { } take || !Play(take)) return;
        triggerDelay = take.clip!.Length;
        mouthTimer = angry ? 0.3f : 0.5f;
        timeBetweenTweets = angry
            ? StageSound.Dice.Range(minTimeBetweenAngryTweets, maxTimeBetweenAngryTweets)
            : StageSound.Dice.Range(minTimeBetweenIdleTweets, maxTimeBetweenIdleTweets);
    }

    public void ResetTweetTime() => timeBetweenTweets = 0;

    // The sound comes from the body, because the gull's own object stays where it was built.
    bool Play(AudioDataResult take) =>
        CritterExtensions.Play(take, body != null ? body.Transform : Transform, AudioMinDistance, AudioMaxDistance, doppler: 1);
}
