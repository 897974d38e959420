/*
 * Carries one cup from the menu to a click: the button's Clicked leads to OnButtonPress, which
 * hands the card itself to the registered callbacks, so that they can read RotationCupName.
 */
using KZ.UI;

/// <summary>The card of a cup: a button with the cup's title and its stages.</summary>
public sealed class PlaylistElementDataHolder : Component
{
    public delegate void OnPlaylistButtonPressed(PlaylistElementDataHolder element);

    public string RotationCupName = "";
    public LocalisedText CupTitle = null!;
    public LocalisedText[] CupStageElements = [];

    event OnPlaylistButtonPressed? OnButtonPressEvent;

    public Button button => Get<Button>()!;

    public void RegisterButtonEvent(OnPlaylistButtonPressed callback) => OnButtonPressEvent += callback;
    public void DeRegisterButtonEvent(OnPlaylistButtonPressed callback) => OnButtonPressEvent -= callback;
    public void OnButtonPress() => OnButtonPressEvent?.Invoke(this);

    /// <summary>
    /// Clears the cup's name along with the texts, since cards are reused for other cups.
    /// </summary>
    public void EmptyUI()
    {
        CupTitle.Code = RotationCupName = "";
        foreach (var line in CupStageElements) line.Code = "";
    }

    protected override void OnCreated() => button.Clicked.Add(OnButtonPress);
}
