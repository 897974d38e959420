using Skein.Messaging;
using Skein.Model.Registration;
using Skein.Objects;

namespace KZ.Networking.Model.Registration;

/// <summary>The game's own records.</summary>
public sealed class KZRegistrar : NetModelRegistrar
{
    protected override void Registration() => RegisterCollection<TestPlayer>(MessageCodes.MODEL_COLLECTION_NET_PLAYER);
}

/// <summary>A player with nothing of its own.</summary>
public sealed class TestPlayer : NetPlayer
{
    public override string ToString() => $"[{ConnectionId}] TestPlayer {ControllerId}";
}
