using Audio;
using Costumes;
using Voriz;

namespace KZ.UI;

/// <summary>A panel with a button for each voice. Selecting a button plays a sample; submitting it chooses the voice.</summary>
public sealed class UserSelectableVoice : Component
{
    public delegate void Callback();

    public CostumeCustomization CostumeCustomizationRefrence = null!;

    /// <summary>The parent of the buttons.</summary>
    public Transform Items = null!;

    public GameObject SelectableVoicePanel = null!;

    /// <summary>Set by the page; the panel doesn't use them.</summary>
    public Button? Back, _lastActiveButton;

    /// <summary>The template of a button with a label.</summary>
    public Template VoiceButton = null!;

    public MoveSelectedButtonTo MoveSelectedButtonTo = null!;
    public Actor.Voice DefaultVoice;
    public Actor.Voice[] AllowedVoices = [];

    /// <summary>The sounds of each voice, in the order of <see cref="Actor.Voice"/>.</summary>
    public VoicePack[] voicePack = [];

    public AudioSource Speaker = null!;

    readonly List<Button> _voiceButtons = [];
    readonly Dice dice = Dice.Own("Voice samples");
    Callback? _callback;
    string _originalVoice = "";

    /// <summary>
    /// Opens the panel with the current voice selected. The callback runs when the panel closes, with or without a choice.
    /// </summary>
    public void ActivateUserVoiceSelection(Callback? callback)
    {
        _callback = callback;
        _originalVoice = Actor.GetVoiceString(CostumeCustomizationRefrence.voice) ?? Actor.GetVoiceString(DefaultVoice)!;
        SelectableVoicePanel.SetActive(true);
        _voiceButtons.Find(button => button.Get<VoiceSelectEvent>()!.Voice == _originalVoice).Live()?.Select();
    }

    /// <summary>Plays a random laugh of the voice, except its last.</summary>
    public void OnSelect(string voice)
    {
        if (!Enum.TryParse<Actor.Voice>(voice, out var named)) return;
        if (voicePack.ElementAtOrDefault((int)named).Live()?.laugh is not { Count: > 0 } laughs) return;
        Speaker.Clip = laughs[dice.Range(0, Math.Max(laughs.Count - 1, 1))];
        Speaker.SpatialBlend = 1;
        Speaker.DopplerLevel = 0;
        if (AudioController.HasInstance) AudioController.Instance.SetAudiosourceVolume(VolumeLevels.SoundType.Vocal, 0.5f, Speaker);
        Speaker.Play();
    }

    public void OnSubmit(string voice)
    {
        CostumeCustomizationRefrence.Voice = Actor.GetVoiceFromString(voice);
        _callback?.Invoke();
        SelectableVoicePanel.SetActive(false);
    }

    public void OnCancel() => OnExit();

    /// <summary>Closes the panel and restores the voice from before.</summary>
    public void OnExit() => OnSubmit(_originalVoice);

    /// <summary>Creates the buttons in the order of <see cref="Actor.Voice"/>.</summary>
    public void SetupUserColorButtons()
    {
        foreach (var voice in Enum.GetValues<Actor.Voice>().Intersect(AllowedVoices)) CreateVoiceButton(Actor.GetVoiceString(voice)!);
        MoveSelectedButtonTo.UpdateButtonsList(_voiceButtons);
    }

    public void CreateVoiceButton(string voice)
    {
        var made = VoiceButton.Instantiate(parent: Items)!;
        made.Transform.LocalPosition = default;
        made.Transform.LocalRotation = Quaternion.Identity;
        made.Transform.LocalScale = Vector3.One;
        made.Name = voice;
        var button = made.Get<Button>()!;
        button.Caption().ShowVerbatim(voice);
        _voiceButtons.Add(button);

        var events = made.Add<VoiceSelectEvent>(events => events.Voice = voice);
        events.Selected += OnSelect;
        events.Submit += OnSubmit;
        events.Cancel += OnCancel;
        made.SetActive(true);
    }

    protected override void OnStarted() => SetupUserColorButtons();
}
