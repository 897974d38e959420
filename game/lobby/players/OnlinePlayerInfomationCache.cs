using Costumes;
using Voriz;
using PlayerState = KZ.UI.Bruisers.BruiserUtils.PlayerState;

namespace KZ.Platform.Lobby;

/// <summary>The choices of a player at another machine.</summary>
public sealed class OnlinePlayerInfomationCache(int firstPlayerID, int controller)
{
    /// <summary>Raised with the previous state.</summary>
    public event Action<OnlinePlayerInfomationCache, PlayerState>? OnStateChange;

    /// <summary>Raised with the new team.</summary>
    public event Action<OnlinePlayerInfomationCache, int>? OnTeamChange;

    public event Action<OnlinePlayerInfomationCache>? OnCostumeChange, OnColourChange;
    public event Action<OnlinePlayerInfomationCache, Actor.Voice>? OnVoiceChange;

    public PlayerState State { get; private set; }
    public int PlayerID { get; } = firstPlayerID + controller;

    /// <summary>The controller on the player's own machine.</summary>
    public int ControllerID => controller;

    public int TeamIndex { get; private set; } = -1;
    public int Colour { get; private set; } = -1;
    public Actor.Voice Voice { get; private set; } = Actor.Voice.BOO;

    public CostumeSaveEntry? CostumArray { get; private set; }

    /// <summary>
    /// Applies the choices that the room has sent. The state comes last, so that listeners who hear of a new player find all the rest.
    /// </summary>
    public void KZAplicarRed(PlayerState estado, int colour, int team, Actor.Voice voz, CostumeSaveEntry? traje, bool trajeCambiado)
    {
        if (colour != Colour)
        {
            Colour = colour;
            SafeCall.Raise(OnColourChange, this);
        }
        if (team != TeamIndex)
        {
            TeamIndex = team;
            SafeCall.Raise(OnTeamChange, this, team);
        }
        if (voz != Voice)
        {
            Voice = voz;
            SafeCall.Raise(OnVoiceChange, this, voz);
        }
        if (traje is not null && trajeCambiado)
        {
            CostumArray = traje.Checked();
            SafeCall.Raise(OnCostumeChange, this);
        }
        Become(estado);
    }

    public void Destroy() => Become(PlayerState.InActive);

    void Become(PlayerState state)
    {
        if (state == State) return;
        var old = State;
        State = state;
        SafeCall.Raise(OnStateChange, this, old);
    }
}
