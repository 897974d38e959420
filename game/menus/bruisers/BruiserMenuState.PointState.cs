/*
 * Mirrors one player's choices onto the bruiser of one spawn point. SetLink drops the previous
 * player, subscribes to the new one and copies the current choices into properties; from then on
 * the player's events write to the same properties. A property setter ignores an unchanged value,
 * and otherwise passes it to the bruiser through the Set methods. Those do nothing while there is
 * no bruiser, so choices may arrive first: they stay stored, and assigning Bruiser applies them
 * all at once.
 */
using Costumes;
using KZ.Data;
using KZ.NetworkedInput;
using KZ.Platform.Lobby;
using Voriz;
using static KZ.UI.Bruisers.BruiserUtils;

namespace KZ.UI.Bruisers;

partial class BruiserMenuState
{
    /// <summary>The state of a spawn point: its bruiser, and the local or remote player whose choices the bruiser shows.</summary>
    public sealed class PointState
    {
        /// <summary>
        /// At most one of the two links is set, because both SetLink overloads clear both before
        /// storing their own.
        /// </summary>
        LocalPlayerInfomationCache? _linkedLocal;
        OnlinePlayerInfomationCache? _linkedOnline;

        static ColorCache Grey => new(new Colour(0.5f, 0.5f, 0.5f), new Colour(0.5f, 0.5f, 0.5f), -1);

        public Actor? Bruiser { get; set { if (Replace(ref field, value)) UpdateBruiser(); } }
        public ColorCache Colour { get; set { if (Replace(ref field, value)) SetColour(); } } = Grey;
        /// <summary>
        /// Repaints only while TeamOverride is on, since the team's colour isn't visible otherwise.
        /// Turning TeamOverride on paints with the value stored here.
        /// </summary>
        public ColorCache TeamColour { get; set { if (Replace(ref field, value) && TeamOverride) SetColour(); } } = Grey;

        public CostumeSaveEntry Costume
        {
            get;
            set
            {
                if (!Replace(ref field, value)) return;
                SetColour();
                SetCostumeSeq();
            }
        } = new();

        public bool HandsRaised
        {
            get;
            set
            {
                if (field == value) return;
                field = value;
                SetHands();
            }
        }

        /// <summary>
        /// A change rebuilds the costume only. The team colour depends on this count too, so call
        /// UpdateTeamColour afterwards.
        /// </summary>
        public int AvailableTeams
        {
            get;
            set
            {
                if (field == value) return;
                field = value;
                SetCostumeSeq();
            }
        }

        /// <summary>The costume has the team's colour, while the body keeps the player's.</summary>
        public bool TeamOverride
        {
            get;
            set
            {
                if (field == value) return;
                field = value;
                SetColour();
            }
        }

        /// <summary>
        /// Passing null leaves the point unlinked and its bruiser hidden, while the last colour,
        /// costume and hands stay stored.
        /// </summary>
        public void SetLink(LocalPlayerInfomationCache? player)
        {
            // The drawing is left alone here because UpdateBruiser settles it at the end, which
            // spares the bruiser from being hidden and shown again when one player replaces
            // another.
            ClearLinks(updateDraw: false);
            _linkedLocal = player;
            if (player is not null)
            {
                player.OnStateChange += LocalChangeState;
                player.OnColourChange += LocalChangeColour;
                player.OnCostumeChange += LocalChangeCostume;
                player.OnTeamChange += LocalChangeTeam;
                // The events report later changes only, so the present choices have to be copied
                // by hand.
                HandsRaised = player.CurrentState == PlayerState.Ready;
                Colour = ColorCacheHandler.GetColourAtIndex(player.ColourIndex);
                Costume = FromPool(player.CostumeIndex);
                UpdateTeamColour();
            }
            // Needed even though the setters have run: they skip values equal to the previous
            // player's, and none of them controls whether the bruiser is drawn.
            UpdateBruiser();
        }

        public void SetLink(OnlinePlayerInfomationCache? player)
        {
            ClearLinks(updateDraw: false);
            _linkedOnline = player;
            if (player is not null)
            {
                player.OnStateChange += OnlineStateChange;
                player.OnColourChange += OnlineColourChange;
                player.OnCostumeChange += OnlineCostumeChange;
                player.OnTeamChange += OnlineTeamChange;
                player.OnVoiceChange += OnlineVoiceChange;
                // The handlers double as the initial copy, as they read the values from the player
                // and not from event arguments.
                OnlineColourChange(player);
                OnlineCostumeChange(player);
                HandsRaised = player.State == PlayerState.Ready;
                UpdateTeamColour();
                OnlineVoiceChange(player, player.Voice);
            }
            UpdateBruiser();
        }

