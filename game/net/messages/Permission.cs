namespace Skein.Messaging.Permissions;

/// <summary>Decides whose messages under a code are handled.</summary>
public abstract class Permission
{
    private protected readonly List<int> _List = [];

    public void Add(int connectionId) => _List.Add(connectionId);
    public void Remove(int connectionId) => _List.Remove(connectionId);
    public abstract bool IsPermitted(int connectionId);
}

/// <summary>Everybody but the listed.</summary>
public sealed class Blacklist : Permission
{
    public override bool IsPermitted(int connectionId) => !_List.Contains(connectionId);
}

/// <summary>Only the listed.</summary>
public sealed class Whitelist : Permission
{
    public override bool IsPermitted(int connectionId) => _List.Contains(connectionId);
}

/// <summary>Only the listed, each entry for one message.</summary>
public sealed class Guestlist : Permission
{
    public override bool IsPermitted(int connectionId) => _List.Remove(connectionId);
}
