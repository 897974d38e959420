/*
 * Pairs each record type with the message code for its changes, as a collection of entries or as a
 * single item.
 */
using KZ.Networking.Messaging;
using KZ.Networking.Objects;
using Skein.Model.Registration;

namespace KZ.Networking.Model.Registration;

/// <summary>Registers the game's own records with the session's model.</summary>
public sealed class KZRegistrar : NetModelRegistrar
{
    protected override void Registration()
    {
        // The framework's code is written with its namespace because the short name MessageCodes
        // means the game's class here.
        RegisterCollection<NetBruiser>(Skein.Messaging.MessageCodes.MODEL_COLLECTION_NET_PLAYER);
        RegisterCollection<NetPlatform>(MessageCodes.NET_PLATFORM_BASE_USER_RECEIVE);
        RegisterCollection<NetCrew>(MessageCodes.NET_CREW_BASE_USER_RECEIVE);
        RegisterItem<NetData>(MessageCodes.NET_PLATFORM_SERVER_UPDATE);
        RegisterCollection<NetChat>(MessageCodes.NET_PLATFORM_CHAT_UPDATE);
        RegisterItem<PostCompileInfo>(Skein.Messaging.MessageCodes.MODEL_ITEM_DEBUG_INFO);
    }
}
