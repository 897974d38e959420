/*
 * Draws a list of the session's members while the component is enabled. OnCreated subscribes to
 * the members of the NetModel on the same object, and the first one added makes OnMemberAdded
 * fetch the collection and end the subscription. Until then Draw shows nothing. Subclasses
 * override ListPlayers to add lines below each member.
 */
using Skein.Model;
using Skein.Objects;
using Wire;

namespace Skein.Utils;

/// <summary>A developers' overlay that lists the session's members with their scenes, and counts the ready connections.</summary>
public class NetDebugUI : Component
{
    NetModel? _Model;
    List<NetMember>? _Members;

    protected static void MemberLine(string text) => DeveloperGui.Label(text, colour: new Colour(1, 0.92156863f, 0.015686275f));

    /// <summary>Draws the lines below a member's own, such as its players.</summary>
    protected virtual void ListPlayers(NetMember member) => MemberLine("No players");

    protected override void OnCreated()
    {
        _Model = Get<NetModel>();
        _Model.Live()?.Subscribe<NetMember>(NetModelKeys.NET_MEMBERS, OnMemberAdded, null, null);
    }

    protected override void OnEnabled() => DeveloperGui.Drawing += Draw;
    protected override void OnDisabled() => DeveloperGui.Drawing -= Draw;
    /// <summary>
    /// Needed when no member was ever added, as the subscription would otherwise outlive the
    /// component.
    /// </summary>
    protected override void OnDestroyed() => Unsubscribe();

    void Unsubscribe() => _Model.Live()?.Unsubscribe<NetMember>(NetModelKeys.NET_MEMBERS, OnMemberAdded, null, null);

    void OnMemberAdded(NetMember member)
    {
        // Only the subscription calls this, so _Model is set by now.
        _Members = _Model!.GetCollection<NetMember>(NetModelKeys.NET_MEMBERS);
        Unsubscribe();
    }

    void Draw()
    {
        if (_Members is { } members) DeveloperGui.Area(new Rect(10, 10, 300, 800), () => DeveloperGui.Box(() => List(members)));
    }

    void List(List<NetMember> members)
    {
        // A member without a connection fails the pattern like one that isn't ready: of three
        // members, one unconnected and one not ready, the count is 1.
        if (NetworkServer.active)
            DeveloperGui.Label($"Ready connections: {members.Count(static member => NetUtils.GetConnection(member) is { isReady: true })}");
        DeveloperGui.Label("Members");
        if (members.Count == 0) MemberLine("No members");
        foreach (var member in members)
        {
            var (loaded, spectating) = (member.Loaded ? "(loaded)" : "(loading)", member.Spectating ? "(spectating)" : "");
            MemberLine($"ConnectionId: {member.ConnectionId} Scene: {member.CurrentScene} {loaded} {spectating}");
            ListPlayers(member);
        }
    }
}
