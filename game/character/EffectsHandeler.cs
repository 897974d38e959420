/*
 * Keeps the eyelids of a bruiser as a number and marks its object with a voice tag that others
 * nearby can find. UpdateFaceState needs the actor and works through blink and blinkDelay, which
 * carry over from frame to frame. TagVoice sets the tag and schedules its removal, and disabling
 * the component removes it too.
 */
using Wire;

namespace Voriz;

/// <summary>Makes a bruiser heard and gives it a face: body sounds, voice lines, and eyelids.</summary>
public sealed class EffectsHandeler : NetworkBehaviour
{
    public enum SoundType
    {
        Hurt, KO, Death, LightImpactFoot, HeavyImpactFoot, LightImpactLimb, HeavyImpactLimb, LightImpactBody, HeavyImpactBody,
        LightImpactHead, HeavyImpactHead, Drag, GrabEnter, GrabExit, HitGround, ArmSwing, Jump,
    }

    public enum VoiceType
    {
        DeathDefault, DeathFalling, Knockout, Laugh, NieNie, UU, Mungy, BudBud, Meh, Exert, Victory, Vert, Da, Dee, Doh,
    }

    public Actor actor = null!;

    /// <summary>How far the eyelids are closed, from 0 to 100.</summary>
    public float blink;

    /// <summary>
    /// Seconds until the next blink; zero or less starts one on the next update.
    /// </summary>
    float blinkDelay;

    public void AudioEvent(SoundType soundType, Vector3 position, float pitch, float volume) { }
    public void VoiceBox(VoiceType voiceType, bool force) { }
    public void Laugh() => VoiceBox(VoiceType.Laugh, false);
    public void NieNie() => VoiceBox(VoiceType.NieNie, false);
    public void UU() => VoiceBox(VoiceType.UU, false);
    public void Meh() => VoiceBox(VoiceType.Meh, false);
    public void Mungy() => VoiceBox(VoiceType.Mungy, false);
    public void BudBud() => VoiceBox(VoiceType.BudBud, false);
    public void Vert() => VoiceBox(VoiceType.Vert, false);
    public void Da() => VoiceBox(VoiceType.Da, false);
    public void Dee() => VoiceBox(VoiceType.Dee, false);
    public void Doh() => VoiceBox(VoiceType.Doh, false);

    /// <summary>Marks this bruiser's voice for others to answer, for a moment.</summary>
    public void TagVoice(VoiceTag.VoiceType type, float seconds = 0.1f)
    {
        VoiceTag.SetVoiceTag(GameObject, type);
        Later(ResetVoiceBoxTag, seconds);
    }

    public void ResetVoiceBoxTag() => VoiceTag.RemoveVoiceObject(GameObject);
    public void UnlockVoiceBox() { }

    /// <summary>Moves the eyelids; once a frame.</summary>
    public void UpdateFaceState()
    {
        if (actor.IsLimp)
        {
            // Clearing the delay makes the first update after waking start a blink, so the eyes
            // open from shut.
            blink = 100;
            blinkDelay = 0;
        }
        else if (blinkDelay <= 0)
        {
            // The lids shut within one frame and open over the following ones; the next blink
            // comes 1 to 8 seconds later.
            blinkDelay = Dice.Shared.Range(1f, 8f);
            blink = 100;
        }
        else
        {
            blinkDelay -= Clock.Delta;
            // Opens at 400 a second, so from shut to fully open in a quarter of a second. The
            // modifier sets how far: at 0.7 the lids stop at 30. It must not be negative, since
            // Math.Clamp throws when the lower bound exceeds 100.
            blink = Math.Clamp(blink - 400 * Clock.Delta, (1 - actor.inputSpamForceModifier) * 100, 100);
        }
    }

    /// <summary>
    /// Removes the tag at once, without waiting for the scheduled removal.
    /// </summary>
    protected override void OnDisabled() => ResetVoiceBoxTag();
}
