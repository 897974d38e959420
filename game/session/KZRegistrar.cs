using KZ.Networking.Objects;
using Skein.Messaging;
using Skein.Model.Registration;

namespace KZ.Networking.Model.Registration;

/// <summary>The game's own records.</summary>
public sealed class KZRegistrar : NetModelRegistrar
{
    /// <summary>The code under which crews travel.</summary>
    const short Crews = 1114;

    protected override void Registration()
    {
        RegisterCollection<NetBruiser>(MessageCodes.MODEL_COLLECTION_NET_PLAYER);
        RegisterCollection<NetCrew>(Crews);
    }
}
