namespace Skein.Messaging.Permissions;

/// <summary>Decides from which connections the messages of a code are handled.</summary>
public abstract class Permission
{
    private protected readonly List<int> _List = [];

    public void Add(int connectionId) => _List.Add(connectionId);
    public void Remove(int connectionId) => _List.Remove(connectionId);
    public abstract bool IsPermitted(int connectionId);
}

/// <summary>Admits all connections but the listed ones.</summary>
public sealed class Blacklist : Permission
{
    public override bool IsPermitted(int connectionId) => !_List.Contains(connectionId);
}

/// <summary>Admits only the listed connections.</summary>
public sealed class Whitelist : Permission
{
    public override bool IsPermitted(int connectionId) => _List.Contains(connectionId);
}

/// <summary>Admits only the listed connections, each entry for one message.</summary>
public sealed class Guestlist : Permission
{
    public override bool IsPermitted(int connectionId) => _List.Remove(connectionId);
}
