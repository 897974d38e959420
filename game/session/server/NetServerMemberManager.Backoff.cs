using Skein.Messaging.Messages;
using Skein.Utils;
using Wire;

namespace Skein.Components.Server;

// Back-off against guessed passwords: after a failure, further answers from the same address wait in a queue. None is refused unheard, so
// the right password always gets in.
partial class NetServerMemberManager
{
    /// <summary>Seconds of the shortest and the longest pause, and those after which a pause is forgotten.</summary>
    const double ShortestPause = 1, LongestPause = 10, Forgotten = 60;

    readonly Dictionary<string, AnswerQueue> queues = [];

    void OnAuthReply(NetAuthMessage message, NetworkConnection connection)
    {
        var queue = QueueOf(connection.address);
        queue.Waiting.Enqueue((connection, message));
        // The time to join stands still while an answer waits, also behind others from a shared address.
        if (queue.Worker is { Finished: false }) EndJoinLimit(connection);
        else queue.Worker = Run(HandleAnswers(connection.address, queue));
    }

    AnswerQueue QueueOf(string address) => queues.TryGetValue(address, out var queue) ? queue : queues[address] = new AnswerQueue();

    IEnumerator<Wait> HandleAnswers(string address, AnswerQueue queue)
    {
        while (queue.Waiting.TryDequeue(out var next))
        {
            var (connection, message) = next;
            if (Clock.RealNow < queue.Opens) EndJoinLimit(connection);
            while (!connection.Closed && Clock.RealNow < queue.Opens) yield return Wait.NextFrame;
            if (connection.Closed || ServerExit.IsLeaving(connection)) continue;
            LimitJoining(connection);
            var result = Authenticate(connection, message);
            if (result.Error == NetJSONKeys.Disconnect_Password_Incorrect) queue.Close(Math.Max(2 * queue.Pause, ShortestPause));
            else if (result.Success) queue.Pause = 0;
            FinaliseConnection(connection, message, result);
        }
        if (queue.Pause == 0) queues.Remove(address);
    }

    /// <summary>The authentication answers from one address, which are handled one after the other.</summary>
    sealed class AnswerQueue
    {
        public readonly Queue<(NetworkConnection Connection, NetAuthMessage Message)> Waiting = [];
        public Routine? Worker;

        /// <summary>The time from which the next answer is handled.</summary>
        public double Opens { get; private set; } = double.NegativeInfinity;

        /// <summary>The last pause; 0 once it is forgotten.</summary>
        public double Pause
        {
            get => Clock.RealNow - Opens > Forgotten ? 0 : field;
            set;
        }

        public void Close(double seconds)
        {
            var pause = Math.Min(seconds, LongestPause);
            Opens = Clock.RealNow + pause;
            Pause = pause;
        }
    }
}
