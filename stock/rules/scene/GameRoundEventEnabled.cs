/*
 * While enabled, keeps Switch subscribed to the one event of the round organiser that _OnEvent
 * selects. Without a live organiser at that moment nothing is subscribed.
 */
using Skein.Components;

namespace KZ.Game.Tool;

/// <summary>Switches some objects off and others on at one moment of a round, on every machine.</summary>
public sealed class GameRoundEventEnabled : Component
{
    public enum Event { Setup, Start, End, PostEnd }

    public Event _OnEvent = Event.Start;
    public List<GameObject> _enabled = [], _disabled = [];

    protected override void OnEnabled()
    {
        if (NetRoundOrganiser.Instance.Live() is { } organiser) Listeners(organiser) += Switch;
    }

    protected override void OnDisabled()
    {
        if (NetRoundOrganiser.Instance.Live() is { } organiser) Listeners(organiser) -= Switch;
    }

    /// <summary>
    /// Returns the organiser's own field by reference, so += and -= change that field and not a
    /// copy. _OnEvent must keep its value while enabled, or the removal goes to another event.
    /// </summary>
    ref Action? Listeners(NetRoundOrganiser organiser)
    {
        switch (_OnEvent)
        {
            case Event.Setup: return ref organiser.OnGameSetup;
            case Event.End: return ref organiser.OnGameEnded;
            case Event.PostEnd: return ref organiser.OnPostGameEnded;
            default: return ref organiser.OnGameStart;
        }
    }

    void Switch()
    {
        // An object in both lists ends up on, because enabling comes second.
        foreach (var item in _disabled) item.SetActive(false);
        foreach (var item in _enabled) item.SetActive(true);
    }
}
