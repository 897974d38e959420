using Wire;

namespace Skein.Objects;

/// <summary>A player: a person with a controller at a member's machine, or the computer. The game's record adds the rest.</summary>
public abstract class NetPlayer : NetConnectionAssociation
{
    public enum PlayerType { Player = 0, AI = 1 }

    /// <summary>The controller's number on its machine.</summary>
    public int ControllerId;

    /// <summary>The network id of the player's figure.</summary>
    public NetworkInstanceId IdentityId;

    public bool Alive;

    /// <summary>Whether the player is out of the current round.</summary>
    public bool GameOver;

    public PlayerType playerType;

    /// <summary>The player's figure in this process; not sent.</summary>
    public GameObject? Instance;

    protected NetPlayer() { }
    protected NetPlayer(int controllerId) => ControllerId = controllerId;

    public override void Serialize(NetworkWriter writer)
    {
        base.Serialize(writer);
        writer.Write(ControllerId);
        writer.Write(IdentityId);
        writer.Write(Alive);
        writer.Write(GameOver);
    }

    public override void Deserialize(NetworkReader reader)
    {
        base.Deserialize(reader);
        ControllerId = reader.ReadInt32();
        IdentityId = reader.ReadNetworkId();
        Alive = reader.ReadBoolean();
        GameOver = reader.ReadBoolean();
    }
}
