using Skein.Messaging.Messages;
using Skein.Utils;
using Wire;

namespace Skein.Components.Server;

// Whoever has failed waits before the next answer from that address is heard. None is refused unheard: the right one always gets in.
partial class NetServerMemberManager
{
    /// <summary>Seconds until the next answer after the first failure and after many, and those without any after which all is forgotten.</summary>
    const double ShortestPause = 1, LongestPause = 10, Forgotten = 60;

    readonly Dictionary<string, Door> doors = [];

    void OnAuthReply(NetAuthMessage message, NetworkConnection connection)
    {
        var door = DoorOf(connection.address);
        door.Waiting.Enqueue((connection, message));
        // The time to join stands still while an answer waits, also behind others from a shared address.
        if (door.Usher is { Finished: false }) EndJoinLimit(connection);
        else door.Usher = Run(Attend(connection.address, door));
    }

    Door DoorOf(string address) => doors.TryGetValue(address, out var door) ? door : doors[address] = new Door();

    IEnumerator<Wait> Attend(string address, Door door)
    {
        while (door.Waiting.TryDequeue(out var next))
        {
            var (connection, message) = next;
            if (Clock.RealNow < door.Opens) EndJoinLimit(connection);
            while (!connection.Closed && Clock.RealNow < door.Opens) yield return Wait.NextFrame;
            if (connection.Closed || ServerExit.IsLeaving(connection)) continue;
            LimitJoining(connection);
            var result = Authenticate(connection, message);
            if (result.Error == NetJSONKeys.Disconnect_Password_Incorrect) door.Close(Math.Max(2 * door.Pause, ShortestPause));
            else if (result.Success) door.Pause = 0;
            FinaliseConnection(connection, message, result);
        }
        if (door.Pause == 0) doors.Remove(address);
    }

    /// <summary>The answers from one address, which are heard one after the other.</summary>
    sealed class Door
    {
        public readonly Queue<(NetworkConnection Connection, NetAuthMessage Message)> Waiting = [];
        public Routine? Usher;

        /// <summary>When the next answer is heard.</summary>
        public double Opens { get; private set; } = double.NegativeInfinity;

        /// <summary>The last pause, as long as it is remembered.</summary>
        public double Pause
        {
            get => Clock.RealNow - Opens > Forgotten ? 0 : field;
            set;
        }

        public void Close(double seconds)
        {
            var pause = Math.Min(seconds, LongestPause);
            (Opens, Pause) = (Clock.RealNow + pause, pause);
        }
    }
}
