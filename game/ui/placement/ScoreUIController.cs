using KZ.Core;
using KZ.Networking.Model;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using Skein.Model;
using Skein.Utils;

namespace KZ.View.UI;

/// <summary>Shows the current score of each player's crew, in a label for each player.</summary>
public sealed class ScoreUIController : Component
{
    public Label[] ScoreTexts = [];

    /// <summary>Raised when the labels have been updated, with the players.</summary>
    public readonly Bindable<List<NetBruiser>> Refreshed = new();

    NetModel? _Model;
    bool stale;

    // The replicated model is replaced after every session, and is available shortly after the networking object.
    protected override void OnFrame()
    {
        if (_Model == null && Global.HasInstance && Global.Instance.Model != null)
        {
            _Model = Global.Instance.Model;
            _Model.Subscribe<NetBruiser>(NetModelKeys.NET_PLAYERS, OnChanged, OnChanged, OnChanged);
            _Model.Subscribe<NetCrew>(KZModelKeys.NET_CREWS, OnChanged, OnChanged, OnChanged);
            stale = true;
        }
        if (stale) Refresh();
    }

    protected override void OnDestroyed()
    {
        if (_Model == null) return;
        _Model.Unsubscribe<NetBruiser>(NetModelKeys.NET_PLAYERS, OnChanged, OnChanged, OnChanged);
        _Model.Unsubscribe<NetCrew>(KZModelKeys.NET_CREWS, OnChanged, OnChanged, OnChanged);
    }

    void OnChanged(object changed) => stale = true;

    void Refresh()
    {
        stale = false;
        var players = NetUtils.GetParticipatingPlayers<NetBruiser>(includeGameOver: false);
        for (var i = 0; i < ScoreTexts.Length; i++)
            ScoreTexts[i].Text = i < players.Count ? $"{KZNetUtils.GetCrewMapScore(players[i].CrewId)}" : "";
        Refreshed.Raise(players);
    }
}
