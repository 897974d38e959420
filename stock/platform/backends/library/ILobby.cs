using Lumbervane.Platform.Systems.User;

namespace Lumbervane.Platform.Systems.Online;

/// <summary>A lobby of a platform.</summary>
public interface ILobby
{
    ILobbyID LobbyID { get; }
    bool IsInLobby { get; }
    bool IsLobbyHost { get; }
    bool IsJoiningLobby { get; }
    UserInfo Host { get; }
    int TotalInLobby { get; }
    bool Joinable { get; }

    TaskResult<ILobby> ShowInviteUI(LocalID localID, int maxInvites, TaskResult<ILobby>? result = null);
}
