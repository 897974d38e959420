using Costumes;
using Voriz;

namespace KZ.UI;

/// <summary>The costume editor's row for the voice. Left and right change the voice, and the model plays a sample.</summary>
public sealed class VoiceSelection : Component
{
    public CostumeCustomization CostumeCustomization = null!;
    public ControllerButtons ControllerButtons = null!;
    public EffectsHandeler.VoiceType PreviewType;
    public Actor.Voice DefaultVoice;
    public Actor.Voice[] AllowedVoices = [];

    /// <summary>Makes the model shake while it laughs.</summary>
    public bool ForceActorEmotes = true;

    public SelectedMenuInputEvent selectedMenuInputEvent = null!;

    /// <summary>The sounds of the model. The editor creates a new model for each visit.</summary>
    public EffectsHandeler? EffectsHandeler => CostumeCustomization.actorInstance.Live()?.effectsHandeler;

    public void Selected()
    {
        if (!IsValidVoice(CostumeCustomization.voice)) ResetVoice();
        Preview();
    }

    public void ChangeVoice(MoveDirection direction)
    {
        if (direction is MoveDirection.Left or MoveDirection.Right)
            CostumeCustomization.Voice = GetNextAllowedVoice(CostumeCustomization.voice, previous: direction == MoveDirection.Left);
        Preview();
    }

    public IEnumerator<Wait> ChangeVoiceRoutine(MoveDirection direction)
    {
        ChangeVoice(direction);
        yield return Wait.NextFrame;
    }

    public void ResetVoice() => CostumeCustomization.Voice = DefaultVoice;

    public bool IsValidVoice(Actor.Voice voice) => Array.IndexOf(AllowedVoices, voice) >= 0;

    /// <summary>The next or previous voice in the list, which wraps round; the default for a voice that isn't listed.</summary>
    public Actor.Voice GetNextAllowedVoice(Actor.Voice voice, bool previous) => Array.IndexOf(AllowedVoices, voice) is >= 0 and var place
        ? AllowedVoices[(place + (previous ? AllowedVoices.Length - 1 : 1)) % AllowedVoices.Length]
        : DefaultVoice;

    protected override void OnCreated()
    {
        selectedMenuInputEvent.OnInputDown += OnInputDown;
        ControllerButtons.Change += ChangeVoice;
        ControllerButtons.Selected += Selected;
    }

    protected override void OnStarted() => CostumeCustomization.Voices = AllowedVoices.Length;

    protected override void OnFrame()
    {
        if (ForceActorEmotes && EffectsHandeler != null) CostumeCustomization.actorInstance!.movementHandeler?.Emote();
    }

    protected override void OnDestroyed()
    {
        selectedMenuInputEvent.OnInputDown -= OnInputDown;
        ControllerButtons.Change -= ChangeVoice;
        ControllerButtons.Selected -= Selected;
    }

    void OnInputDown(int input)
    {
        if (input == SelectedMenuInputEvent.Reset) ResetVoice();
    }

    void Preview() => EffectsHandeler.Live()?.VoiceBox(PreviewType, force: true);
}
