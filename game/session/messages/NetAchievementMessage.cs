/*
 * Gathers the users for one achievement code and carries them over the wire. A sender fills the
 * list through AddUser and can ask WorthSending; Serialize then writes the count, the users and
 * the code in the order in which Deserialize reads them.
 */
using LV.CorePlatform;
using Wire;

namespace KZ.Networking.Messages;

/// <summary>An achievement and the users who have earned it.</summary>
public sealed class NetAchievementMessage : MessageBase
{
    public readonly List<BaseUserInfo> users = [];
    public string achievementCode = "";

    public NetAchievementMessage() { }
    public NetAchievementMessage(string achievement) => achievementCode = achievement;

    public bool WorthSending => users.Count > 0;

    /// <summary>Adds a user, unless the message already has them or is full.</summary>
    public void AddUser(BaseUserInfo user)
    {
        // The count travels as one byte, so adding stops at 255 users: a count of 256 would be
        // written as 0.
        if (!ContainsPlatform(user) && users.Count < byte.MaxValue) users.Add(user);
    }

    public bool ContainsPlatform(BaseUserInfo user) => users.Contains(user);

    public override void Serialize(NetworkWriter writer)
    {
        writer.Write((byte)users.Count);
        foreach (var user in users)
        {
            writer.Write(user.userID);
            writer.Write((int)user.platformKey);
            writer.Write(user.userName);
        }
        writer.Write(achievementCode);
    }

    public override void Deserialize(NetworkReader reader)
    {
        // A reused instance would otherwise keep its earlier users.
        users.Clear();
        for (int left = reader.ReadByte(); left > 0; left--)
            users.Add(new BaseUserInfo(reader.ReadUInt64(), reader.ReadInt32(), reader.ReadString()));
        achievementCode = reader.ReadString();
    }
}
