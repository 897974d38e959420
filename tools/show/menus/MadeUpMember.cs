/*
 * Plays a remote lobby member inside this process, by raising the platform events that a real
 * member's arrival and messages would raise. Send turns a message into a reader and passes it on
 * with this member as the sender. Join announces the user, sends the join request and then dresses
 * the player; Talk goes through Send too, and OnlineScene calls it after Join.
 */
using Costumes;
using KZ.Platform.Lobby;
using KZ.Platform.Lobby.Messages;
using KZ.UI.Bruisers;
using LV.CorePlatform;
using LV.CorePlatform.Utils.Data;
using Voriz;

namespace KZ.Show;

/// <summary>A further member of the debug lobby, with one player: it raises the events that a platform would.</summary>
public sealed class MadeUpMember(int number, string name)
{
    public BaseUserInfo User { get; } = new((ulong)number, PlatformKeys.None, name);

    public void Send(LobbyMessage message)
    {
        var data = new DataReader(message.CopyMessage());
        if (message.MessageType == MessageTypes.LOBBY_CLIENT_MESSAGE) PlatformEvents.ReceivedLobbyClientMessage(User, data);
        else PlatformEvents.ReceivedLobbyUserMessage(User, data);
    }

    /// <summary>
    /// The number spreads the looks: member 1 is Ready with colour 2, team 1 and costume entry 2,
    /// while member 3 is still Designing.
    /// </summary>
    public void Join()
    {
        PlatformEvents.LobbyUserJoined(User);
        Send(new JoinRequest { MessageType = MessageTypes.LOBBY_CLIENT_MESSAGE, UserInfo = User, Allowed = true, Name = name, ID = User.OnlineID });
        // A lobby's messages carry no choices.
        LobbyManager.Instance!.OnlineBruisers.GetPlayerInfo(User, 0)?.KZAplicarRed(
            number % 3 == 0 ? BruiserUtils.PlayerState.Designing : BruiserUtils.PlayerState.Ready,
            colour: number + 1, team: number, Actor.Voice.BOO, CostumePool.I!.GetCostumeEntry(number * 2), trajeCambiado: true);
    }

    public void Talk()
    {
        var voices = new BoolListMessage { MessageType = MessageTypes.LOBBY_USER_MESSAGE, Type = LobbyMessageFlags.PLAYER_VOIP_SEND };
        voices.SetPoint(0, true);
        Send(voices);
    }
}
