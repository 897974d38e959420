using Costumes;
using Voriz;

namespace KZ.UI;

/// <summary>A speech bubble beside the costume editor's model, which shows the name of a newly chosen voice for a moment.</summary>
public sealed class VoiceBubble : Component
{
    const float _showTime = 1;

    static readonly Vector3 _vector3zero = Vector3.Zero, _vector3one = Vector3.One;

    public CostumeCustomization CostumeCustomization = null!;
    public Label VoiceText = null!;
    public float ScaleSpeed = 2;

    Actor.Voice _currentVoice = Actor.Voice.BOO;
    bool _scaleIn;
    float _showTimeLeft, _scaleTime;
    Routine? showing;

    public void UpdateVoice()
    {
        _currentVoice = CostumeCustomization.voice;
        VoiceText.Text = Actor.GetVoiceString(_currentVoice) ?? "";
        TriggerSpeechBubble();
    }

    /// <summary>Shows the bubble for another second.</summary>
    public void TriggerSpeechBubble()
    {
        _scaleIn = true;
        _showTimeLeft = _showTime;
        if (showing is not { Finished: false } && ActiveAndEnabled) showing = Run(ShowBubble());
    }

    public void OnVoiceSelect() => TriggerSpeechBubble();
    public void OnVoiceDeselect() => (_showTimeLeft, _scaleIn) = (-1, false);

    public void CloseSpeechBubble()
    {
        Stop(showing);
        showing = null;
        _showTimeLeft = 0;
        _scaleIn = false;
    }

    // The routine ends when the page is left, and could leave the bubble visible.
    protected override void OnEnabled()
    {
        CloseSpeechBubble();
        (_scaleTime, Transform.LocalScale) = (0, _vector3zero);
    }

    protected override void OnStarted() => UpdateVoice();

    protected override void OnFrame()
    {
        var scale = Math.Clamp(_scaleTime + (_scaleIn ? 1 : -1) * Clock.Delta * ScaleSpeed, 0, 1);
        if (CostumeCustomization.voice != _currentVoice) UpdateVoice();
        if (scale != _scaleTime) Transform.LocalScale = Vector3.Lerp(_vector3zero, _vector3one, _scaleTime = scale);
    }

    IEnumerator<Wait> ShowBubble()
    {
        while (_showTimeLeft > 0)
        {
            _showTimeLeft -= Clock.RealDelta;
            yield return Wait.NextFrame;
        }
        _scaleIn = false;
    }
}
