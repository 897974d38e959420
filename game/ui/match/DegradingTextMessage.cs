using KZ.Networking.Messaging.Messages;

/// <summary>A message of the server that floats over the match; it shows nothing yet and goes at once.</summary>
public sealed class DegradingTextMessage : Component
{
    public void StartLife(NetServerMessage message) => GameObject.Destroy();
}
