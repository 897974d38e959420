using KZ.Core;

namespace Skein.Components
{
    /// <summary>Where everybody hears how the round goes, on the host and on remote clients.</summary>
    public abstract class NetRoundOrganiser : NetComponent
    {
        static NetRoundOrganiser? _instance;

        public Action? OnServerClientsLoaded, OnGameSetup, OnGameStart, OnGameEnded, OnPostGameEnded, OnPreLevelLoad, OnClientJoined;

        /// <summary>The organiser of the running session, or none.</summary>
        public static NetRoundOrganiser? Instance
        {
            get
            {
                if (_instance == null)
                    _instance = Global.HasInstance && Global.Instance.WireManager.Live() is { } manager ? manager.Get<NetRoundOrganiser>() : null;
                return _instance;
            }
        }

        protected override void OnDestroyed()
        {
            if (ReferenceEquals(_instance, this)) _instance = null;
        }

        internal static void ResetStatics() => _instance = null;
    }
}

namespace Skein.Components.Server
{
    public sealed class NetServerRoundOrganiser : NetRoundOrganiser;
}

namespace Skein.Components.Client
{
    public sealed class NetClientRoundOrganiser : NetRoundOrganiser;
}
