using KZ.Core;
using Skein.Messaging;

namespace KZ.Networking;

/// <summary>Points the network framework's utilities at the global object's model.</summary>
public sealed class NetUtilLoader : Component
{
    protected override void OnStarted()
    {
        if (Global.HasInstance) NetMessenger.Model = Global.Instance.Model;
    }
}
