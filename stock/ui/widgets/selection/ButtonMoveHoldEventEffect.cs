using KZ.Input;

namespace KZ.Core.UI.Misc;

/// <summary>While its control is selected, a stick or pad held to the side tells again and again, by default twice a second.</summary>
public sealed class ButtonMoveHoldEventEffect : Component, ITakesSelect, ITakesDeselect
{
    /// <summary>How far a hold must be pushed to begin, and to go on.</summary>
    const float Begins = 0.5f, GoesOn = 0.2f;

    const int Nobody = -2;

    /// <summary>Hears holds to the right, and to the left.</summary>
    public bool postiveInput, negativeInput;

    /// <summary>Seconds from the first to the second call of a hold, and the factor of each further gap.</summary>
    public float callStartSpeed = 0.5f, callSpeedEffect = 1;

    public readonly Bindable<bool> MoveEventsCalled = new();

    float _holdTime, _callTrigger;
    int _playerHolding = Nobody;
    bool _selected;

    public void OnSelect(InterfaceEvent e) => _selected = true;
    public void OnDeselect(InterfaceEvent e) => _selected = false;

    protected override void OnFrame()
    {
        if (!_selected || !EngineInputSystemManager.HasInstance) return;
        if (_playerHolding < 0 && !FindHolder()) return;
        if (!Navigates(_playerHolding, out var push)) return;
        if (!Held(push, GoesOn))
        {
            (_playerHolding, _holdTime) = (Nobody, 0);
            return;
        }
        _holdTime -= Clock.RealDelta;
        if (_holdTime > 0) return;
        _holdTime = _callTrigger;
        _callTrigger *= callSpeedEffect;
        MoveEventsCalled.Raise(true);
    }

    bool FindHolder()
    {
        for (var player = 0; Navigates(player, out var push); player++)
        {
            if (!Held(push, Begins)) continue;
            (_playerHolding, _callTrigger) = (player, callStartSpeed);
            return true;
        }
        return false;
    }

    bool Held(float push, float least) => postiveInput && push > least || negativeInput && push < -least;

    static bool Navigates(int player, out float push)
    {
        push = 0;
        if (!EngineInputSystemManager.Instance.TryGetUser(player, out var user) || user.Actions is not KerfuffleZooInputControls controls) return false;
        push = controls.UI.Navigate.Vector.X;
        return true;
    }
}
