namespace Lumbervane.Platform.Systems.User;

/// <summary>Who is signed in on a platform.</summary>
public interface IUserManager
{
    LocalID PrimaryUser { get; }

    int UserLeave(int controller);
}