        /// <summary>
        /// The handlers must be removed before the fields are emptied, as the fields are the way to
        /// reach the player. A handler left behind would let a former player go on changing this
        /// point.
        /// </summary>
        public void ClearLinks(bool updateDraw)
        {
            if (_linkedLocal is { } local)
            {
                local.OnStateChange -= LocalChangeState;
                local.OnColourChange -= LocalChangeColour;
                local.OnCostumeChange -= LocalChangeCostume;
                local.OnTeamChange -= LocalChangeTeam;
            }
            if (_linkedOnline is { } remote)
            {
                remote.OnStateChange -= OnlineStateChange;
                remote.OnColourChange -= OnlineColourChange;
                remote.OnCostumeChange -= OnlineCostumeChange;
                remote.OnTeamChange -= OnlineTeamChange;
                remote.OnVoiceChange -= OnlineVoiceChange;
            }
            (_linkedLocal, _linkedOnline) = (null, null);
            if (updateDraw) SetShowBruiser();
        }

        /// <summary>Teams have the first colours of the list.</summary>
        public void UpdateTeamColour()
        {
            // The team index wraps at the number of teams: with 4 teams, team 5 takes colour 1 and
            // team -1 takes colour 3. With 0 teams the result is colour 0. An unlinked point keeps
            // its old team colour.
            if ((_linkedLocal?.TeamIndex ?? _linkedOnline?.TeamIndex) is { } team)
                TeamColour = ColorCacheHandler.GetColourAtIndex(TeamLoop(team, AvailableTeams));
        }

        public void UpdateBruiser()
        {
            SetShowBruiser();
            SetColour();
            SetHands();
            SetCostumeSeq();
        }

        public void SetShowBruiser()
        {
            if (Bruiser != null) Bruiser.DrawBruiser = _linkedLocal is not null || _linkedOnline is not null;
        }

        public void SetColour()
        {
            if (Bruiser == null) return;
            Bruiser.primaryColor = Colour.PlayerColour;
            Bruiser.CostumeColor = (TeamOverride ? TeamColour : Colour).CostumeColour;
        }

        public void SetHands() => Bruiser.Live()?.inputHandler.Live()?.SetDigitalInput(InputState.INPUT_LIFT, HandsRaised, forceOverride: true);

        public void SetCostumeSeq()
        {
            if (Bruiser == null) return;
            // The team kit needs two teams or more, whereas BruiserMenuState turns TeamOverride on
            // from one. With exactly 1 team, the costume therefore has the team's colour but no
            // kit.
            Bruiser.CostumeCompRef.Live()?.SetCostumeSeq(AvailableTeams >= 2 ? TeamKit.Over(Costume) : Costume, new RigCombine(), null);
            // A bruiser that is created after the player was linked has missed a remote player's voice.
            if (Costume.Voice != "") Bruiser.voice = Actor.GetVoiceFromString(Costume.Voice);
            else if (_linkedOnline is not null) Bruiser.voice = _linkedOnline.Voice;
        }

        public void ResetCostume()
        {
            // A new entry is never the same object as the held one, so the setter always runs and
            // rebuilds the costume before the component is reset. The link remains, and the
            // player's next costume change replaces the empty entry.
            Costume = new CostumeSaveEntry();
            Bruiser.Live()?.CostumeCompRef.Live()?.ResetCostume();
        }

        static bool Replace<T>(ref T held, T value) where T : class?
        {
            // Compares identity, not content. An entry that is edited in place and assigned again
            // counts as unchanged and isn't shown, while an equal copy counts as a change.
            if (ReferenceEquals(held, value)) return false;
            held = value;
            return true;
        }

        static CostumeSaveEntry FromPool(int index) => CostumePool.I.Live()?.GetCostumeEntry(index) ?? new CostumeSaveEntry();

        /// <summary>
        /// Only Ready raises the hands; going back to Designing or InActive lowers them.
        /// </summary>
        void LocalChangeState(LocalPlayerInfomationCache player, PlayerState old, PlayerState now) => HandsRaised = now == PlayerState.Ready;
        void LocalChangeColour(LocalPlayerInfomationCache player, int old, int now) => Colour = ColorCacheHandler.GetColourAtIndex(now);
        void LocalChangeCostume(LocalPlayerInfomationCache player, int old, int now) => Costume = FromPool(now);
        void LocalChangeTeam(LocalPlayerInfomationCache player, int old, int now) => UpdateTeamColour();

        void OnlineStateChange(OnlinePlayerInfomationCache player, PlayerState old) => HandsRaised = player.State == PlayerState.Ready;
        void OnlineColourChange(OnlinePlayerInfomationCache player) => Colour = ColorCacheHandler.GetAllColourAtIndex(player.Colour);
        /// <summary>
        /// Without a costume array the player gets an empty entry. Each call makes a new object, so
        /// the costume is rebuilt even if the contents are the same.
        /// </summary>
        void OnlineCostumeChange(OnlinePlayerInfomationCache player) => Costume = player.CostumArray is { } worn ? new(worn) : new();
        void OnlineTeamChange(OnlinePlayerInfomationCache player, int team) => UpdateTeamColour();

        void OnlineVoiceChange(OnlinePlayerInfomationCache player, Actor.Voice voice)
        {
            if (Bruiser != null) Bruiser.voice = voice;
        }
    }
}
