using Lumbervane.Platform.Systems.User;

namespace Lumbervane.Platform;

/// <summary>The users of the registered back-end. There is none, so nobody is signed in and no event is raised.</summary>
public static class Users
{
    internal static volatile IUserManager? _mainUserManager;

#pragma warning disable CS0067, CS0414 // For a back-end to raise.
    public static event Action<LocalID>? OnPrimaryLost, OnUserLeft;
#pragma warning restore CS0067, CS0414

    public static LocalID PrimaryUser => _mainUserManager?.PrimaryUser ?? LocalID.INVALID_ID;

    /// <summary>The back-end's answer, or -1.</summary>
    public static int UserLeave(int controller) => _mainUserManager?.UserLeave(controller) ?? -1;

    internal static void ResetStatics()
    {
        OnPrimaryLost = null;
        OnUserLeft = null;
        _mainUserManager = null;
    }
}
