using Skein.Utils;
using Wire;
using KZ.Input;
using KZ.NetworkedInput;

namespace Voriz;

// The synced state of a bruiser: its crew, whether a computer controls it, its controller and its state.
partial class Actor
{
    int Network_crewID { set => SetSyncVar(value, ref _crewID, CrewBit, OnCrewIDChanged); }
    bool Network_aiMember { set => SetSyncVar(value, ref _aiMember, AiBit); }
    int Network_controllerID { set => SetSyncVar(value, ref _controllerID, ControllerBit, ControllerIDChanged); }
    ActorState Network_actorState { set => SetSyncVar(value, ref _actorState, StateBit, stateHook ??= OnClientStateChange); }

    /// <summary>The network id of the bruiser, or all bits set when it has none.</summary>
    public uint GetNetIdentityValue() => Get<NetworkIdentity>() is { } identity ? identity.netId.Value : uint.MaxValue;

    /// <summary>Zero, so that changes go out with the next network update.</summary>
    public override float GetNetworkSendInterval() => 0;

    public override bool OnSerialize(NetworkWriter writer, bool initialState)
    {
        var bits = initialState ? CrewBit | AiBit | ControllerBit | StateBit : syncVarDirtyBits;
        if (!initialState) writer.WritePackedUInt32(bits);
        if ((bits & CrewBit) != 0) writer.WritePackedUInt32((uint)_crewID);
        if ((bits & AiBit) != 0) writer.Write(_aiMember);
        if ((bits & ControllerBit) != 0) writer.WritePackedUInt32((uint)_controllerID);
        if ((bits & StateBit) != 0) writer.Write((int)_actorState);
        return bits != 0;
    }

    public override void OnDeserialize(NetworkReader reader, bool initialState)
    {
        if (initialState)
        {
            _crewID = (int)reader.ReadPackedUInt32();
            _aiMember = reader.ReadBoolean();
            _controllerID = (int)reader.ReadPackedUInt32();
            _actorState = (ActorState)reader.ReadInt32();
            return;
        }
        var bits = reader.ReadPackedUInt32();
        if ((bits & CrewBit) != 0) OnCrewIDChanged((int)reader.ReadPackedUInt32());
        if ((bits & AiBit) != 0) _aiMember = reader.ReadBoolean();
        if ((bits & ControllerBit) != 0) ControllerIDChanged((int)reader.ReadPackedUInt32());
        if ((bits & StateBit) != 0) OnClientStateChange((ActorState)reader.ReadInt32());
    }

    public override void OnStartServer()
    {
        if (NetworkClient.active) OnStartLocalPlayer();
    }

    /// <summary>Connects the bruiser to its input user, unless its player sits at another machine.</summary>
    public override void OnStartLocalPlayer()
    {
        // A host's own client may learn only after the bruiser's start that this is its player.
        if (isLocalPlayer && !NetUtils.IsLocalGame && _RemoteActors.Remove(this)) AddToLocals();
        if (_controlledBy != ControlledTypes.Human || !NetworkClient.active || !IsPlayedHere) return;
        // The user may come later, or never when a script moves the bruiser.
        if (EngineInputSystemManager.HasInstance) EngineInputSystemManager.Instance.TryGetControllingUser(playerControllerId, out InputPlayer);
        if (inputHandler != null) inputHandler.Initialise();
    }

    // In a rumble, the body that a player has left behind stays on the stage.
    void AddToLocals()
    {
        _RemoteActors.AddRange(_LocalActors.Where(static left => !left.isLocalPlayer));
        _LocalActors.RemoveAll(static left => !left.isLocalPlayer);
        _LocalActors.Add(this);
    }

    /// <summary>Hands the bruiser to another input user of this machine.</summary>
    public void ControllerIDChanged(int value)
    {
        if (NetworkClient.active && EngineInputSystemManager.HasInstance && Get<InputDriver>() is { } driver)
        {
            var manager = EngineInputSystemManager.Instance;
            if (value < 0 || value >= manager.GetNumUsers()) return;
            if (_controlledBy == ControlledTypes.Human)
            {
                driver.DisconnectController();
                InputPlayer = manager.GetUser(value);
                SetSyncVar(value, ref _controllerID, ControllerBit);
            }
            driver.Initialise(this);
        }
    }

    /// <summary>Whether the bruiser's player sits at this machine. A host's pads must not control the bruisers of remote players.</summary>
    bool IsPlayedHere => isLocalPlayer || connectionToClient is null or { connectionId: 0 };

    int ClientId => connectionToClient?.connectionId ?? -1;

    void OnCrewIDChanged(int value)
    {
        SetSyncVar(value, ref _crewID, CrewBit);
        LogLV.LogFormatI("CrewID has changed{0}", value);
        OnCrewIDUpdated?.Invoke(value);
    }

    void OnClientStateChange(ActorState value)
    {
        SetSyncVar(value, ref _actorState, StateBit);
        OnActorStateChangedClient?.Invoke(this, ClientId, value);
    }
}
