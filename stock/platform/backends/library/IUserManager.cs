namespace Lumbervane.Platform.Systems.User;

/// <summary>Knows the users who are signed in on a platform.</summary>
public interface IUserManager
{
    LocalID PrimaryUser { get; }

    int UserLeave(int controller);
}
