/*
 * Keeps at most one running notice per bruiser: Event stops the old one and starts another, and a
 * notice hides the name bar and removes its own entry when its time runs out or the bruiser dies
 * or disappears.
 */
using KZ.Game.Tool.ActorEvents;
using Voriz;

namespace KZ.Game.Tool;

/// <summary>
/// Responder that tells players which bruiser is theirs: shows its name bar for a while and rumbles the controller every second.
/// </summary>
public sealed class NotifyBruiserInfo : Component, IActorOnTriggerEvent
{
    public bool _notifyAI = true, _showNamebars = true, _vibController = true;
    public float _forTime = 5;

    readonly Dictionary<Actor, Routine> _activeInformers = [];

    /// <summary>Starts the notice, or restarts its time.</summary>
    public void Event(Actor bruiser)
    {
        if (bruiser.IsAI && !_notifyAI) return;
        Stop(_activeInformers.GetValueOrDefault(bruiser));
        // With _forTime at 0 or less the notice skips its loop and can be finished already;
        // storing it would leave a stale entry.
        if (Run(Notice(bruiser)) is { Finished: false } notice) _activeInformers[bruiser] = notice;
    }

    protected override void OnDestroyed()
    {
        // A notice cut short by the destruction can't hide its bar itself.
        foreach (var bruiser in _activeInformers.Keys) ShowName(bruiser, false);
        _activeInformers.Clear();
    }

    IEnumerator<Wait> Notice(Actor bruiser)
    {
        var left = _forTime;
        var last = (int)left;
        while (left > 0)
        {
            ShowName(bruiser, true);
            yield return Wait.NextFrame;
            left -= Clock.Delta;
            if (bruiser == null || bruiser.actorState == Actor.ActorState.Dead) break;
            // Rumbles when the whole second changes: from 5, at 4, 3, 2, 1 and 0, so five times.
            if (!_vibController || !bruiser.IsLocal || (int)left == last) continue;
            bruiser.inputHandler.Live()?.SetVibration(0.5f, 1, 0.2f);
            last = (int)left;
        }
        ShowName(bruiser, false);
        _activeInformers.Remove(bruiser!);
    }

    void ShowName(Actor? bruiser, bool shown)
    {
        if (_showNamebars && bruiser != null && bruiser.NameBar != null) bruiser.NameBar.ShowName = shown;
    }
}
