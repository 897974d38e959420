using KZ.Platform.Lobby.Messages;
using LV.CorePlatform;
using LV.CorePlatform.None.Client;
using LV.CorePlatform.Utils.Data;

namespace Tests.game.lobby;

/// <summary>A platform with a lobby of which this process is one member. It keeps what is sent, and a test speaks for the others.</summary>
public sealed class MadeUpPlatform : NonePlatformManager
{
    /// <summary>A message on its way: to one member, or without one to all whom its channel reaches.</summary>
    public sealed record Post(BaseUserInfo From, BaseUserInfo? To, byte[] Bytes)
    {
        public MessageTypes Channel => (MessageTypes)Bytes[1];
    }

    public readonly List<Post> Sent = [];
    public BaseUserInfo Me, Host;
    public bool HasLeft;

    public override bool IsLobbyHost => Me == Host;
    public override BaseUserInfo GetUserBaseInfo() => Me;
    public override BaseUserInfo LobbyHost() => Host;
    public override void LeaveLobby() => HasLeft = true;
    public override bool SendLobbyMessage(PlatformMessageBase message) => Send(null, message);
    public override bool SendLobbyMessage(BaseUserInfo userInfo, PlatformMessageBase message) => Send(userInfo, message);

    public void Receive(BaseUserInfo from, LobbyMessage message) => Deliver(new Post(from, Me, message.CopyMessage()));

    /// <summary>Hands a message to this member, if it is meant for it.</summary>
    public void Deliver(Post post)
    {
        if (post.To is { } to && to != Me) return;
        var data = new DataReader(post.Bytes);
        if (post.Channel == MessageTypes.LOBBY_HOST_MESSAGE) PlatformEvents.ReceivedLobbyHostMessage(data);
        else if (post.Channel == MessageTypes.LOBBY_USER_MESSAGE) PlatformEvents.ReceivedLobbyUserMessage(post.From, data);
        else if (IsLobbyHost) PlatformEvents.ReceivedLobbyClientMessage(post.From, data);
    }

    bool Send(BaseUserInfo? to, PlatformMessageBase message)
    {
        var post = new Post(Me, to, message.CopyMessage());
        Sent.Add(post);
        AddToNextUpdate(() => Deliver(post));
        return true;
    }
}
