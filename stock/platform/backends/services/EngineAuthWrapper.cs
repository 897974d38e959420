namespace Lumbervane.EngineServices.Authentication;

public enum AuthState { NotAuthenticated, Authenticating, Authenticated, Error, TimedOut }

/// <summary>A shell for signing in with a service: nobody is signed in.</summary>
public static class EngineAuthWrapper
{
    public static AuthState AuthorizationState { get; set; }

    public static Task<AuthState>? DoAuth(int tries) => null;
    public static Task<AuthState>? Authenticating() => null;
    public static Task? SignInAnonymouslyAsync(int maxRetries) => null;
    public static string? PlayerID() => null;
    public static void SignOut() { }

    internal static void ResetStatics() => AuthorizationState = AuthState.NotAuthenticated;
}
