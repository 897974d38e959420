using KZ.Networking.Objects;
using Wire;

namespace KZ.Game.Objective;

/// <summary>Callback about a part. The player is null where nobody in particular did it.</summary>
public delegate bool ObjectiveHook(NetBruiser? player, ObjectivePart part);

/// <summary>Part of an <see cref="Objective"/>, which reports when it has been done or undone.</summary>
public class ObjectivePart : Component
{
    /// <summary>Disables the component on machines without a server.</summary>
    public bool _needsHost = true;

    public bool _retractable = true;
    public ObjectiveHook? OnAchieved, OnRetracted;

    /// <summary>Decides whether this part may be done now. With several subscribers the last answer counts.</summary>
    public ObjectiveHook? UptoCheck;

    public readonly Bindable _onComplete = new(), _onRetract = new();

    public virtual bool Active => true;

    public virtual void OnComplete(NetBruiser? player)
    {
        _onComplete.Raise();
        OnAchieved?.Invoke(player, this);
    }

    public virtual void OnRetract(NetBruiser? player)
    {
        if (!_retractable) return;
        _onRetract.Raise();
        OnRetracted?.Invoke(player, this);
    }

    protected override void OnEnabled()
    {
        if (_needsHost && !NetworkServer.active) Enabled = false;
    }

    protected void CompleteInTurn(NetBruiser? player)
    {
        if (UptoCheck?.Invoke(player, this) ?? true) OnComplete(player);
    }

    /// <summary>Starts a cooldown in seconds; false if one is still running. With 0 there is no cooldown.</summary>
    protected bool StartCooldown<T>(List<T> cooling, T one, float seconds)
    {
        if (seconds == 0) return true;
        if (cooling.Contains(one)) return false;
        Run(Cool());
        return true;

        IEnumerator<Wait> Cool()
        {
            cooling.Add(one);
            yield return seconds;
            cooling.Remove(one);
        }
    }
}
