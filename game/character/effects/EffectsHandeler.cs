using Audio;
using KZ.Online;
using Wire;

namespace Voriz;

/// <summary>Plays the body sounds and voice lines of a bruiser, and moves its face.</summary>
public sealed partial class EffectsHandeler : NetworkBehaviour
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

    /// <summary>Decides whether a sound plays soon after another one, and how loud it is.</summary>
    /// <param name="Patience">The seconds of the last sound's silence that may still be left. A sound with a value below 0 never
    /// plays.</param>
    readonly record struct SoundRule(float Patience, float Volume);

    const int kRpcRpcClientAudioEvent = 2146931786, kRpcRpcVoiceBox = 1042617332;

    /// <summary>The seconds after a sound in which the bruiser makes no further small noises.</summary>
    const float SilenceAfterSound = 0.3f;

    const float MinDistance = 4, MaxDistance = 1000;

    /// <summary>The blend shape of the head that closes the eyes.</summary>
    const int EyesClosed = 3;

    public Actor actor = null!;

    /// <summary>How far the eyelids are closed, from 0 to 100.</summary>
    public float blink;

    /// <summary>The mixer groups of knock-out cries, and of all other lines. Null means the mixer's usual ones.</summary>
    public AudioGroup? physicalAudioMixerGroup, vocalsAudioMixerGroup;

    readonly Action resetTag, unlock, answer;
    SkinnedRenderer? headMesh;
    internal Face? face;
    float blinkDelay, audioDelay;

    /// <summary>Whether a line is being spoken. Other lines are dropped meanwhile, unless they are forced.</summary>
    public bool talking { get; private set; }

    VoiceType answerLine;

    static EffectsHandeler()
    {
        RegisterRpcDelegate<EffectsHandeler>(kRpcRpcClientAudioEvent, static (effects, reader) =>
        {
            var type = (SoundType)reader.ReadInt32();
            var place = reader.ReadVector3();
            var (pitch, volume) = (reader.ReadSingle(), reader.ReadSingle());
            // The host has already played the sound.
            if (!NetworkServer.active) effects.AudioEvent(type, place, pitch, volume);
        });
        RegisterRpcDelegate<EffectsHandeler>(kRpcRpcVoiceBox, static (effects, reader) =>
            effects.VoiceBox((VoiceType)reader.ReadInt32(), reader.ReadBoolean()));
    }

    public EffectsHandeler()
    {
        resetTag = ResetVoiceBoxTag;
        unlock = UnlockVoiceBox;
        answer = () => VoiceBox(answerLine, false);
    }

    static Dice Dice => Dice.Shared;

    /// <summary>
    /// Whether sounds are sent to clients. The bruisers of developers' tools are unknown to the network, and are heard on this machine
    /// only.
    /// </summary>
    bool TellsClients => NetworkServer.active && !actor.IgnoreNetworkSetup;

    /// <summary>The source of the voice. The root is no use for that, because it stays at the spawn point.</summary>
    GameObject Mouth => actor.bodyHandeler.Head.PartTransform.GameObject;

    /// <summary>Plays a body sound, unless the bruiser has just made another one.</summary>
    /// <param name="pitch">A divisor: smaller values sound higher.</param>
    public void AudioEvent(SoundType soundType, Vector3 position, float pitch, float volume)
    {
        if (TellsClients && !NetworkClient.active)
        {
            SendSound(soundType, position, pitch, volume);
            return;
        }
        var rule = RuleOf(soundType);
        if (audioDelay > rule.Patience || rule.Patience < 0 || !actor.DrawBruiser) return;
        audioDelay = SilenceAfterSound;
        if (sounds[(int)soundType] is not { Count: > 0 } clips) return;

        if (TellsClients && KZConexionDirecta.AnfitrionEnRed && SonidoParaClientes(soundType))
            SendSound(soundType, position, pitch, volume);
        var playedPitch = Math.Clamp(Clock.Scale / pitch, 0.5f, 1.5f) + 0.2f - 0.05f * Dice.Range(0.1f, 1f);
        if (AudioController.Instance.Live() is not { } audio) return;
        audio.Play3DAt(clips[Dice.Range(0, clips.Count)], position, volume: Math.Clamp(volume * rule.Volume, 0, 2),
            pitch: playedPitch, minDistance: MinDistance, maxDistance: MaxDistance);
    }

    static SoundRule RuleOf(SoundType type) => type switch
    {
        SoundType.LightImpactFoot or SoundType.LightImpactLimb => new(0, 0.125f),
        SoundType.HeavyImpactFoot or SoundType.HeavyImpactLimb => new(0.1f, 0.125f),
        SoundType.LightImpactBody or SoundType.LightImpactHead => new(0, 0.25f),
        SoundType.HeavyImpactBody or SoundType.HeavyImpactHead => new(0.1f, 0.5f),
        SoundType.GrabEnter => new(0.2f, 0.25f),
        SoundType.GrabExit => new(0.28f, 0.25f),
        SoundType.HitGround or SoundType.ArmSwing or SoundType.Jump => new(0.28f, 0.125f),
        SoundType.Drag => new(0, 1),
        SoundType.KO or SoundType.Death => new(float.PositiveInfinity, 1),
        _ => new(-1, 0),
    };

    /// <summary>Whether a sound is sent to other machines. Small noises are not worth a message.</summary>
    public static bool SonidoParaClientes(SoundType tipo) => tipo is SoundType.KO or SoundType.Death or SoundType.HeavyImpactLimb or
        SoundType.LightImpactBody or SoundType.HeavyImpactBody or SoundType.LightImpactHead or SoundType.HeavyImpactHead;

    void SendSound(SoundType type, Vector3 position, float pitch, float volume)
    {
        var writer = StartRpc(kRpcRpcClientAudioEvent);
        writer.Write((int)type);
        writer.Write(position);
        writer.Write(pitch);
        writer.Write(volume);
        SendRPCInternal(writer, Transport.ReliableChannel, "RpcClientAudioEvent");
    }

    /// <summary>Speaks a line with the bruiser's own voice.</summary>
    public void VoiceBox(VoiceType voiceType, bool force)
    {
        if (!isClient && NetworkClient.active && TellsClients)
        {
            var writer = StartRpc(kRpcRpcVoiceBox);
            writer.Write((int)voiceType);
            writer.Write(force);
            SendRPCInternal(writer, Transport.ReliableChannel, "RpcVoiceBox");
            return;
        }
        if ((talking && !force) || !actor.DrawBruiser) return;
        if (Lines(voiceType) is not { } clips) return;

        var clip = clips[Dice.Range(0, clips.Count)];
        if (voiceType == VoiceType.Laugh) actor.movementHandeler.SetEmote(MovementHandeler.EmoteType.Laugh, clip.Length);
        var knockedOut = voiceType == VoiceType.Knockout;
        var group = knockedOut
            ? GroupOr(physicalAudioMixerGroup, AudioMixerController.MixerGroup.SFX)
            : GroupOr(vocalsAudioMixerGroup, AudioMixerController.MixerGroup.Voices);
        if (AudioController.Instance.Live() is not { } audio) return;
        audio.Play3DAt(clip, actor.bodyHandeler.Head.PartTransform, VolumeLevels.SoundType.Vocal,
            volume: knockedOut ? 0.9f : 0.5f, minDistance: MinDistance, maxDistance: MaxDistance, mixerGroup: group);
        talking = true;
        CancelLater(unlock);
        Later(resetTag, clip.Length + 0.1f);
        Later(unlock, clip.Length + 0.2f);
    }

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

    /// <summary>The clips of a line in the bruiser's voice. Null, with a warning, when there are none.</summary>
    IReadOnlyList<AudioClip>? Lines(VoiceType type)
    {
        var voice = actor.voice;
        if (actor.VoicePack.Live() is not { } pack)
            LogLV.LogFormatW("[EffectHandler] No voice pack for voice {0} ({1})", voice, (int)voice);
        else if (type is VoiceType.Exert or VoiceType.Victory || !Enum.IsDefined(type))
            LogLV.LogFormatW("[EffectHandler] No voice type in handler for {0} ({1})", type, (int)type);
        else if (pack.Lines(type) is not { Count: > 0 } clips)
            LogLV.LogFormatW("[EffectHandler] No voice clip voice '{0} ({1})' tpy '{2} ({3})'", voice, (int)voice, type, (int)type);
        else
            return clips;
        return null;
    }

    static AudioGroup? GroupOr(AudioGroup? own, AudioMixerController.MixerGroup usual) =>
        own is null && AudioMixerController.HasInstance ? AudioMixerController.Instance.GetMixerGroup(usual) : own;

    /// <summary>Speaks a line after a delay, as an answer to another bruiser. Only one answer can be pending.</summary>
    public void AnswerWith(VoiceType line, float delay)
    {
        if (IsPending(answer)) return;
        answerLine = line;
        Later(answer, delay);
    }

    /// <summary>Marks the voice of this bruiser for a moment, so that others can react to it.</summary>
    public void TagVoice(VoiceTag.VoiceType type, float seconds = 0.1f)
    {
        VoiceTag.SetVoiceTag(Mouth, type);
        Later(resetTag, seconds);
    }

    public void ResetVoiceBoxTag() => VoiceTag.RemoveVoiceObject(Mouth);

    /// <summary>Allows the bruiser to speak again.</summary>
    public void UnlockVoiceBox() => talking = false;

    /// <summary>Updates the face. Called once a frame.</summary>
    public void UpdateFaceState()
    {
        if (actor.IsLimp)
        {
            blink = 100;
            blinkDelay = 0;
        }
        else if (blinkDelay <= 0)
        {
            blinkDelay = Dice.Range(1f, 8f);
            blink = 100;
        }
        else
        {
            blinkDelay -= Clock.Delta;
            blink = Math.Clamp(blink - 400 * Clock.Delta, (1 - actor.inputSpamForceModifier) * 100, 100);
        }
        var dozes = actor.controlHandeler is { idle: true, run: true, idleTimer: >= 25 };
        if (headMesh != null) headMesh.SetBlend(EyesClosed, dozes ? 100 : blink);
        face?.Update();
    }

    protected override void OnStarted()
    {
        headMesh = actor.bodyHandeler.MeshHead.PartRenderer as SkinnedRenderer;
        if (headMesh != null) face = new Face(actor, headMesh);
    }

    protected override void OnFrame()
    {
        if (audioDelay > 0) audioDelay -= Clock.Delta;
    }

    protected override void OnDisabled() => ResetVoiceBoxTag();
}
