using Lumbervane.Platform;
using Lumbervane.Platform.Systems.User;

namespace LV.CorePlatform.LVPlatform;

/// <summary>The bridge's part for users who come, go and want to play online. A shell: nobody joins, and everybody may.</summary>
public abstract class LVUserEvents : IDisposable
{
    /// <summary>The known state of a user's permission to play online.</summary>
    public sealed class UserCarrier
    {
        public bool checking;
        public int controller = -1;
        public TryOnlineResult state = TryOnlineResult.CHECKING;
    }

    protected readonly Dictionary<LocalID, UserCarrier> _users = [];
    protected ITaskResult? _currentTask;
    protected bool _signingIn;
    protected LocalID _cachedMain = LocalID.INVALID_ID;

    protected LVUserEvents()
    {
        Users.OnUserLeft += OnUserLeft;
        Users.OnPrimaryLost += OnPrimaryLost;
    }

    public bool CurrentlyWorking => _signingIn || _currentTask is not null;

    public ITaskResult? CheckMainUser() => null;
    public void OnPrimaryLost(LocalID user) { }
    public virtual void OnUserLeft(LocalID user) { }
    public virtual void ClearMain() { }
    public virtual bool UserJoined(int controller) => false;
    public virtual void UserLeave(int controller) { }
    public virtual void UpdateOnlinePermistion(int controller) { }
    public virtual TryOnlineResult TryToGoOnline(bool showMessage) => TryOnlineResult.PASS;
    public virtual TryOnlineResult TryToGoOnline(int controller, bool showMessage) => TryOnlineResult.PASS;
    public virtual bool ShowOnlineFailReason(int controller) => false;
    public virtual void OnAllowedComplete(ITaskResult result) { }
    public virtual void SetPlayedWith(UserInfo user) { }
    public virtual string? DebugDataInfo() => null;

    public void Dispose()
    {
        Users.OnUserLeft -= OnUserLeft;
        Users.OnPrimaryLost -= OnPrimaryLost;
    }
}

/// <summary>For a platform with one fixed user.</summary>
public class LVSingleUserEvents : LVUserEvents;

/// <summary>For a platform on which each controller signs a user in.</summary>
public class LVDynamicUserEvents : LVUserEvents
{
    protected int _joiningController;

    public override void UserLeave(int controller) => Users.UserLeave(controller);
}
