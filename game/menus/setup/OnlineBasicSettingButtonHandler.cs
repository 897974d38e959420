using KZ.UI.Online;
using KZ.UI.Widgets;
using static KZ.UI.Online.BasicOnlineApplicator;

namespace KZ.UI;

/// <summary>Changes a setting of the quick match with left and right.</summary>
public sealed class OnlineBasicSettingButtonHandler : Component, ITakesMove
{
    public BasicOnlineApplicator? _gameApplicator;
    public Setting _targetSetting = Setting.GameMode;

    // Set by some pages; unused here.
    public bool _changeReplacer = true;
    public GameObject? _disableParent;
    public TextReplacer? _titleReplacer, _textReplacer;
    public Label? _text;

    public void IncrementValue() => _gameApplicator.Live()?.ChangeValue(_targetSetting, 1);
    public void DecrementValue() => _gameApplicator.Live()?.ChangeValue(_targetSetting, -1);

    public void OnMove(MoveEvent e)
    {
        if (e.Direction == MoveDirection.Right) IncrementValue();
        else if (e.Direction == MoveDirection.Left) DecrementValue();
    }

    // The page displays the values itself.
    public void OnUpdateSettings(Setting setting) { }
    public void ChangeSetting(Setting target, string titleText, bool replacer) { }
}
