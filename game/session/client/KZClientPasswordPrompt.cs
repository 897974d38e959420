using Skein.Components;
using Skein.Components.Client;

namespace KZ.Networking.Components.Client;

/// <summary>Gets the password that a server wants from the command line.</summary>
public sealed class KZClientPasswordPrompt : NetComponent
{
    protected override void OnEnabled() => NetClientMemberManager.OnPasswordRequest += Ask;
    protected override void OnDisabled() => NetClientMemberManager.OnPasswordRequest -= Ask;

    void Ask() => Answer(CommandLineParser.Instance.GetValueForKey(CommandLineParser.PasswordKey));

    void Answer(string password) => Get<NetClientMemberManager>()?.SendAuth(true, password);
}
