/*
 * Lists the framework's record types for the model, giving each replicated item or collection
 * bucket its own message code.
 */
using Skein.Messaging;
using Skein.Objects;

namespace Skein.Model.Registration;

/// <summary>Registers the framework's own records.</summary>
public sealed class SkeinRegistrar : NetModelRegistrar
{
    protected override void Registration()
    {
        RegisterItem<NetInt>(MessageCodes.MODEL_ITEM_NET_INT);
        RegisterCollection<NetInt>(MessageCodes.MODEL_COLLECTION_NET_INT);
        RegisterItem<NetFloat>(MessageCodes.MODEL_ITEM_NET_FLOAT);
        RegisterCollection<NetFloat>(MessageCodes.MODEL_COLLECTION_NET_FLOAT);
        RegisterItem<NetString>(MessageCodes.MODEL_ITEM_NET_STRING);
        RegisterCollection<NetString>(MessageCodes.MODEL_COLLECTION_NET_STRING);
        RegisterCollection<NetMember>(MessageCodes.MODEL_COLLECTION_NET_MEMBER);
        // With NO_SYNC the model registers no message handler, never sends these records to
        // clients, and leaves them alone in ClearSyncables.
        RegisterItem<NetConnection>(MessageCodes.NO_SYNC);
        RegisterCollection<NetConnection>(MessageCodes.NO_SYNC);
    }
}
